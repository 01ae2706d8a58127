#include "Classes/items/detail/detail_card.h"

#include <cmath>

#include "Classes/items/detail/item_detail.h"
#include "Classes/items/detail/line_stack.h"
#include "Classes/items/item_kinds.h"
#include "Classes/items/item_slots.h"
#include "Classes/items/item_texts.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/kit/count_chooser.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/hero/user.h"

namespace itemDetail {
namespace {

using Record = YQPropItemDetailInfoReponse;

constexpr TextId kWorseBy{1, 18}, kSpecialMaterial{1, 55};
constexpr TextId kUnbound{1, 2011}, kBindsOnUse{1, 2012}, kBound{1, 2013};
constexpr TextId kLasts{1, 2014}, kForEver{1, 2015}, kHasExpired{1, 1011};
constexpr TextId kMinuteUnit{1, 3162}, kSecondUnit{1, 3163};
constexpr TextId kCoolDown{1, 179}, kNoCoolDown{1, 1005};
constexpr TextId kExtrasTitle{1, 1002}, kRunesTitle{1, 1003};
constexpr TextId kOpensAtLevel{1, 251}, kClosedSocket{1, 1013};
constexpr TextId kFromLevel{1, 3025}, kUpToLevel{1, 3027}, kUsesToday{1, 3028}, kGain{1, 3029}, kProgress{1, 3030};

constexpr const char* kCoinPicture = "pelkui/res/picture/mainui1/jibbi.png";
constexpr const char* kStallCoinPicture = "pelkui/res/picture/icons/icon_jinbi.png";
constexpr engine::Point bottomBtnPos[] = {{0, 6}, {128, 6}, {257, 6}};
constexpr int kWornMarkTag = 10011;
constexpr int kMeditationStone = 19;  // sub-kinds of a material
constexpr int kSpecialSubKind = 200;
constexpr int kPartWithoutSections = 25;
constexpr u32 kMinute = 60, kHour = 3600, kDay = 86400;

constexpr LineStack::Style kTitleStyle{.size = 22};
constexpr LineStack::Style kRowStyle{.indent = 10};
constexpr LineStack::Style kSocketStyle{.indent = 10, .gapBelow = 6};

Text inUnits(u32 number, const TextId& unit) { return Text(std::to_string(number)) + unit; }
Text labelled(const TextId& label, const Text& value) { return coloured(label, kGoldYellow) + value; }
Text redIf(bool red, const Text& text) { return red ? coloured(text, kWarningRed) : text; }

// ---- The third line of the head ----

Text itemTimeLeft(const Record& record) {
    const u32 left = record.timeLeft;
    if (left == 0) return kHasExpired;
    const Text rest = left >= kHour     ? inUnits(left / kHour, kHoursWord)
                      : left >= kMinute ? inUnits(left / kMinute, kMinuteUnit)
                                        : inUnits(left, kSecondUnit);
    return markup("{0%s}{1%s}({2%s})", kKeptFor, rest, inUnits(record.timeTotal / kHour, kHoursWord));
}

Text fashionTimeLeft(const Record& record) {
    if (!record.timeLimited) return kForEver;
    if (record.timeLeft == 0) return kHasExpired;
    return markup("{0%s}({1%s})", inUnits(record.timeLeft / kDay, kDayUnit),
                  inUnits(record.timeTotal / kDay, kDayUnit));
}

Text coolDown(u32 tenths) {
    if (tenths == 0) return kNoCoolDown;
    return markup("{0%u}.{1%u}", tenths / 10, tenths % 10) + coloured(kSecondsWord, kGoldYellow);
}

// ---- Content ----

void addPrice(LineStack& lines, u32 price, const char* coin, float gapBelow) {
    const LineStack::Style style{.size = 22, .rgb = kGoldYellow, .gapBelow = gapBelow};
    if (price == 0) return lines.text(Text(kPriceLabel) + kUnsellable, style);
    lines.textBehind(coin, 0.5f, Text(kPriceLabel) + std::to_string(price), style);
}

void addExperience(LineStack& lines, const Record& stone) {
    const User* const hero = running::hero();
    const s64 experience = hero ? hero->getExp() : 0;
    const s64 needed = hero ? hero->getMaxExp() : 0;
    const s64 gain = s64{stone.expValue} * stone.expTimes;
    const bool outOfRange = store().level < stone.minLevel || store().level > stone.maxLevel;
    const auto add = [&lines](const TextId& label, const Text& value, bool red = false) {
        lines.text(redIf(red, Text(label) + value), {.size = 22, .gapBelow = 15});
    };
    add(kFromLevel, Text(std::to_string(stone.minLevel)), outOfRange);
    add(kUpToLevel, Text(std::to_string(stone.maxLevel)), outOfRange);
    add(kUsesToday, markup("{0%d}/{1%d}", stone.usedTimes, store().sitStoneMax),
        stone.usedTimes == store().sitStoneMax);
    add(kGain, Text(std::to_string(gain)));
    add(kProgress, markup("{0%d}({1%d}%)>{2%d}({3%d}%)", heroLevel(), percentOf(experience, needed), heroLevel(),
                          percentOf(experience + gain, needed)));
}

Text attributeText(const ITEM_ATRRIBUTE& line, u32 bonus = 0) {
    std::string text = line.atrributeName + " " + std::to_string(static_cast<s32>(line.value));
    if (bonus) text += " + " + std::to_string(static_cast<s32>(bonus));
    if (line.valueMax) text += " (" + std::to_string(static_cast<s32>(line.valueMax)) + ")";
    return Text(text);
}

void addExtras(LineStack& lines, const std::vector<ITEM_ATRRIBUTE>& extras) {
    const ExtraSlots slots = extraSlotsAt(heroLevel());
    const auto open = static_cast<std::size_t>(slots.open());
    lines.text(kExtrasTitle, kTitleStyle);
    for (std::size_t i = 0; i < std::max(open, extras.size()); ++i) {
        const Text row = i < extras.size() ? attributeText(extras[i]) : Text(kEmptyExtraSlot);
        lines.text(i < open ? row : redIf(true, markup("{0%s}  ({1%s})", row, kOpensAtLevel(slots.levelOf(i)))),
                   kRowStyle);
    }
    if (!slots.allOpen() && open >= extras.size())
        lines.text(redIf(true, kOpensAtLevel(slots.nextLevel())), kSocketStyle);
}

void addSockets(LineStack& lines, const std::vector<sPartSetDetailData>& sockets) {
    lines.text(kRunesTitle, kTitleStyle);
    for (const sPartSetDetailData& socket : sockets) {
        if (!socket.isOpen)
            lines.text(redIf(true, kClosedSocket), kSocketStyle);
        else if (socket.runeId == 0)
            lines.text(kOpenWord, kSocketStyle);
        else
            lines.textBehind(kxStringFormat("pelkui/res/picture/zhuangbei/baoshi{0%d}.png", socket.gemPic), 1,
                             markup("{0%s}+{1%d}", socket.runeName, socket.attrValue), kSocketStyle);
    }
}

void addSections(LineStack& lines, const EQUIP_DETAIL& piece, float gap) {
    if (!piece.extraText.empty()) {
        lines.skip(gap);
        return lines.text(markup(piece.extraText), {.size = 22, .gapBelow = 12});
    }
    if (!piece.extraAtrributes.empty()) {
        lines.skip(gap);
        addExtras(lines, piece.extraAtrributes);
    }
    if (!piece.sockets.empty()) {
        lines.skip(gap);
        addSockets(lines, piece.sockets);
    }
}

}  // namespace

// ---- Words ----

std::string partName(int part) {
    const auto& names = PublicConst::getInstance()->partNames;
    return checkRangeV(part, static_cast<int>(names.size())) ? names[static_cast<std::size_t>(part)] : "";
}

std::string equipKindName(const EQUIP_DETAIL& piece) {
    const auto& names = PublicConst::getInstance()->equipTypeNames;
    const bool byPart = piece.part == 0 || (piece.part >= 8 && piece.part <= kLastWornPart) || piece.equipType == 0;
    return byPart || piece.equipType >= names.size() ? partName(piece.part) : names[piece.equipType];
}

Text itemKindName(int kind) {
    constexpr std::pair<int, TextId> kKinds[] = {
        {kConsumableItem, {1, 21}}, {kRuneItem, {1, 22}}, {kMaterialItem, {1, 23}}, {5, {1, 24}}, {6, {1, 25}},
        {kChestItem, {1, 26}}};
    for (const auto& [known, name] : kKinds)
        if (known == kind) return name;
    return {};
}

Text scoreLine(const Record& record, int betterRgb, int worseRgb) {
    const Text score = Text(kPowerLabel) + std::to_string(record.score);
    const s64 lead = static_cast<s32>(record.score - record.compareScore);
    if (lead == 0) return score;
    return score + " " +
           coloured(Text(lead > 0 ? kBetterBy : kWorseBy) + std::to_string(std::abs(lead)),
                    lead > 0 ? betterRgb : worseRgb);
}

std::string gradeText(const Record& record) {
    constexpr std::pair<int, TextId> kGrades[] = {{96, {1, 6003}}, {86, {1, 6002}}, {76, {1, 6001}}, {1, {1, 6000}}};
    const int grade = gradeOf(record);
    for (const auto& [least, word] : kGrades)
        if (grade >= least) return word.str();
    return {};
}

int heroLevel() { return running::hero() ? running::hero()->getLevel() : store().level; }

// ---- The head ----

Card::Card(Widget root, Place place)
    : root_(root),
      place_(place),
      stateText_(root["type2"].text()),
      stateColor_(root["type2"].color()),
      stateShown_(root["type2"].isShown()) {}

void Card::createItemDetailHead(const Record& record) const {
    const bool inPopUp = place_ == kPopUp;
    const bool isSpecial = inPopUp && record.kind == kMaterialItem && record.subKind == kSpecialSubKind;
    showNameAndIcon(record, /*grade=*/"", /*locked=*/false);
    root_["type1"].setText(isSpecial ? Text(kSpecialMaterial) : itemKindName(record.kind));
    showBinding(record.bindState, /*isEquipment=*/false);
    root_["score"].clear();
    if (inPopUp && record.timeLimited) return showHeadLine("type3", labelled(kLasts, itemTimeLeft(record)), 19);
    showHeadLine("type3", labelled(kCoolDown, coolDown(record.extraValue1)), 22);
}

void Card::createEquipDetailHead(const Record& record, bool locked) const {
    showNameAndIcon(record, gradeText(record), locked);
    root_["type1"].setText(equipKindName(*record.equip));
    showBinding(record.bindState, /*isEquipment=*/true);
    showHeadLine("score", record.score ? scoreLine(record, kLeafGreen, kWarningRed) : Text(), 22);
    const bool isFashion = record.equip->part > kLastWornPart;
    showHeadLine("type3", isFashion ? labelled(kLasts, fashionTimeLeft(record)) : Text(), 22);
}

void Card::showNameAndIcon(const Record& record, const std::string& grade, bool locked) const {
    const bool hasSubName = record.kind == kEquipmentItem;
    const Text name =
        hasSubName ? markup("{0%s}({1%s}{2%s})", record.name, record.subName, markup(grade)) : Text(record.name);
    root_["name"].setRichText(name, {.size = 24, .color = getQualityColor(record.quality), .middle = true});
    if (ItemShow* const slot = slotIn(root_["icon"].clear())) {
        slot->updateItem(static_cast<s16>(record.icon), 1, record.quality, 0, 0);
        slot->setEquipLockState(locked);
    }
}

void Card::showWornMark() const {
    updateIcon(root_["icon"].node(), "pelkui/res/picture/zhuangbei1/YZB.png", kWornMarkTag, /*fit=*/false,
               /*inside=*/true);
}

void Card::showBinding(int bindState, bool isEquipment) const {
    const Widget line =
        root_["type2"].setText(stateText_).setColor(stateColor_).show(stateShown_ && bindState != kBindingUntold);
    if (bindState == kNotBound && !isEquipment) line.show().setText(kUnbound);
    if (bindState == kBindsWhenUsed) line.show().setColor(0x00FF00).setText(kBindsOnUse);
    if (bindState == kIsBound) line.show().setColor(0xFF0000).setText(kBound);
}

void Card::showHeadLine(const char* canvas, const Text& line, int size) const {
    root_[canvas].setRichText(line, {.size = size, .middle = true});
}

// ---- The content ----

float Card::sectionGap() const { return std::floor(root_["name"].size().height / 2); }

void Card::createItemDetailContent(const Record& record) const {
    LineStack lines(root_["gundongqu"]);
    if (record.kind == kRuneItem && !record.atrributes.empty() && !record.atrributes[0].atrributeName.empty()) {
        lines.text(kRunesTitle, kTitleStyle);
        lines.text(markup("{0%s} {1%d}", record.atrributes[0].atrributeName, record.atrributes[0].value), kRowStyle);
    }
    if (!record.desc.empty()) {
        lines.skip(sectionGap());
        lines.description(record.desc, {.gapBelow = 15});
    }
    addPrice(lines, record.price, place_ == kStall ? kStallCoinPicture : kCoinPicture, 15);
    if (record.kind == kMaterialItem && record.subKind == kMeditationStone) addExperience(lines, record);
}

void Card::createEquipDetailContent(const Record& record) const {
    LineStack lines(root_["gundongqu"]);
    if (!record.atrributes.empty()) {
        lines.text(kMainAttributes, kTitleStyle);
        lines.text(attributeText(record.atrributes[0], record.equip->mainBonus), {.indent = 10, .gapBelow = 0});
    }
    if (record.equip->part != kPartWithoutSections) addSections(lines, *record.equip, sectionGap());
    if (!record.desc.empty()) {
        lines.skip(sectionGap());
        lines.description(record.desc, {.gapBelow = 10});
    }
    if (place_ != kStall) addPrice(lines, record.price, kCoinPicture, 0);
}

// ---- The buttons ----

void Card::createItemDetailBottom(const Record& record, const Situation& now, bool withButtons) const {
    showButtons(withButtons ? itemButtons(record, now) : std::vector<Button>());
    root_["chanchu"].enable(record.hasSource || (withButtons && now.context == kFromPicker));
}

void Card::createEquipDetailBottom(const Record& record, const Situation& now, bool withButtons) const {
    showButtons(withButtons ? equipButtons(record, now) : std::vector<Button>());
    root_["chanchu"].enable(record.hasSource);
}

void Card::createStallDetailBottom(bool forSale) const {
    root_.showAll({"base", "shangjia"}, forSale);
    root_.showAll({"base1", "goumai"}, !forSale);
}

void Card::showButtons(const std::vector<Button>& buttons) const {
    root_.hideAll({"btn1", "btn2", "btn3", "btn4", "btn5", "btn7", "btn8"});
    for (const Button& button : buttons) {
        const Widget shown = root_.at("btn", button.number).show().setTag(button.action);
        if (button.slot != Button::kAsLaidOut) shown.moveTo(bottomBtnPos[button.slot].x, bottomBtnPos[button.slot].y);
    }
}

void Card::showMarketBtn(int marketKind, bool compared) const {
    const bool buysByDialog = compared && marketKind == ItemDetail::kAuctionPurchase;
    root_["btn1000"].show(marketKind == ItemDetail::kToAuction);
    root_["btn1001"].show(marketKind == ItemDetail::kToBuyDialog || buysByDialog);
    root_["btn6"].show(marketKind == ItemDetail::kMarketSpare);
    root_["shell"].show(marketKind == ItemDetail::kToShelf);
}

}  // namespace itemDetail

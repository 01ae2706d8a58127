/*
 * Draws the donation panel from the store's legionContribute record, and changes that record as
 * the server answers. The handlers for a donation, a cooldown reset and a claimed box each update
 * the record and then call updateDonateInfo, which redraws the progress, the options and the
 * cooldown together. A donation made too early leads to the question about a paid reset instead. A
 * tap on a box opens a popup, from which its reward is claimed by the box's id.
 */
#include "Classes/guild/growth/kx_legion_donate.h"

#include <cmath>

#include "Classes/guild/legion_help.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/guild/legion_records.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kDonationLayout{"pelk_zongmen/ui_zongmenjuanxianxin.gui.xml",
                                  {"jinbianniu1", "huangjinanniu1", "zhizunanniu1", "kongjindu2101", "juanxiancd2",
                                   "tanchu", "lingq", "guanbianniu1", "guanbianniu"}};
enum DonationCode : u16 { kCooldownReset = 0x38B3, kBoxClaimed = 0x38BE };
constexpr u8 kStillCoolingDown = 4;  // a result
constexpr TextId kResetCooldownFor{24, 301};
constexpr TextId kMeritGained{24, 302};
constexpr TextId kResetsToday{24, 403};
constexpr TextId kDonationBonus{24, 404};
constexpr TextId kDonationTip{24, 407};
constexpr int kBackingOpacity = 76;

constexpr int kFirstBoxNumber = 2100;  // in the names of its widgets
constexpr float kBoxHalfWidth = 26;
// Each further item moves the start left by 39 or 40, so the row grows to both sides. Entry 0
// serves an empty box, hence one entry more than kBoxCells.
constexpr float kFirstCellX[] = {0, 166, 126, 87, 47, 8};  // by the number of items
constexpr std::size_t kBoxCells = 5;
constexpr float kCellGap = 14;

/// The widgets of a way to donate. The first one is never locked, and has no choice of currency.
struct DonationCard {
    const char *button, *cost, *firstGain, *secondGain;
    std::array<const char*, 3> locks{"", "", ""};
    std::array<const char*, 2> coins{"", ""}, diamonds{"", ""};
    // With 2 here, an option of kind 2 shows the coin widgets and one of kind 3 those of diamonds.
    u8 coinKind = 0;  // the next kind is that of diamonds
    TextId unlocked{};
};
// In the order of the store's options: a card and its option share an index.
constexpr DonationCard kDonationCards[] = {
    {"jinbianniu1", "juanxianshu1000", "shouyi1000", "shouyi1001"},
    {"huangjinanniu1",
     "juanxianshu1010",
     "shouyi1010",
     "shouyi1011",
     {"wenhaotubiao3000", "weijihuo1", "wenhao1000"},
     {"jinbibaoxiang1000", "jinbitubiao1010"},
     {"yuanbaobxiang1000", "yuanbaotubiao2000"},
     2,
     {24, 303}},
    {"zhizunanniu1",
     "juanxianshu1020",
     "shouyi1020",
     "shouyi1021",
     {"wenhaotubiao3010", "weijihuo2", "wenhao1010"},
     {"jinbibaoxiang1010", "jinbitubiao1020"},
     {"yuanbaobxiang1010", "yuanbaotubiao2010"},
     4,
     {24, 304}},
};

sLegionContributeInfo& donation() { return store().legionContribute; }

/// Where so many donors stand on the bar.
float placeOnBar(u32 donors, float width) {
    const u32 target = donation().donorTarget;
    // A zero target would divide by zero. The result is cut to a whole number, so 30 donors of 100
    // on a width of 205 give 61, not 61.5. It isn't capped: more donors than the target land
    // beyond the width.
    return target == 0 ? 0 : std::trunc(static_cast<float>(donors) * width / static_cast<float>(target));
}

}  // namespace

bool KXLegionDonate::init() {
    if (!openWindow(kDonationLayout)) return false;
    KXUtilExt::getInstance()->setBlackScreen(this, kBackingOpacity);
    ui.hideAll({"bangzhutu", "tanchu"});
    onTap({{"guanbianniu", &Panel::setClosedEvent}, {"guanbianniu1", [this] { ui["tanchu"].hide(); }}});
    onReply({{kReply, &KXLegionDonate::onDonated},
             {kCooldownReset, &KXLegionDonate::onReset},
             {kBoxClaimed, &KXLegionDonate::onClaimed}});
    // Measured before the first drawing, because showProgress shrinks this very widget.
    barWidth_ = ui["kongjindu2101"].size().width;
    updateDonateInfo();
    return true;
}

void KXLegionDonate::setClosedEvent() {
    // The answers to the reset question call back into this panel, so the question must not
    // outlive it.
    closeQuestion();
    setClosed();
}

void KXLegionDonate::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    // The help button toggles its picture, and a touch on another widget hides it.
    ui["bangzhutu"].show(name == "bangzhuanniu" && !ui["bangzhutu"].isShown());
    Panel::onTouchInUE(name, widget);
}

// ---- What it shows ----

void KXLegionDonate::updateDonateInfo() {
    const sLegionContributeInfo& info = donation();
    ui["jinbishu1"].setText(info.coins);
    ui["yuanbaoshu1"].setText(info.diamonds);
    ui["gongxunshu1"].setText(info.merit);
    ui["juanxianjiacheng"].setText(kDonationBonus(info.bonusValue, info.bonusExtra));
    const auto& [first, second, third] = info.tipValues;
    ui["juanxiantishi100"].setText(info.tipMode ? kGuildWorkPaid : kDonationTip(first, second, third));
    showProgress();
    for (std::size_t i = 0; i < std::size(kDonationCards); ++i) showOption(i);
    showCooldown();
    // Each redraw starts or stops the tick by the time left, so a new cooldown begins to count and
    // a reset one ends.
    if (info.cooldown.secondsLeft() <= 0) return cooldown_.stop();
    cooldown_.every(1, [this] { contributeCDTick(); });
}

void KXLegionDonate::showProgress() {
    const sLegionContributeInfo& info = donation();
    ui["renshu2101"].setText(info.donorCount);
    ui["renshu2103"].setText(info.donorTarget);
    // With 120 donors of 100 the bar stays at its full width. At 0 it is hidden and not resized.
    const float filled = std::min(placeOnBar(info.donorCount, barWidth_), barWidth_);
    if (const Widget bar = ui["kongjindu2101"].show(filled > 0))
        bar.node()->setContentSize({filled, bar.size().height});
    for (std::size_t i = 0; i < info.boxes.size(); ++i) {
        const sLegionContributeBox& box = info.boxes[i];
        const int number = kFirstBoxNumber + static_cast<int>(i);
        const Widget mark = ui.at("diyidang", number).show();
        // The threshold marks the middle of the box: at 260 on the bar, its left edge goes to 234.
        // The height stays that of the layout.
        mark.moveTo(placeOnBar(box.donorThreshold, barWidth_) - kBoxHalfWidth, mark.position().y);
        ui.at("xuyaorenshu", number).setText(box.donorThreshold);
        // Captures the index, not the box, because a donation replaces the whole record.
        const auto look = [this, i] { processBoxClicked(i); };
        // Exactly one of the three is shown, and claimed outranks reached.
        ui.at("weimanzu", number).show(!box.claimed && !box.reached).onTap(look);
        ui.at("yiwancheng", number).show(!box.claimed && box.reached).onTap(look);
        ui.at("yihuode", number).show(box.claimed).onTap(look);
    }
}

void KXLegionDonate::showOption(std::size_t index) {
    const DonationCard& card = kDonationCards[index];
    const auto showEach = [this](const auto& names, bool shown) {
        for (const char* const name : names) ui[name].show(shown);
    };
    std::vector<sLegionContributeData>& options = donation().options;
    // The first card needs only its option to exist. A list that is too short leaves the other
    // cards locked.
    const bool usable = index < options.size() && (index == 0 || options[index].unlocked);
    ui[card.button].enable(usable);
    showEach(card.locks, !usable);
    if (!usable) {
        showEach(card.coins, false);
        showEach(card.diamonds, false);
        for (const char* const label : {card.cost, card.firstGain, card.secondGain}) ui[label].setText("?????");
        return;
    }
    sLegionContributeData& option = options[index];
    // The exchange clears the flag in the store itself, so later redraws don't repeat the message.
    if (index > 0 && std::exchange(option.newlyUnlocked, 0))
        KXTopMessage::getInstance()->setWarning(card.unlocked, kWarningRed, static_cast<int>(index), 20);
    if (option.kind == card.coinKind || option.kind == card.coinKind + 1) {
        showEach(card.coins, option.kind == card.coinKind);
        showEach(card.diamonds, option.kind != card.coinKind);
    }
    ui[card.cost].setText(option.cost);
    ui[card.firstGain].setText(option.firstGain);
    ui[card.secondGain].setText(option.secondGain);
    // The kind is copied, since the option may be replaced before the tap.
    ui[card.button].onTap(
        [this, kind = option.kind] { requestQuietly(kReply, [kind] { KXSenderHandler::reqLegionContribute(kind); }); });
}

void KXLegionDonate::showCooldown() const {
    ui["juanxiancd1"].show();
    const Widget time = ui["juanxiancd2"].show();
    // State 0 is green and 1 is red. A higher one leaves the colour as it is.
    if (donation().cooldownState <= 1) time.setColor(donation().cooldownState ? kWarningRed : kLeafGreen);
    time.setText(fullClockText(donation().cooldown.wholeSeconds()));
}

void KXLegionDonate::contributeCDTick() {
    // The state is cleared before the drawing below, so the last tick already shows the time in
    // green.
    if (donation().cooldown.secondsLeft() <= 0) {
        donation().cooldownState = 0;
        cooldown_.stop();
    }
    showCooldown();
}

// ---- Donating ----

void KXLegionDonate::onDonated(NetDataPackage* package) {
    // This result has to be picked out before the general check for refusals, as its package
    // carries a price and a count.
    if (package->getResult() == kStillCoolingDown) return offerReset(package);
    if (refused(package)) return;
    sLegionContributeInfo info = readLegionDonation(package);
    if (package->failed()) return;
    // Must come before the store is replaced: merit going from 500 to 520 is told as 20. The
    // difference is taken in 64 bits, so a lower new value would come out negative instead of
    // wrapping around.
    warn(kMeritGained(s64{info.merit} - donation().merit));
    donation() = std::move(info);
    updateDonateInfo();
}

void KXLegionDonate::offerReset(NetDataPackage* package) {
    const u32 price = package->popU32();
    const u8 count = package->popAnByte();
    if (package->failed()) return;
    // Nothing is reset until the player agrees and the server answers. A no is sent to the server
    // too.
    ask({.text = kResetCooldownFor(price),
         .yes = [this] { requestQuietly(kCooldownReset, KXSenderHandler::reqLegionContributeResetCD); },
         .no = KXSenderHandler::reqLegionContributeCancel,
         .secondLine = kResetsToday(count)});
}

void KXLegionDonate::onReset(NetDataPackage* package) {
    const u32 diamonds = package->popU32();
    if (package->failed()) return;
    // The answer brings only the diamonds left, so the cooldown is ended here by hand. The redraw
    // then stops the tick.
    donation().diamonds = diamonds;
    donation().cooldown = {};
    donation().cooldownState = 0;
    updateDonateInfo();
}

// ---- The boxes ----

void KXLegionDonate::processBoxClicked(std::size_t index) {
    if (index >= donation().boxes.size()) return;
    const sLegionContributeBox& box = donation().boxes[index];
    // Remembered for onClaimed, which may come when another box is already open.
    openBox_ = box.boxId;
    ui["hyd"].setText(box.donorThreshold);
    const std::string caption = !box.reached ? "lingqu2" : box.claimed ? "yilinqu" : "lingqu";
    ui["a"].clearFrame().setPicture("pelkui/res/picture/hecheng/" + caption + ".png");
    // The id is copied, for the box belongs to a record that may be replaced while the popup is
    // open.
    const auto claim = [this, id = box.boxId] {
        requestQuietly(kBoxClaimed, id, [id] { KXSenderHandler::legionGetAward(id); });
    };
    ui["lingq"].onTap(claim).enable(box.reached && !box.claimed);

    std::vector<Reward> rewards;
    for (const sLegionContributeItem& item : box.items)
        rewards.push_back({.id = item.itemId,
                           .iconId = static_cast<int>(item.iconId),
                           .count = static_cast<int>(item.count),
                           .quality = item.quality,
                           .action = "rewardItem"});
    // Must precede the lookup of the first position: kFirstCellX ends at five items, and a sixth
    // would read past it.
    rewards.resize(std::min(rewards.size(), kBoxCells));
    showRewards(ui, "gezi", rewards);
    // Two items start at 126. If the first cell is 60 wide, the second goes to 126 + 60 + 14 =
    // 200.
    float x = kFirstCellX[rewards.size()];
    for (int number = 1; number <= std::ssize(rewards); ++number) {
        const Widget cell = ui.at("gezi", number);
        cell.moveTo(x, cell.position().y);
        x += cell.size().width + kCellGap;
    }
    ui["tanchu"].show().enable();  // no tap reaches the donations below
}

void KXLegionDonate::onClaimed(NetDataPackage* package) {
    const u8 id = package->popAnByte();
    // The popup stays if it now shows a different box.
    if (id == openBox_) ui["tanchu"].hide();
    EffectCartoon::announce(Cartoon::RewardClaimed, EffectCartoon::kUpper);
    auto& boxes = donation().boxes;
    const auto box = std::find_if(boxes.begin(), boxes.end(), [id](const auto& each) { return each.boxId == id; });
    // An unknown id changes no box. For a known one the redraw below swaps its picture for the
    // claimed one.
    if (box != boxes.end()) box->claimed = 1;
    warnOf(package);
    updateDonateInfo();
}

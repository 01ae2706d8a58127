/*
 * Lets the player put runes into the holes of a body part, take them out and ask about closed
 * holes. Choosing a part makes it currentPart_, and the frames, the four rows and the board of
 * runes are drawn from that part's record in the store. Taps only send requests; the picture
 * changes when the reply brings the part's new record, which onPartChanged() stores and then
 * draws. The board belongs to the part that was current when it was filled, so a change of part
 * closes it and drops the selected rune.
 */
#include "Classes/equip/inlay/kx_equip_set.h"

#include <algorithm>

#include "Classes/equip/growth_replies.h"
#include "Classes/equip/inlay/runes.h"
#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_codes.h"
#include "Classes/items/item_show.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/character/personal_attribute_response.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/functions.h"
#include "Classes/world/red_points.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

namespace {

const PanelLayout kInlayLayout{"pelk_chengzhang/ui_chengzhang_zbxiangqian_1.gui.xml",
                               {"2cengb", "tykuang6", "wupinban", "teshuceng", "huadong", "clkuang1", "djkuang4"}};

constexpr TextId kNothingToInlay{1, 252};
constexpr TextId kNothingToTakeOut{1, 253};
constexpr TextId kRuneIsInlaid{1, 1038};
enum InlayCode : u16 {
    kInlaid = 0x7907,
    kRuneTakenOut = 0x7909,
    kRuneDetail = 0x790B,
    kAboutHole = 0x790D,
    kAllInlaid = 0x7911,
    kAllTakenOut = 0x7913,
};
constexpr int kHoles = 4;
constexpr int kInlayRedPoints = 1330;

const sPartSetData& inlayOf(u8 part) {
    // A part without a record gets this empty one, which has no holes, so callers need no null
    // check and show neither sockets nor locks.
    static const sPartSetData kNone;
    const auto found = store().partSetMap.find(part);
    return found == store().partSetMap.end() ? kNone : found->second;
}

/// Counted from 1; null for one that the part doesn't have.
const sPartSetDetailData* holeOf(const sPartSetData& part, int number) {
    return number >= 1 && number <= std::ssize(part.holes) ? &part.holes[static_cast<std::size_t>(number - 1)]
                                                           : nullptr;
}

/// A hole in small: `place` is what the names of its three widgets end with.
void showSocket(Widget ui, const std::string& place, const sPartSetDetailData* hole) {
    // Three cases: an open hole shows its socket, a closed one its lock, and a missing one
    // neither. An empty picture name stands for a hole without a rune.
    ui["fuwendi" + place].show(hole && hole->isOpen);
    ui["fuwendi" + place + "suo"].show(hole && !hole->isOpen);
    ui["fuwen" + place].setPicture(hole && hole->runeIcon != 0
                                       ? kxStringFormat("pelkui/res/picture/zhuangbei/baoshi{0%d}.png", hole->gemPic)
                                       : "");
}

void showFrameSockets(Widget ui, const GrowthPart& part) {
    for (int number = 1; number <= kHoles; ++number) {
        // Slot 2 and hole 3 give the place 2_3, and so the widgets fuwendi2_3, fuwendi2_3suo and
        // fuwen2_3.
        const std::string place = kxStringFormat("{0%d}_{1%d}", part.slot, number);
        const sPartSetDetailData* const hole = holeOf(inlayOf(part.part), number);
        showSocket(ui, place, hole);
        if (part.slot == 1) ui["fuwen" + place].show(hole && hole->isOpen);  // the others are the layout's business
    }
}

std::string runeAttribute(const PropItemDisplay& rune) {
    const YQPropItemDetailInfoReponse* const detail = rune.getDetailInfo();
    // The detail may not have come yet; the rune can still be ticked, just without a text for its
    // attribute.
    if (!detail || detail->atrributes.empty()) return "";
    return detail->atrributes.front().atrributeName + "+" + std::to_string(detail->atrributes.front().value);
}

/// The world has read the notice already, and a second reading would hide the rise in power.
void takeOverMaxima() {
    const PersonalAttributeResponse* const attributes = store().personalAttribute.get();
    // Before the hero exists there is nothing to take the new maxima.
    if (!attributes || !running::hero()) return;
    running::hero()->setMaxHP(attributes->maxHp);
    running::hero()->setMaxMP(attributes->maxMp);
    hudPortrait::updateHPMP();
}

}  // namespace

bool KXEquipSet::init() {
    if (!openTab(kInlayLayout)) return false;
    onTap({
        {"btn#", &KXEquipSet::createSetMaterialDataByPack},
        {"close1", &KXEquipSet::closeRuneBoard},
        {"xiangqian", &KXEquipSet::inlayTicked},
        {"djsuo#", &KXEquipSet::askForHole},
        {"yijianxiangqian", &KXEquipSet::inlayAll},
        {"yijianxiexia", &KXEquipSet::unSetAll},
    });
    // The buttons for taking out are btn1_1 to btn4_1. Their number stands in the middle, so they
    // are bound one by one and not by a pattern that ends with it.
    for (int number = 1; number <= kHoles; ++number)
        ui[kxStringFormat("btn{0%d}_1", number)].onTap([this, number] { unSetSelectRune(number); });
    listen();
    // The frames are prepared before the first part is chosen below, which highlights one of them.
    for (const GrowthPart& part : kGrowthParts) createSetPartData(part);
    ui["tykuang1"]["gaoliangkuang"].show();
    setUIKuangEffect(currentPart_);
    showPower(store().equipEnhanceValue);
    return true;
}

void KXEquipSet::listen() {
    const auto quietly = [this](NetDataPackage* reply) { onPartChanged(reply, /*quiet=*/true); };
    onReply({
        {kInlaid, &KXEquipSet::onInlaid, [this] { inlaying_.take(); }},
        {kAllInlaid, [this](NetDataPackage* reply) { onPartChanged(reply, /*quiet=*/false); }},
        {kRuneTakenOut, quietly},
        {kAllTakenOut, quietly},
        {kRuneDetail, &KXEquipSet::onRuneDetail},
        {kAboutHole, [](NetDataPackage* reply) { inform(markup(reply->popString())); }},
        {kHeroAttributes, [] { takeOverMaxima(); }},
    });
}

void KXEquipSet::setUIAppearEffect() {
    const engine::Point corner = KXUIEditDecode::getRealZeroPositon();
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    setContentSize(screen);
    appear = UIAppear::createScaleAnimationByPosition(this, screen, {corner.x, corner.y + screen.height}, this);
    appear->runAppearAnimation();
}

// ---- Parts and their holes ----

const sPartSetData& KXEquipSet::current() const { return inlayOf(currentPart_); }

void KXEquipSet::setUIKuangEffect(u8 part) {
    RedPoints::funcRedClicked(kInlayFunction);
    RedPoints::funcRedClicked(kEquipGrowthFunction);
    // Closed before the part changes, because its runes were filtered for the former one.
    closeRuneBoard();
    updateSetPartData(part, /*quiet=*/true);
}

void KXEquipSet::createSetPartData(const GrowthPart& part) {
    // The tap keeps a reference, so the part has to be an element of kGrowthParts, which lasts as
    // long as the program.
    preparePartFrame(part, kInlayRedPoints, [this, &part] { setUIKuangEffect(part.part); });
    partFrame(part)["lv"].hide();
    showFrameSockets(ui, part);
}

void KXEquipSet::updateSetPartData(u8 part, bool quiet) {
    const GrowthPart* const known = growthPartOf(part);
    if (!known) return;
    // Set before anything is drawn, since current() reads the record of this part. An unknown part
    // has returned above and leaves the old one chosen.
    currentPart_ = part;
    highlight(*known);
    ui["buweiicon"].setPicture(kxStringFormat("pelkui/res/picture/zhuangbei/btn_{0%d}.png", known->picture));
    showFrameSockets(ui, *known);
    for (int number = 1; number <= kHoles; ++number) {
        showSocket(ui, "_zhu" + std::to_string(number), holeOf(current(), number));
        showHoleRow(number, holeOf(current(), number), quiet);
    }
}

void KXEquipSet::showHoleRow(int number, const sPartSetDetailData* hole, bool quiet) const {
    // An open hole shows either the button for inlaying or, once filled, the one for taking out
    // with the rune's name and value. A closed hole shows its lock, and a missing one leaves the
    // row empty.
    const bool filled = hole && hole->runeIcon != 0;
    const Widget frame = ui.at("djkuang", number);
    const Widget takeOut = ui[kxStringFormat("btn{0%d}_1", number)].show(filled);
    ui.at("btn", number).show(hole && hole->isOpen && !filled);
    ui.at("djsuo", number).show(hole && !hole->isOpen);
    ui.at("djmc", number).show(filled);
    ui.at("djsx", number).show(filled);
    // The level is shown only if there is a hole, so the text below can read from it.
    if (const Widget level = ui.at("djlv", number).show(hole && hole->runeId != 0); level.isShown())
        level.setText(markup("Lv{0%d}", hole->runeLevel));
    // Removing the icon matters for later too: its absence is what marks the next rune in this row
    // as new.
    if (!filled) return removeIcon(frame);

    // A frame that already has an icon gets no second one and no effect, so redrawing a row whose
    // rune stayed doesn't flash. A quiet call adds the icon without the effect.
    if (!childOfClass<ItemShow>(frame.node())) {
        if (!quiet) Effect{"fuangkuang_shousuo"}.playOn(frame);
        ItemShow* const slot = ItemShow::node(ui["djkuang1"].size());  // in each row
        slot->setOnTap(nullptr);
        frame.add(slot);
    }
    withoutPressEffect(takeOut);
    ui.at("djmc", number).setText(hole->runeName);
    ui.at("djsx", number).setText("+" + std::to_string(hole->attrValue));
    // Also reached when the icon was there before, so that an exchanged rune gets its new picture.
    showIconBehind(frame, static_cast<s16>(hole->runeIcon), /*quality=*/0);
}

// ---- The board of runes ----

void KXEquipSet::createSetMaterialDataByPack() {
    const auto fill = [this](Widget cell, const PropItemDisplay* rune) {
        // A rune whose subType the part already holds is still listed, but masked, and its box
        // can't be ticked.
        const bool held = isExistRuneSet(current(), rune->subType);
        const Widget box = cell["gouxuan1"].enable(!held);
        // The id is kept and not the record, since the bag may replace its records while the board
        // is open. tickRune() looks the rune up again.
        box.onTap([this, box, id = rune->unitId] { tickRune(box, id); });
        cell.rename(std::to_string(rune->unitId));
        if (ItemShow* const slot = showIconBehind(cell, rune->iconId, rune->quality, rune->count))
            slot->setMaskLayer(held);
    };
    fillRows(ui["huadong"], ui["clkuang1"], filterItems(bagItems(), current()), fill,
             {.columns = 4, .gap = {20, 20}, .origin = ui["clkuang1"].position()});
    ui["huadong"].scrollTo(0, 0);
    ui["xiaohao_namber"].setText("");
    // Comes after the rows are filled, because it unticks the cells that are there now.
    resetRunePackSelect();
    showItemBoard(true);
}

void KXEquipSet::closeRuneBoard() {
    selectedRuneId_ = 0;
    showItemBoard(false);
}

void KXEquipSet::tickRune(Widget box, u64 id) {
    // The box is read before the reset, which unticks every cell. That leaves one rune ticked at
    // most: a tap on another box moves the tick, and a tap on the ticked box clears it. A rune
    // that has left the bag clears it too.
    const PropItemDisplay* const rune = box.isChecked() ? inBag(id) : nullptr;
    resetRunePackSelect();
    if (!rune) return;
    box.check();
    selectedRuneId_ = id;
    selectedRuneAttr_ = runeAttribute(*rune);
    ui["propName"].setText(rune->name).show();
    ui["propValue"].setText(selectedRuneAttr_).show();
}

void KXEquipSet::resetRunePackSelect() {
    for (const Widget& cell : rowsOf(ui["huadong"])) cell["gouxuan1"].check(false);
    // selectedRuneAttr_ is left alone, because onInlaid() may still fall back on it.
    selectedRuneId_ = 0;
    ui.hideAll({"propName", "propValue"});
}

// ---- Requests ----

void KXEquipSet::inlayTicked() {
    inlaying_.add(selectedRuneAttr_);
    KXSenderHandler::reqPartSet(currentPart_, selectedRuneId_);
    // Closing sets selectedRuneId_ to 0, so it has to follow the request.
    closeRuneBoard();
}

void KXEquipSet::inlayAll() {
    const int weaponType = running::hero() ? running::hero()->getWeaponType() : 0;
    // Without a hero the weapon type is 0. The ids are borrowed by the request below, so it has to
    // be sent before this method returns.
    const std::vector<u64> ids = pickRunes(filterItems(bagItems(), current()), current(), weaponType);
    if (ids.empty()) return warn(kNothingToInlay);
    // Not again before the reply: it would offer the same runes.
    requestQuietly(kAllInlaid,
                   [&] { KXSenderHandler::reqOneKeyPartSet(currentPart_, static_cast<u8>(ids.size()), ids); });
}

void KXEquipSet::unSetSelectRune(int number) {
    // The server is told the rune's id and not the number of the hole.
    if (const auto* const hole = holeOf(current(), number)) KXSenderHandler::reqPartUnSet(currentPart_, hole->runeId);
}

void KXEquipSet::unSetAll() {
    const auto holdsRune = [](const sPartSetDetailData& hole) { return hole.isOpen && hole.runeId != 0; };
    // Nothing is sent for a part whose open holes are all empty; the player gets a message
    // instead.
    if (std::none_of(current().holes.begin(), current().holes.end(), holdsRune)) return warn(kNothingToTakeOut);
    requestQuietly(kAllTakenOut, currentPart_, [this] { KXSenderHandler::reqOneKeyPartUnSet(currentPart_); });
}

void KXEquipSet::askForHole(int number) const {
    const sPartSetDetailData* const hole = holeOf(current(), number);
    // Open holes are not asked about. The number goes out as it is counted here, from 1.
    if (hole && !hole->isOpen) KXSenderHandler::reqSetPos(currentPart_, static_cast<u8>(number));
}

// ---- Replies ----

bool KXEquipSet::onPartChanged(NetDataPackage* reply, bool quiet) {
    sPartSetData record;
    readRecord(reply, record);
    // These two numbers follow the record only in replies to a change, so readRecord() leaves them
    // to the caller.
    readFields(reply, record.extraValue, record.power);
    // A cut reply changes neither the store nor the picture.
    if (reply->failed()) return false;
    // The reply may be about a part that the player has left. The tab goes back to it and first
    // draws its old record quietly; the second drawing below then flashes only for holes that the
    // reply has filled.
    if (record.part != currentPart_) {
        closeRuneBoard();  // its runes were offered for the other part
        updateSetPartData(record.part, /*quiet=*/true);
    }
    // Stored before it is drawn, as the drawing reads from the store.
    store().partSetMap[record.part] = record;
    updateSetPartData(record.part, quiet);
    showPower(record.power);
    return true;
}

void KXEquipSet::onInlaid(NetDataPackage* reply) {
    // Taken even if the reply turns out to be cut, so that the texts stay in step with the
    // replies.
    const std::string own = inlaying_.take();
    if (!onPartChanged(reply, /*quiet=*/false)) return;
    // If the rune had no text when it was sent, the attribute of the rune ticked last is shown.
    KXTopMessage::getInstance()->setInfo(markup("{0%s}\n{1%s}", kRuneIsInlaid, own.empty() ? selectedRuneAttr_ : own),
                                         {0, 40});
}

void KXEquipSet::onRuneDetail(NetDataPackage* reply) const {
    engine::Ref<YQPropItemDetailInfoReponse> rune;
    readField(reply, rune);
    // The detail is opened for the part that is current now, and not at all if the reply was cut.
    if (!reply->failed()) showPanel(ItemDetail::runeDetail(rune.get(), /*isBag=*/false, currentPart_, 0));
}

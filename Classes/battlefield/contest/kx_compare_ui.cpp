/*
 * Shows a running contest from one CompareInfo. node takes the open panel or makes one, gives it
 * the record and lets setShow redraw both players, so a newer record simply replaces the old. The
 * remaining time is not taken from the record: a timer asks the HUD's sign for it each second.
 */
#include "Classes/battlefield/contest/kx_compare_ui.h"

#include "Classes/battlefield/contest/kx_compare_icon.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/units/figures/figure_stage.h"
#include "Classes/units/figures/player_show_sprite.h"
#include "Classes/units/figures/role_show.h"

namespace {

const PanelLayout kContestLayout{"pelk_biping/ui_bipin_1.gui.xml",
                                 {"box1", "box2", "jiangli", "name1", "name2", "close"}};

// By the kind of contest.
constexpr TextId kContestTitles[] = {{31, 1}, {31, 2}, {31, 3}};
// The kind is the index here, in the titles and in the values of showContestant, so all three must
// keep the same order.
constexpr TextId kContestValues[] = {{31, 4}, {31, 5}, {31, 6}};
constexpr u8 kContestantsWeapon = 1;

}  // namespace

KXCompareUI* KXCompareUI::node(CompareInfo record) {
    KXCompareUI* const panel = getInstance() ? getInstance() : initPanel(new KXCompareUI);
    if (!panel) return nullptr;
    // Set after init has run, so init must not rely on the record.
    panel->record_ = std::move(record);
    panel->setShow();
    return panel;
}

bool KXCompareUI::init() {
    if (!open(kContestLayout)) return false;
    ui["jiangli"].hide();
    onTap({{"box#", &KXCompareUI::showAward}});
    // Taken before setShow moves the boxes for the first time. Read later, the places might
    // already be swapped.
    firstBoxHome_ = ui["box1"].position();
    secondBoxHome_ = ui["box2"].position();
    showTime();
    tick_.every(1, [this] { showTime(); });
    return true;
}

void KXCompareUI::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    if (!ui["jiangli"].isShown()) return ContestPanel::onTouchInUE(name, widget);
    // While the awards are open, a tap elsewhere just hides them and is not passed on, so closing
    // the panel then takes a second tap.
    if (!name.starts_with("item")) ui["jiangli"].hide();
}

void KXCompareUI::setShow() {
    ui["title"].setText(record_.kind < std::size(kContestTitles) ? kContestTitles[record_.kind] : Text());
    showContestant(1, record_.player1);
    showContestant(2, record_.player2);
    // If player1 has outcome 1, box1 goes to the second home and box2 to the first. Working from
    // the stored homes, not from where the boxes are now, lets this run again for each record.
    const bool swapped = !record_.player1.isAhead();
    const engine::Point first = swapped ? secondBoxHome_ : firstBoxHome_;
    const engine::Point second = swapped ? firstBoxHome_ : secondBoxHome_;
    ui["box1"].moveTo(first.x, first.y);
    ui["box2"].moveTo(second.x, second.y);
}

void KXCompareUI::showContestant(int number, const ComparePlayerInfo& player) const {
    const u32 values[] = {player.value0, player.value1, player.value2};
    const u8 kind = record_.kind;
    ui.at("name", number).setText(player.name);
    // Kind 1 picks value1. A kind of 3 or more gives an empty text instead of reading past the
    // arrays.
    ui.at("shuzhi", number).setText(kind < std::size(values) ? kContestValues[kind](values[kind]) : Text());
    ui.at("lingxian", number).show(player.isAhead());
    setAvatar(ui.at("avatar", number), *player.info);
}

void KXCompareUI::setAvatar(Widget stage, const KXPlayerInfoResponse& looks) const {
    if (!stage) return;
    PlayerShowSprite* const sprite = PlayerShowSprite::initPlayerSprite(looks.gender);
    // Found in a pass of its own, so that the type is set before any part is changed, whatever the
    // order of the equipment. It stays 0 without a weapon.
    int weaponType = 0;
    for (const auto& [position, item] : looks.equipment)
        if (item->part == kContestantsWeapon) weaponType = item->subType;
    sprite->setWeaponType(weaponType);
    for (const auto& [position, item] : looks.equipment) sprite->changeEquip(item->part, item->appearanceId);

    // The stage is cleared first because an earlier record may have left a figure on it.
    putOnStage(stage.clearAll(), RoleShow::createRoleShowBySprite(sprite, /*copy=*/false, RoleShow::Live));
}

void KXCompareUI::showAward(int box) {
    ui["jiangli"].show();
    showAwardItems("item", box == 1 ? record_.firstAwards : record_.secondAwards);
}

void KXCompareUI::showTime() const {
    const KXCompareIcon* const icon = KXCompareIcon::getInstance();
    // The sign may be gone before this panel is closed.
    ui["time"].setText(icon ? icon->getTimeString() : "0");
}

/*
 * Shows the realms that are awake in a grid of six cells, with locked cells in the places left
 * over, and handles waking and entering them. The state is data_: setUI() draws its numbers and
 * passes the count on to the cube's panel, and updateList() builds the cells. When a realm expires
 * both run at once. When one is woken the numbers change first, and the cells follow after the
 * sparks.
 */
#include "Classes/growth/cube/kx_magic_cube_mijin.h"

#include <algorithm>
#include <cmath>

#include "Classes/device/game_sound_system.h"
#include "Classes/dungeons/dungeon_codes.h"
#include "Classes/growth/cube/cube_cells.h"
#include "Classes/growth/cube/kx_magic_cube.h"
#include "Classes/growth/growth_looks.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/ui/kit/rows.h"
#include "kxtek/files/load_data.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kRealmsLayout{"pelk-mofang/pelk-mofangmijing1.gui.xml", {"close", "anniu1", "kuangti", "mj1"}};

constexpr u16 kRealmWoken = 0x7B07;

constexpr TextId kReallyEnterRealm{26, 16};
constexpr TextId kRealmLevel{26, 19};

constexpr std::size_t kMostRealms = 6;
constexpr int kRealmColumns = 3;
constexpr int kRealmWakesSound = 132;

/// Only some packages have the file with its whole ending.
growthLooks::SparkFlight soulSparks() {
    constexpr const char* kFile = "uieffect/plist/reddot/reddot.plis";
    return {existData(kFile) ? kFile : "uieffect/plist/reddot/reddot.plist", -150};
}

}  // namespace

bool KXMagicCubeMijin::init() {
    if (!open(kRealmsLayout)) return false;
    onTap({{"close", [this] { setClosed(); }},
           {"anniu1", [this] { request(kRealmWoken, KXSenderHandler::wakeupMagicMijing); }},
           {"icon2", [this] { showItemDetail(data_.itemId, Reward::kByTemplate); }}});
    onReply({{kRealmWoken, &KXMagicCubeMijin::onWoken}, {kEntryWarning, warnOf}});
    ui["kuangti"].showSideBar(false);
    growthLooks::showIcon(ui["icon2"], data_.itemIcon, data_.itemQuality);
    setUI();
    updateList();
    return true;
}

void KXMagicCubeMijin::setUI() {
    ui["shuzhi"].setText(data_.soulCount).setColor(kLeafGreen);
    ui["shul"].setText(data_.lhspTotal).setColor(growthLooks::colourOfAmount(data_.lhspTotal, data_.soulCount));
    // With five realms awake the button is still there; with six it goes, as no cell is left for
    // another.
    ui["anniu1"].show(data_.mijingList.size() < kMostRealms);
    if (KXMagicCube* const cube = KXMagicCube::getInstance()) cube->setMijingCount(data_.mijingList.size());
}

void KXMagicCubeMijin::updateList() {
    const Widget grid = ui["kuangti"];
    const engine::Size cell = ui["mj1"].size();
    // Three cells in a row leave two gaps between them: a grid 500 wide with cells of 150 gives
    // (500 - 450) / 2 = 25. Two lines have one gap, which takes all the height that is left.
    // Rounding down keeps the row within the grid's width.
    const engine::Point gap{std::floor((grid.size().width - kRealmColumns * cell.width) / 2),
                            grid.size().height - 2 * cell.height};
    cells_ = makeRows(grid, ui["mj1"], std::min(data_.mijingList.size(), kMostRealms), {kRealmColumns, gap});
    grid.holdStill();
    for (std::size_t i = 0; i < cells_.size(); ++i) {
        // Has to come before the renaming, since showRealm() looks for the countdown under its
        // first name, "time1".
        showRealm(cells_[i], data_.mijingList[i]);
        cells_[i]["time1"].rename("time" + std::to_string(i + 1));
    }

    while (cells_.size() < kMostRealms) {
        const auto [line, column] = std::div(static_cast<int>(cells_.size()), kRealmColumns);
        const Widget locked = cells_.emplace_back(cubeCells::blank(cell, "suo"));
        locked.moveTo((cell.width + gap.x) * static_cast<float>(column),
                      (cell.height + gap.y) * static_cast<float>(line));
        grid.add(locked.node());
    }
}

void KXMagicCubeMijin::showRealm(Widget cell, const MagicMijingData& realm) {
    cell["text3"].setText(realm.name);
    cell["text2"].setText(kRealmLevel(realm.showLv));
    cell["mj1"].setPicture(cubeCells::picture(std::to_string(realm.iconId)));
    cell["time1"].countDown(realm.timeLeft, [this] { dropExpired(); });
    // The id is copied, as the realm's record may be replaced or erased while its cell can still
    // be tapped.
    cell["dianji"].onTap([this, id = realm.mijingId] { askToEnter(id); });
}

void KXMagicCubeMijin::askToEnter(s32 realmId) {
    // The way in is answered by another map, which ends the wait with the panel.
    const auto enter = [this, realmId] {
        request(kEntryWarning, [=] { KXSenderHandler::enterUnderCity(realmId, 0, 0); });
    };
    ask({.text = kReallyEnterRealm, .yes = enter});
}

void KXMagicCubeMijin::dropExpired() {
    const auto isOver = [](const MagicMijingData& realm) { return realm.timeLeft.secondsLeft() == 0; };
    // Goes through all the realms and not only the one whose countdown has ended, so those that
    // end together leave together. If none is over, the grid isn't rebuilt.
    if (std::erase_if(data_.mijingList, isOver) == 0) return;
    setUI();
    updateList();
}

void KXMagicCubeMijin::onWoken(NetDataPackage* package) {
    if (!readWhole(package, data_)) return;
    setUI();
    // Without a realm there is no cell for the sparks to fly to, and cellOfNewestRealm() would
    // count back from 0.
    if (data_.mijingList.empty())
        updateList();
    else
        showParticleEffect();
}

/// The grid stays as it is until the sparks land on the new realm's cell.
void KXMagicCubeMijin::showParticleEffect() {
    GameSoundSystem::getInstance()->playUIEffect(kRealmWakesSound);
    soulSparks().fly(ui, ui["cheng"], cellOfNewestRealm(), [this] { callbackSuccessEffectCompleted(); });
}

void KXMagicCubeMijin::callbackSuccessEffectCompleted() {
    updateList();
    // Checked again because realms can expire during the flight, and the list may be empty by the
    // time the sparks land.
    if (!data_.mijingList.empty()) cubeCells::flash(cellOfNewestRealm());
}

Widget KXMagicCubeMijin::cellOfNewestRealm() const {
    // The last realm in the list counts as the newest: of three it has index 2, and the index
    // stops at 5. The locked cells keep cells_ at six, so the index is valid even before the grid
    // has been rebuilt for a new realm.
    return cells_[std::min(data_.mijingList.size(), kMostRealms) - 1];
}

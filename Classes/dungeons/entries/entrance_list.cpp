/*
 * Fills numbered rows of widgets from a list of entrances and sends the hero to the one he taps. A
 * subclass reads the list from the server and hands it to show(), which keeps it because runTo()
 * later finds the tapped entrance by its row number.
 */
#include "Classes/dungeons/entries/entrance_list.h"

#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/units/hero/errands.h"
#include "Classes/welfare/activites_ui.h"
#include "Classes/world/game_world.h"

namespace {

constexpr TextId kEntranceIsClosed{1, 2043};

}  // namespace

EntranceList::EntranceList() {
    // The button without a number stands for row 0.
    onTap({{"qianwang#", &EntranceList::runTo}, {"qianwang", [this] { runTo(0); }}});
}

void EntranceList::onExit() {
    ActivitesUI::childClosed();
    SteadyPanel::onExit();
}

void EntranceList::show(std::vector<Entrance> entrances) {
    entrances_ = std::move(entrances);
    for (int row = 0; const Entrance& entrance : entrances_) {
        // State 1 is neither closed nor open: its button can be tapped, but runTo() only warns.
        // State 0 or 3 shows the closed mark and disables the button.
        const bool closed = entrance.state != Entrance::kSoon && entrance.state != Entrance::kOpen;
        ui.at("dj", row).setText(entrance.levels).show();
        ui.at("shuoming", row).setText(entrance.description).show();
        ui.at("shijian", row).setText(entrance.hours).show();
        ui.at("chengshi", row).setText(entrance.town).show();
        ui.at("jiaobiao", row).show(entrance.state == Entrance::kOpen);
        ui.at("kq", row).show(closed);
        ui.at("qianwang", row++).show().enable(!closed);
    }
}

void EntranceList::runTo(int row) {
    GameWorld* const world = running::world();
    // The layout may have more rows than the list, so the row is checked against the list.
    if (!world || row < 0 || row >= std::ssize(entrances_)) return;
    const Entrance& entrance = entrances_[row];
    if (entrance.state != Entrance::kOpen) return warn(kEntranceIsClosed);
    running::panels()->closeAllMenu();
    errands::send(*world, {.map = static_cast<u16>(entrance.mapId),
                           .tileX = entrance.tileX,
                           .tileY = entrance.tileY,
                           .opensGates = true});
}

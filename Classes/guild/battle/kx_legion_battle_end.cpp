/*
 * Shows the victory or the defeat picture by won_, holds the game meanwhile, and leaves the
 * dungeon on a tap, which the disabled pictures do not take for themselves.
 */
#include "Classes/guild/battle/kx_legion_battle_end.h"

#include "Classes/dungeons/way_out.h"

namespace {

const PanelLayout kBattleEndLayout{"pelk_zongmenzhan/ui_zongmenzhanshenghebai.gui.xml",
                                   {"zhezhao1", "shengliditu1", "shibaiditu"}};

}  // namespace

bool KXLegionBattleEnd::init() {
    if (!openWindow(kBattleEndLayout)) return false;
    setHoldsGame(true);
    onTapBeside("zhezhao1", [this] { leaveDungeonNow(*this); });
    ui.disableAll({"shengliditu1", "shibaiditu"});  // they lie over it
    ui["shengliditu1"].show(won_);
    ui["shibaiditu"].show(!won_);
    return true;
}

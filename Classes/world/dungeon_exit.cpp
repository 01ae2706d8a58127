/*
 * Builds an exit gate on a map tile, captions it and registers it with WorldGates. The caption
 * depends on the kind of map and, in a tower, on the tile's column, which is compared with numbers
 * kept in the text table. Some dungeons also get a finger as a hint, attached to the gate before
 * the gate is registered.
 */
#include "Classes/world/dungeon_exit.h"

#include <span>

#include "Classes/hud/main_ui.h"
#include "Classes/map/map_marks.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_gates.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/base/strings.h"

namespace {

enum ExitInstance : u32 { kSecondDungeon = 109, kPracticeDungeon = 50 };

/// The gates of a tower are told apart by their column.
struct ExitCaption {
    TextId column;
    TextId caption;
};
constexpr ExitCaption kTowerExits[] = {{{33, 22}, {33, 21}}, {{33, 23}, {33, 20}}};
constexpr ExitCaption kSecretExits[] = {{{35, 10}, {35, 14}}, {{35, 12}, {35, 15}}};
constexpr TextId kDungeonExit{33, 200};

std::string captionAt(int tileX, std::span<const ExitCaption> exits, std::string otherwise) {
    // The columns are texts, so they are parsed for each comparison. The first match wins, and
    // without one the caller's fallback is returned.
    for (const ExitCaption& exit : exits)
        if (stringToLong(exit.column.str()) == tileX) return exit.caption.str();
    return otherwise;
}

std::string exitCaption(int tileX) {
    if (store().mapSubKind != map_sub_kind::kTower) return kDungeonExit.str();
    const std::string caption = captionAt(tileX, kTowerExits, "");
    // In the guarded realm the secret exits take precedence, and the ordinary tower caption serves
    // as their fallback.
    return store().mapInstance == map_instance::kGuardedRealm ? captionAt(tileX, kSecretExits, caption) : caption;
}

engine::Node* addExitFinger(KXNode& gate) {
    constexpr int kAboveTheGate = 1000;
    engine::Node* const finger = worldTools::uiEffect("shouzhi");
    // The tag lets the finger be found again among the gate's children.
    gate.addChild(finger, kAboveTheGate, WorldGates::kHintTag);
    return finger;
}

void guideToExit(KXNode& gate) {
    const u32 dungeon = store().mapInstance;
    if (dungeon == map_instance::kFirstDungeon) {
        addExitFinger(gate);
        // Hiding the gate hides the finger too, as its child. In the branch below only the finger
        // is hidden and the gate stays in sight.
        gate.setVisible(false);  // until nothing is left to gather
        if (MainUI* const hud = MainUI::getInstance()) hud->RemoveAllUnderCitGuide();
    } else if (dungeon == kSecondDungeon || dungeon == kPracticeDungeon) {
        addExitFinger(gate)->setVisible(false);
        Widget(hudPortrait::getCurrentSurfaceNode())["guaji"].show();
        MainUI::saveSoftGuideData("AutoFight", 1);
    }
}

}  // namespace

void addDungeonExit(GameWorld& world, GameMap& map, int tileX, int tileY) {
    KXNode* const gate = addDungeonGate(map, tileCentre(tileX, tileY), exitCaption(tileX));
    guideToExit(*gate);
    WorldGates& gates = world.part<WorldGates>();
    // A tower's gates and those of other dungeons are kept in separate lists, so code that walks
    // one of them does not meet the other kind.
    if (store().mapSubKind == map_sub_kind::kTower)
        gates.m_vJumpTeleports.emplace_back(gate);
    else
        gates.m_vLeaveTeleports.emplace_back(gate);
}

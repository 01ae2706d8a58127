/*
 * Turns function ids and go-to codes into open panels or server requests. openFunction serves
 * plain ids and leaves the current panel open, while GameWorld::openFunc handles codes that may
 * also carry a place and mostly asks for the current panel to be closed. Both fall back on the
 * kFunctionPanels table for functions that need no special treatment. The two switches differ on
 * purpose for the same id, for instance in the arguments for the friends window, so a new function
 * may need an entry in each.
 */
#include "Classes/world/functions.h"

#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_messages.h"

namespace {

struct FunctionPanel {
    int id;
    const char* opener;
    OpenerArgs args;
};
// Only ids without a case of their own in the calling switch get this far. The team and equipment
// rows therefore serve openFunction, since goToFunction handles those two itself.
const FunctionPanel kFunctionPanels[] = {
    {kSkillFunction, "SkillUI", {}},
    {kMagicCubeFunction, "KXMagicCube", {}},
    {kMarketFunction, "NpcMarket", {}},
    {kTaskFunction, "TaskUI", {}},
    {kMallFunction, "Shopping", {}},
    {kSettingsFunction, "GameSetUI", {}},
    {kCraftingFunction, "ProductionUI", {0}},
    {kWarSpiritFunction, "FightSpriteUI", {}},
    {kEquipGrowthFunction, "KXEquipEnhance", {3}},
    {kTeamFunction, "TeamUI", {3}},
    {kMailFunction, "KXMailUI", {1}},
};

// Go-tos that lead to more than a function's first page.
enum GoTo { kGoToTower = 310314, kGoToMatches = 310315, kGoToCode = 400459, kGoToStrength = 800000 };
constexpr int kPlacesInFunction = 10000;

constexpr TextId kNotFromThisTower{6, 902};
constexpr TextId kNotFromSecretRealm{6, 903};
constexpr TextId kNoStallDuringMatch{35, 67};

/// The manager would refuse a second one, but only after it has been made, and has asked the server. An open one comes
/// forward.
void openUnlessOpen(const char* panel, const OpenerArgs& args, bool closeCurrent) {
    MenuManage* const panels = running::panels();
    MenuController* const open = panels ? panels->findOpen(panel) : nullptr;
    // A null manager counts as no open panel, and the opener is tried all the same.
    if (!open) return void(openPanel(panel, args, closeCurrent));
    // Without closeCurrent an open panel is left as it is.
    if (closeCurrent) panels->setMenuController(open, closeCurrent, /*toFront=*/true);
}

void openFunctionPanel(int id, bool closeCurrent) {
    // An id that is not in the table falls through without any effect.
    for (const FunctionPanel& panel : kFunctionPanels)
        if (panel.id == id) openUnlessOpen(panel.opener, panel.args, closeCurrent);
}

void openGuildFunction(bool closeCurrent) {
    const bool inGuild = store().getGuildState() == 1;
    // A state other than 1 leads to the list of guilds instead of the hero's own guild.
    openPanel(inGuild ? "LegionManager::LM_LegionInfo" : "LegionManager::createLegionList", {closeCurrent});
}

/// The social window on its tab of friends, around a FriendListUI of this kind.
void openFriendFunction(int menuType, int listKind, bool closeCurrent) {
    openPanel("ChildMenuUI::friendList", {4, menuType, listKind}, closeCurrent);
}

void goToTower(const char* opener) {
    // Inside a tower the go-to is refused with a warning, whose text depends on the realm. The
    // match realm is tested separately below, so it is refused even where the map's sub kind is
    // not a tower.
    if (store().mapSubKind == map_sub_kind::kTower)
        return warn(store().mapInstance == map_instance::kGuardedRealm ? kNotFromSecretRealm : kNotFromThisTower);
    if (store().mapInstance == map_instance::kMatchRealm) return warn(kNotFromSecretRealm);
    openPanel(opener, {}, /*closeCurrent=*/true);
}

void goToEquipGrowth(int place) {
    constexpr int kFirstTab = 131, kLastTab = 133, kNoTab = 3;
    // Place 132 opens tab 1. A place outside 131 to 133, such as 0 or a bare function id, passes 3
    // for no particular tab.
    openUnlessOpen("KXEquipEnhance", {place >= kFirstTab && place <= kLastTab ? place - kFirstTab : kNoTab},
                   /*closeCurrent=*/true);
}

void goToFunction(int id, int place) {
    switch (id) {
        case kGuildFunction:
            return openGuildFunction(/*closeCurrent=*/true);
        case kBagFunction:
            return KXSenderHandler::reqOpenRoleBag();
        case kFriendFunction:
            return openFriendFunction(31, 3, /*closeCurrent=*/true);
        case kEquipGrowthFunction:
            return goToEquipGrowth(place);
        case kTeamFunction:
            return void(openPanel("TeamUI", {0}));
        case kWingFunction:
            // Nothing is opened here; this only sends a request.
            return KXSenderHandler::getWingAdvanceData();
        case kMailFunction:
            return;  // no task leads there
        default:
            return openFunctionPanel(id, /*closeCurrent=*/true);
    }
}

void onWeaponUnlockPrompt(GameWorld&, NetDataPackage&) {
    // A repeated prompt changes nothing while the panel is open.
    if (!isPanelOpen("HaveSitUI")) GameWorld::openUnlockWeapon();
}

const WorldMessages kFunctionMessages{{0x352C, onWeaponUnlockPrompt}};

}  // namespace

void openFunction(int id) {
    GameScene* const scene = GameScene::getInstance();
    switch (id) {
        case kGuildFunction:
            return openGuildFunction(/*closeCurrent=*/false);
        case kBagFunction:
            // The bag belongs to the scene's menu, so before either exists the button does
            // nothing.
            if (scene && scene->getGameMenu()) scene->getGameMenu()->openRoleBag();
            return;
        case kFriendFunction:
            return openFriendFunction(28, 0, /*closeCurrent=*/false);
        case kWingFunction:
            return KXSenderHandler::getWingAdvanceData();
        case kAchievementFunction:
            return KXSenderHandler::reqAchievementInfo();
        case kStallFunction:
            return KXSenderHandler::reqShowSkillUI();
        default:
            return openFunctionPanel(id, /*closeCurrent=*/false);
    }
}

bool mayOpenStall() {
    // Searching and having been matched are separate flags, and either one blocks the stall.
    const bool inMatch = store().wizardMatching || store().wizardMatched;
    if (inMatch) warn(kNoStallDuringMatch);
    return !inMatch;
}

void GameWorld::openFunc(int funcId) {
    // The special codes must be caught before the division below: 310314 would otherwise be taken
    // as function 31 with place 314.
    switch (funcId) {
        case kGoToTower:
            return goToTower("KXLingLongTower");
        case kGoToMatches:
            return goToTower("KXWizardUI");
        case kGoToCode:
            return openUnlessOpen("KXTwoDCode", {}, /*closeCurrent=*/true);
        case kGoToStrength:
            if (!isPanelOpen("KXGoStrength")) KXSenderHandler::reqGoStrength();
            return;
        default:
            // A code is the function times 10000 plus a place: 130132 gives function 13 and place
            // 132, which is the second equipment tab. A plain id such as 13 is kept whole, and its
            // remainder, also 13, matches no tab.
            return goToFunction(funcId > kPlacesInFunction ? funcId / kPlacesInFunction : funcId,
                                funcId % kPlacesInFunction);
    }
}

void GameWorld::openUnlockWeapon() { openPanel("WeaponUnLockUI"); }

void GameWorld::autoRunMission() {
    // Runs only when no event is flagged, outside towers, and while the hero has nothing else to
    // do, so it can't interrupt him.
    if (getEventFlag() <= 0 && store().mapSubKind != map_sub_kind::kTower && store().heroBusyState() == kHeroIsFree)
        hudTracker::runFirstMisstion();
}

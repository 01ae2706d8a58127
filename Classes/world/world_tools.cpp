/*
 * Answers small questions about the map and leads the hero across it for the rest of the world
 * layer. The questions read the store, while the jump, the drop and the walk act on the hero they
 * are given. Script control and the automatic fight both depend on the world's event flag: 0 means
 * that no event holds them. Only the tuning file is kept here between calls.
 */
#include "Classes/world/world_tools.h"

#include "Classes/app/main_controller.h"
#include "Classes/map/map_marks.h"
#include "Classes/net/records/login_codes.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/login_data.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/kit/requests.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_texts.h"
#include "kxtek/files/ini.h"
#include "kxtek/graphics/util_tool.h"

namespace worldTools {

bool isDungeonMap() { return store().mapKind == map_kind::kDungeon; }

bool isInSecretRealm() { return map_instance::isSecretRealm(store().mapInstance); }

float degreeTowards(const KXPoint& from, const KXPoint& to) {
    // The difference in y is turned round, so a target with the smaller y counts as higher up.
    return UtilTool::radian2Degree(UtilTool::caculateDegree(to.x - from.x, from.y - to.y));
}

void takeFromScript(GameWorld& world) {
    if (world.getEventFlag() == 0) world.getUser()->release(User::kScript);
}

void resumeHuntUnlessEventRuns() {
    const GameWorld* const world = running::world();
    // Without a world there is no event either, so the hunt goes on.
    if (!world || world->getEventFlag() == 0) store().resumeHook();
}

void letHeroJump(User& hero, const KXPoint& target) {
    // Without a fly point there is nothing to arm; with one, the mark stays as it was.
    if (hero.flyPointId == 0) hero.flyPointArmed = false;
    hero.getRoleShow()->toWait();
    hero.setAutoRun(nullptr, /*show=*/true);
    hero.showShadow(false);
    hero.playerFlyAction(hero.getPosition(), target);
    hudWheel::stopTouchWheelControl(/*cancelAutoRun=*/false);
}

void dropHero(User& hero, const KXPoint& target) {
    hero.stopUserAction();
    hero.showShadow(false);
    hero.playerDropAction(hero.getPosition(), target);
}

void walkHeroTo(GameWorld& world, const KXPoint& target) {
    User& hero = *world.getUser();
    // Without a route, an earlier run stays as it is.
    if (auto route = world.caculateAutoRun(hero.getPosition(), target))
        hero.setAutoRun(std::move(route), /*show=*/false);
}

void waitForWay(const std::function<void()>& send) {
    // Ends the older wait before the new one starts, so only one is pending.
    wayAnswered();
    sendAndWait(KXDATA_RP_ENTERMAP, send);
}

void wayAnswered() { stopAwaiting(KXDATA_RP_ENTERMAP); }

FrameEffectNode* uiEffect(const std::string& name) { return loopingEffect(uiEffectFile(name), name); }

float tuning(const char* section, const char* key) {
    static IniSimpleToolA file;
    static bool loaded = false;
    // Only a successful load is remembered; after a failed one the next call tries again.
    if (!loaded) loaded = file.LoadFile("res://myset.ini") == 0;
    return static_cast<float>(file.GetDoubleValue(section, key));
}

}  // namespace worldTools

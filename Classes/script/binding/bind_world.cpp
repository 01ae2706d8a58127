// GameWorld as scripts know it: the world itself, and all that plots and guides do in it.
#include "Classes/items/detail/detail_hooks.h"
#include "Classes/script/binding/kx_lua_module.h"
#include "Classes/script/binding/of_world.h"
#include "Classes/script/function_targets.h"
#include "Classes/script/guide/guide_decor.h"
#include "Classes/script/guide/guide_masks.h"
#include "Classes/script/guide/guide_queries.h"
#include "Classes/script/plot/plot.h"
#include "Classes/script/plot/plot_robots.h"
#include "Classes/script/plot/plot_units.h"
#include "Classes/script/prologue/prologue_services.h"
#include "Classes/script/prologue/single_interact_metiral.h"
#include "Classes/script/prologue/single_monster.h"
#include "Classes/script/script_hooks.h"
#include "Classes/script/script_services.h"
#include "Classes/store/tracker_state.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/win_open.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/things/map_unit.h"
#include "Classes/world/camera_focus_data.h"
#include "Classes/world/named_animations.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/sprite.h"

namespace {

using WorldClass = engine::LuaClass<GameWorld>;

// ---- Operations whose form for scripts differs from their own ----

void setMapHandler(GameWorld* world, engine::LuaFunction handler) { world->setHandle(handler.handle); }
// The id arrives in its script wrapper, and only the bare value goes on to the world.
Unit* unitOfId(GameWorld* world, LuaUnitId id) { return world->getSpFromId(id.value); }
// The cast narrows the world's current target to the class scripts expect. A target of another
// kind becomes null, so a script has to be ready for no target even while the world has one.
SingleMonster* offlineTarget(GameWorld* world) { return dynamic_cast<SingleMonster*>(world->lua_getTarget()); }

// Scripts hand over both unit ids as LuaUnitId, while the world wants bare numbers. The eighth and
// ninth script arguments have no name here because they are accepted and then dropped, so their
// values change nothing.
void queueAttack(GameWorld* world, s8 kind, const KXPoint& tile, s16 direction, LuaUnitId unit, u32 skill,
                 const SkillDisplay& display, LuaUnitId aim, u8, u8) {
    world->spActAddAttack(kind, tile, direction, unit.value, skill, display, aim.value);
}

// The first id is ignored: the hit is shown on the target alone. Note the order for scripts, sound
// before effect, which is the reverse of the order used below.
void showSkillHit(GameWorld* world, LuaUnitId, LuaUnitId target, u32 skill, u16 sound, u16 effect, u32 facing) {
    // The fields are named because sound and effect have the same type and a mix-up would still
    // compile. Designated initializers must also follow the order in which the struct declares its
    // members, so these cannot be sorted to match the parameters. The cast is needed since braces
    // refuse a narrowing conversion from u32 to int; a facing of 4294967295 arrives as -1.
    world->spSkilledAnimi(target.value, skill, {.effect = effect, .sound = sound, .facing = static_cast<int>(facing)});
}

// Hands the figure to scripts as a Sprite, so that they can use that class's own functions on it.
// The result is null when the world gives back no node or one that isn't a sprite.
engine::Sprite* showFigure(GameWorld* world, u8 gender, u32 weapon, int weaponType, u32 clothes, float x, float y) {
    return dynamic_cast<engine::Sprite*>(world->addGuidePlayerShowSprite(gender, weapon, weaponType, clothes, x, y));
}

// Turns a text id into the text before the model is added. It is bound under the same script name
// as the operation it wraps, so a script may pass the name itself or its id: with nameId 12, the
// model gets what getPlotStr(12) returns. The operation is a template argument, which leaves an
// ordinary function for each of the two models and lets one body serve both.
template <auto AddModel>
void addModelByTextId(GameWorld* world, int id, int nameId, int kind, int picture, int scale) {
    (world->part<PlotUnits>().*AddModel)(id, GuideDecor::getPlotStr(nameId), kind, picture, scale);
}

// ---- What is simply read ----

template <auto Member>
auto ofHero(GameWorld* world) {
    // std::invoke takes a member function as well as a data member, so a row can name either. The
    // plain auto return gives scripts a copy, never a reference into the hero. The world must
    // already have its hero when a script asks.
    return std::invoke(Member, *world->getUser());
}
// Arguments cannot be deduced when a row merely names this function, so an operation that takes
// any must have their types spelled out, as in `ofStore<&UserData::isPlotPlayed, int>`. Without
// them the pack is empty, which suits plain fields.
template <auto Member, class... Arguments>
auto ofStore(GameWorld*, Arguments... arguments) {
    // The world plays no part in the answer: it is there because methods of GameWorld receive it
    // first. A field such as the name is returned by value, so a script keeps what it read even if
    // the store changes later.
    return std::invoke(Member, store(), arguments...);
}
// The variable is bound by reference and read anew at each call. Taking it by value would not
// work, since its value isn't known when the template is compiled.
template <auto& Variable>
bool ofTracker(GameWorld*) {
    return Variable;
}

// User isn't among the bound types, so the hero is given out as its base class Unit, which scripts
// do know.
Unit* heroAsUnit(GameWorld* world) { return world->getUser(); }
// A copy: it doesn't follow the hero, and a script that waits for a move to end must ask again.
KXPoint placeOfHero(GameWorld* world) { return world->getUser()->getPosition(); }
// Wrapped so that a script can keep the id and pass it back to getSpFromId or spActAddAttack
// unchanged. As a double, 9007199254740993 would come back as 9007199254740992 and name another
// unit.
LuaUnitId idOfHero(GameWorld* world) { return {world->getUser()->getUnitId()}; }
// Reads the same field as getUserLev, but gives digits as text: level 45 becomes "45".
std::string levelAsText(GameWorld*) { return std::to_string(store().level); }
// Serves two script names, isInUndercity and CheckIsInUnderCity, so both give the same answer.
bool isInDungeonMap(GameWorld*) { return worldTools::isDungeonMap(); }
bool isTrainingUnlocked(GameWorld*) { return isTrainTabUnlocked(); }
bool isStrengthenOpen(GameWorld*) { return detailHooks::isStrengthening(); }
// A fresh default value for a script to start from; spActAddAttack takes this type as its display
// argument. Each call returns a separate one, so changes to it aren't shared.
SkillDisplay emptySkillDisplay(GameWorld*) { return {}; }

// Kept for old scripts: the function panel has neither an unlock animation nor buttons to hide.
bool hasUnlockEnded(GameWorld*) { return true; }
// The flag is accepted and has no effect, so a script that passes it runs on undisturbed.
void showHeadFunc(GameWorld*, bool) {}
// Scripts receive nil here and must test for it before they call anything on the result.
engine::Node* noSkipPopUp(GameWorld*) { return nullptr; }

// Rows come in three forms. A function of this file takes the GameWorld pointer first, a member of
// GameWorld is named directly, and anything else goes through ofWorld, which picks its way of
// calling from the type of the operation at compile time. The quoted name is what scripts call, so
// changing it breaks them even though the C++ still compiles.
void bindWorldItself(WorldClass& world) {
    // These first six rows bind the wrappers above under the names of the world's own operations.
    // Naming the GameWorld member here instead would change the arguments or the result that
    // scripts see.
    world.method<setMapHandler>("setHandle")
        .method<unitOfId>("getSpFromId")
        .method<offlineTarget>("lua_getTarget")
        .method<queueAttack>("spActAddAttack")
        .method<showSkillHit>("spSkilledAnimi")
        .method<showFigure>("addGuidePlayerShowSprite")
        .method<&GameWorld::PlaySceneEffect>("PlaySceneEffect")
        .method<&GameWorld::PlaySoundUIEffect>("PlaySoundUIEffect")
        .method<&GameWorld::playBGMusic>("playBGMusic")
        .method<&GameWorld::playSkillEffect>("playSkillEffect")
        .method<&GameWorld::getEquipLockState>("getEquipLockState")
        .method<&GameWorld::setShowTxt>("setShowTxt")
        .method<&GameWorld::setStep>("setStep")
        .method<&GameWorld::getDragActionBegin>("getDragActionBegin")
        .method<&GameWorld::getDragActionCompleted>("getDragActionCompleted")
        .method<&GameWorld::setMainFuncBtnTouchState>("setMainFuncBtnTouchState")
        .method<&GameWorld::setMainFuncPanelLongTouch>("setMainFuncPanelLongTouch")
        .method<&GameWorld::stopSingleEvent>("stopSingleEvent")
        .method<&GameWorld::setWaitTouch>("setWaitTouch")
        .method<&GameWorld::getEventFlag>("getEventFlag")
        .method<&GameWorld::autoRunMission>("autoRunMission")
        .method<&GameWorld::freeAllTouch>("freeAllTouch")
        .method<&GameWorld::clearTouchEvent>("clearTouchEvent")
        .method<&GameWorld::getCurrnetMaskType>("getCurrnetMaskType")
        .method<&GameWorld::playCG>("playCG")
        .method<&GameWorld::lua_isBattle>("lua_isBattle")
        .method<&GameWorld::runSkillPanelAction>("runSkillPanelAction")
        .method<&GameWorld::setNextPoint>("setNextPoint")
        .method<&GameWorld::showPlayerBackMask>("showPlayerBackMask")
        .method<&GameWorld::CloseToolBarForLua>("CloseToolBarForLua")
        .method<&GameWorld::closeAllMenuForLua>("closeAllMenuForLua")
        .method<&GameWorld::forceOpenSmallMapForLua>("forceOpenSmallMapForLua")
        .method<ofWorld<&WinOpen::setWinOpen>>("setWinOpen")
        .method<ofWorld<&WinOpen::getWinOpen>>("getWinOpen")
        .method<ofWorld<&GameWorld::isTaskFinish>>("isTaskFinish")
        .method<ofWorld<&GameWorld::getDirToAim>>("getDirToAim")
        .method<ofWorld<&GameWorld::openUnlockWeapon>>("openUnlockWeapon")
        .method<ofWorld<&GameWorld::setMaskColor>>("setMaskColor")
        .method<ofWorld<&FunctionTargets::single_getFunctionTarget>>("single_getFunctionTarget")
        .method<ofWorld<&FunctionTargets::single_getFunctionTarget1>>("single_getFunctionTarget1")
        .method<ofWorld<&FunctionTargets::single_getFunctionTarget2>>("single_getFunctionTarget2");
}

// Plot and PlotUnits are parts of the world, and ofWorld fetches the right one at each call, so no
// row holds a pointer to it. The two model operations appear twice under one name: first in their
// own form, then in the form that takes a text id. Both rows are needed for scripts to use either.
void bindPlots(WorldClass& world) {
    world.method<ofWorld<&Plot::setEventFlag>>("setEventFlag")
        .method<ofWorld<&Plot::notifyPlotFinish>>("notifyPlotFinish")
        .method<ofWorld<&Plot::showSkipBtn>, 1>("showSkipBtn")
        .method<ofWorld<&Plot::clearPlot>>("clearPlot")
        .method<ofWorld<&Plot::setMapScale>>("setMapScale")
        .method<ofWorld<&Plot::setMapMove>>("setMapMove")
        .method<ofWorld<&Plot::setPauseTime>>("setPauseTime")
        .method<ofWorld<&Plot::setEarthQuick>, 0>("setEarthQuick")
        .method<ofWorld<&Plot::setFocusBack>>("setFocusBack")
        .method<ofWorld<&Plot::setCameraBackSpeed>>("setCameraBackSpeed")
        .method<ofWorld<&Plot::setSlowPauseTime>>("setSlowPauseTime")
        .method<ofWorld<&Plot::getMapScaleforlua>>("getMapScaleforlua")
        .method<ofWorld<&PlotUnits::addPlotMonsterModel>>("addPlotMonsterModel")
        .method<ofWorld<&PlotUnits::addPlotNpcModel>>("addPlotNpcModel")
        .method<addModelByTextId<&PlotUnits::addPlotMonsterModel>>("addPlotMonsterModel")
        .method<addModelByTextId<&PlotUnits::addPlotNpcModel>>("addPlotNpcModel")
        .method<ofWorld<&PlotUnits::addPlotNpc>>("addPlotNpc")
        .method<ofWorld<&PlotUnits::addPlotMonster>>("addPlotMonster")
        .method<ofWorld<&PlotUnits::removePlotUnit>>("removePlotUnit")
        .method<ofWorld<&PlotUnits::getSpFromPlotId>>("getSpFromPlotId")
        .method<ofWorld<&PlotUnits::plotUnitMove>>("plotUnitMove")
        .method<ofWorld<&PlotUnits::showUnit>>("showUnit")
        .method<ofWorld<&PlotUnits::roleDoAction>>("roleDoAction")
        .method<ofWorld<&PlotUnits::blackMask>>("blackMask")
        .method<ofWorld<&PlotUnits::removeBlackMask>>("removeBlackMask")
        .method<ofWorld<&plotRobots::addPlotRobotModel>>("addPlotRobotModel")
        .method<ofWorld<&plotRobots::addPlotRobot>>("addPlotRobot")
        .method<ofWorld<&plotRobots::changeRobotEquip>>("changeRobotEquip")
        .method<ofWorld<&NamedAnimations::addYQAnimation>, 3>("addYQAnimation")
        .method<ofWorld<&NamedAnimations::getYQAnimation>>("getYQAnimation")
        .method<ofWorld<&NamedAnimations::removeYQAnimation>>("removeYQAnimation");
}

// ofWorld passes the world to a function only if its first parameter is a GameWorld reference, and
// otherwise leaves it out. A service can therefore gain or lose that parameter without any change
// to its row or to the scripts.
void bindPrologue(WorldClass& world) {
    world.method<ofWorld<&prologueServices::single_damagedShowDirect>>("single_damagedShowDirect")
        .method<ofWorld<&prologueServices::single_calculateArea>>("single_calculateArea")
        .method<ofWorld<&prologueServices::single_getAreaMonster>>("single_getAreaMonster")
        .method<ofWorld<&prologueServices::single_moveDirect>>("single_moveDirect")
        .method<ofWorld<&prologueServices::single_changeWeapon>>("single_changeWeapon")
        .method<ofWorld<&prologueServices::single_changeFast>>("single_changeFast")
        .method<ofWorld<&prologueServices::single_addMonster>>("single_addMonster")
        .method<ofWorld<&prologueServices::single_isMonsterEmpty>>("single_isMonsterEmpty")
        .method<ofWorld<&prologueServices::single_leaveMap>>("single_leaveMap")
        .method<ofWorld<&prologueServices::single_createMetiral>>("single_createMetiral")
        .method<ofWorld<&prologueServices::single_setPosition>>("single_setPosition")
        .method<ofWorld<&prologueServices::single_addState>>("single_addState")
        .method<ofWorld<&prologueServices::lua_monsterChangeSpeed>>("lua_monsterChangeSpeed")
        .method<ofWorld<&prologueServices::lua_userChangeSpeed>>("lua_userChangeSpeed");
}

// The script name usually repeats the C++ one, but setAutoFight is known to scripts as setOnHook.
// Search for the quoted name when tracing a call from a script.
void bindServices(WorldClass& world) {
    world.method<ofWorld<&scriptServices::flyTo>>("flyTo")
        .method<ofWorld<&scriptServices::lua_playerFlyTo>>("lua_playerFlyTo")
        .method<ofWorld<&scriptServices::lua_setUnControl>>("lua_setUnControl")
        .method<ofWorld<&scriptServices::userUnitMove>>("userUnitMove")
        .method<ofWorld<&scriptServices::userMoveTo>>("userMoveTo")
        .method<ofWorld<&scriptServices::setUserPos>>("setUserPos")
        .method<ofWorld<&scriptServices::removeUserAim>>("removeUserAim")
        .method<ofWorld<&scriptServices::cancelAutoRun>>("cancelAutoRun")
        .method<ofWorld<&scriptServices::setAutoFight>>("setOnHook")
        .method<ofWorld<&scriptServices::single_changeEquip>>("single_changeEquip")
        .method<ofWorld<&scriptServices::showAllUnit>>("showAllUnit")
        .method<ofWorld<&scriptServices::lua_setShowMode>>("lua_setShowMode")
        .method<ofWorld<&scriptServices::changeBlock>>("changeBlock")
        .method<ofWorld<&scriptServices::getMapNodeByName>>("getMapNodeByName")
        .method<ofWorld<&scriptServices::lua_playBgMusic>>("lua_playBgMusic")
        .method<ofWorld<&scriptServices::lua_stopBgMusic>>("lua_stopBgMusic")
        .method<ofWorld<&scriptServices::lua_playEffect>, false>("lua_playEffect")
        .method<ofWorld<&scriptServices::lua_stopEffect>>("lua_stopEffect")
        .method<ofWorld<&scriptServices::showUI>>("showUI")
        .method<ofWorld<&scriptServices::closeNetWaitingForLua>>("closeNetWaitingForLua")
        .method<ofWorld<&scriptServices::createSceneForLua>>("createSceneForLua")
        .method<ofWorld<&scriptServices::excuteFile>>("excuteFile");
}

// getPlotStr is the lookup that addModelByTextId uses too, so a script that fetches a text here
// and passes it on gets the same model name as one that passes the id.
void bindGuides(WorldClass& world) {
    world.method<ofWorld<&guideMasks::createColorMask>>("createColorMask")
        .method<ofWorld<&guideMasks::showColorMask>, 0>("showColorMask")
        .method<ofWorld<&guideMasks::addColorMaskRect>>("addColorMaskRect")
        .method<ofWorld<&guideMasks::removeColorMaskRect>>("removeColorMaskRect")
        .method<ofWorld<&guideMasks::getColorMaskNode>>("getColorMaskNode")
        .method<ofWorld<&guideMasks::setFingerPos>>("setFingerPos")
        .method<ofWorld<&GuideDecor::addGuidePic>>("addGuidePic")
        .method<ofWorld<&GuideDecor::addGuidePic2>>("addGuidePic2")
        .method<ofWorld<&GuideDecor::addGuideLable>>("addGuideLable")
        .method<ofWorld<&GuideDecor::addGuideLable2>>("addGuideLable2")
        .method<ofWorld<&GuideDecor::addGuideTalk>>("addGuideTalk")
        .method<ofWorld<&GuideDecor::addGuideTalk2>>("addGuideTalk2")
        .method<ofWorld<&GuideDecor::removeGuideTalk2>>("removeGuideTalk2")
        .method<ofWorld<&GuideDecor::getGuideStr>>("getGuideStr")
        .method<ofWorld<&GuideDecor::getPlotStr>>("getPlotStr")
        .method<ofWorld<&GuideDecor::addUIAnimation>>("addUIAnimation")
        .method<ofWorld<&GuideDecor::clearUIAnimation>>("clearUIAnimation")
        .method<ofWorld<&GuideDecor::clearGuide>>("clearGuide");
}

// Several script names differ from what they read: getWinSize and getZeroPoint come from
// KXUIEditDecode, isShowTeam and isTaskOldPos from tracker variables. The last three rows answer
// with fixed results, so a script that waits for isFuncUnLockEnd goes on at its first check.
void bindScreenQueries(WorldClass& world) {
    world.method<ofWorld<&guideQueries::hasSurface>>("hasSurface")
        .method<ofWorld<&guideQueries::isSurfaceVisible>>("isSurfaceVisible")
        .method<ofWorld<&guideQueries::getCurrentSurface>>("getCurrentSurface")
        .method<ofWorld<&guideQueries::getComp>>("getComp")
        .method<ofWorld<&guideQueries::findChildComp>>("findChildComp")
        .method<ofWorld<&guideQueries::isCompVisible>>("isCompVisible")
        .method<ofWorld<&guideQueries::isCompEnable>>("isCompEnable")
        .method<ofWorld<&guideQueries::isCompSelected>>("isCompSelected")
        .method<ofWorld<&guideQueries::getCompSize>>("getCompSize")
        .method<ofWorld<&guideQueries::getCompPosition>>("getCompPosition")
        .method<ofWorld<&guideQueries::getCompPosition2>>("getCompPosition2")
        .method<ofWorld<&guideQueries::getCompPosition3>>("getCompPosition3")
        .method<ofWorld<&guideQueries::getBagItemComp>>("getBagItemComp")
        .method<ofWorld<&guideQueries::closeCurrentSurface>>("closeCurrentSurface")
        .method<ofWorld<&guideQueries::isShowFunc>>("isShowFunc")
        .method<ofWorld<&guideQueries::checkFuncIsPlayFlyAction>>("checkFuncIsPlayFlyAction")
        .method<ofWorld<&guideQueries::lookAtTask>>("lookAtTask")
        .method<ofWorld<&KXUIEditDecode::getRealUsedScreenSize>>("getWinSize")
        .method<ofWorld<&KXUIEditDecode::getRealZeroPositon>>("getZeroPoint")
        .method<ofTracker<g_bShowTeam>>("isShowTeam")
        .method<ofTracker<g_bPosTag>>("isTaskOldPos")
        .method<isTrainingUnlocked>("checkPyIsUnLock")
        .method<hasUnlockEnded>("isFuncUnLockEnd")
        .method<showHeadFunc>("showHeadFunc")
        .method<noSkipPopUp>("getSkipPopUpUI");
}

// Answers come from two places, the hero in the world and the store. The level is offered from
// both: getPlayerLevel asks the hero, while getUserLev and getUserLevName read the store. Rows
// built on the hero need one to exist; rows built on the store don't.
void bindPlayerQueries(WorldClass& world) {
    world.method<ofWorld<&guideQueries::hasItem>>("hasItem")
        .method<ofWorld<&guideQueries::hasItemNum>>("hasItemNum")
        .method<ofWorld<&guideQueries::hasItemNum2>>("hasItemNum2")
        .method<ofWorld<&guideQueries::hasEquip>>("hasEquip")
        .method<ofWorld<&guideQueries::hasTask>>("hasTask")
        .method<ofWorld<&guideQueries::isOpenWeapon>>("isOpenWeapon")
        .method<ofWorld<&guideQueries::notifyGuideFinish>>("notifyGuideFinish")
        .method<ofHero<&User::getGender>>("getUserGender")
        .method<ofHero<&User::getDead>>("getUserDead")
        .method<ofHero<&User::getAim>>("getUserAim")
        .method<ofHero<&User::getLevel>>("getPlayerLevel")
        .method<ofStore<&UserData::name>>("getUserName")
        .method<ofStore<&UserData::level>>("getUserLev")
        .method<ofStore<&UserData::mapId>>("getMapID")
        .method<ofStore<&UserData::money>>("getMoney")
        .method<ofStore<&UserData::diamond>>("getDiamond")
        .method<ofStore<&UserData::weaponType>>("getUserWeaponType")
        .method<isStrengthenOpen>("CheckStrengOpen")
        .method<ofStore<&UserData::haveItemForLua>>("isHaveItemforlua")
        .method<ofStore<&UserData::isPlotPlayed, int>>("isPlotPlayed")
        .method<ofStore<&UserData::isGuidePlayed, int>>("isGuidePlayed")
        .method<heroAsUnit>("getUser")
        .method<placeOfHero>("getUserPos")
        .method<idOfHero>("getUserUnitId")
        .method<levelAsText>("getUserLevName")
        .method<isInDungeonMap>("isInUndercity")
        .method<isInDungeonMap>("CheckIsInUnderCity")
        .method<emptySkillDisplay>("getSkillDisplay");
}

}  // namespace

// Runs while the module is being opened, after the names of all bound types have been declared, so
// rows here may mention classes whose own functions are bound later.
void bindWorld(lua_State* L) {
    engine::LuaClass<CameraFocusData>(L)
        .method<&CameraFocusData::setMapScalePoint>("setMapScalePoint")
        .method<&CameraFocusData::setEarthQuick, 0>("setEarthQuick")
        .method<&CameraFocusData::setAutoCamera>("setAutoCamera")
        .method<&CameraFocusData::setAutoScale>("setAutoScale")
        .method<&CameraFocusData::setCameraBackSpeed>("setCameraBackSpeed");

    // One binder object is shared by all the groups below, which receive it by reference and add
    // their rows to the same class.
    WorldClass world(L);
    // The groups must share one signature, or the type of this list can't be deduced. A new group
    // has to be added here as well, since nothing else calls them.
    for (const auto bind :
         {bindWorldItself, bindPlots, bindPrologue, bindServices, bindGuides, bindScreenQueries, bindPlayerQueries})
        bind(world);
}

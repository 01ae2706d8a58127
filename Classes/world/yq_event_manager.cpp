/*
 * Stands between the server, the Lua script of a map and the world. Event ids from packages wait
 * in a queue; when none runs, doLogic starts the next one, and it tells the script's handler of
 * the running one each frame. The script acts on camera, scenery, units and HUD through the
 * methods here, and the queue moves on once eventFinish has ended the event. enterWorld or
 * initScene has to come first, and both drop the state of the former map.
 */
#include "Classes/world/yq_event_manager.h"

#include <algorithm>

#include "Classes/hud/main_ui.h"
#include "Classes/map/game_map.h"
#include "Classes/map/kx_map_world.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/actors/monster.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/units/things/map_unit.h"
#include "Classes/world/camera_focus_data.h"
#include "Classes/world/camera_glide.h"
#include "Classes/world/dungeon_exit.h"
#include "Classes/world/game_world.h"
#include "Classes/world/named_animations.h"
#include "Classes/world/world_tools.h"
#include "Classes/world/yq_easy_particl_system.h"
#include "engine/base/log.h"
#include "engine/lua/lua_engine.h"
#include "engine/lua/lua_types.h"
#include "kxtek/base/string_format.h"
#include "kxtek/net/net_data_package.h"

namespace {

// A code has to be both in the constructor's subscription and in the switch of onReceived to have
// an effect.
enum DungeonEventCode : u16 {
    kDiedInDungeon = 0x3707,
    kNextDungeonEvent = 0x4391,
    kBossComes = 0x439A,
    kDungeonExitOpens = 0x9019,
    kDungeonAnimation = 0x901A,
};

constexpr u32 kSubKindsWithOwnDeathPanel[] = {map_sub_kind::kTower, map_sub_kind::kWarGodTower};

bool showsDeathPanel() { return std::ranges::count(kSubKindsWithOwnDeathPanel, store().mapSubKind) == 0; }

}  // namespace

/// What the scripts of one map play with.
struct YQEventManager::Stage {
    // Members are made in the order of their declaration, so the camera has to stay before the
    // glide that is built from it. It belongs to the world, which the stage mustn't outlive.
    Stage(GameWorld& world, YQEventManager& events)
        : camera(*world.getCameraFocus()),
          glide(camera, [&events](const char* event) { events.excuteFunction(event, -1); }),
          scriptNodes(world) {}

    CameraFocusData& camera;
    CameraGlide glide;
    NamedAnimations scriptNodes;
};

// ---- Life ----

YQEventManager* YQEventManager::getEventManager() {
    static auto* const manager = new YQEventManager;
    return manager;
}

YQEventManager::YQEventManager()
    : messages_(this, {kNextDungeonEvent, kDungeonExitOpens, kDungeonAnimation, kBossComes, kDiedInDungeon}) {}

// Defined here because stage_ can only be destroyed where Stage is a complete type.
YQEventManager::~YQEventManager() = default;

void YQEventManager::enterWorld(GameWorld* world) {
    reset();
    world_ = world;
}

void YQEventManager::leaveWorld(const GameWorld* world) {
    if (world == world_) enterWorld(nullptr);
}

/// The scripts' handler stays: only another dungeon has one of its own.
void YQEventManager::reset() {
    clearEvents();
    // Goes while world_ still points to the old world: enterWorld changes it only after the reset.
    stage_.reset();
    inDungeon_ = false;
    lastFinishedEventId_ = 0;
    afterInitPending_ = false;
    nextPoint_ = {};
    eventMonsters_.clear();
    newMonster_ = nullptr;
    material_ = nullptr;
    bossUnitId = 0;
    heroLanded = true;
}

// The flags are set after enterWorld, which clears them, and before the scripts run, which may
// already ask for the hero. The common script comes first, then the dungeon's own: a mapInstance
// of 1203 loads lua/dungeon/1203.lua.
void YQEventManager::initScene(GameWorld* world) {
    enterWorld(world);
    setHandle(0);
    inDungeon_ = afterInitPending_ = true;
    KXUtilExt::getInstance()->excuteLuaFile("lua/dungeon/init.lua");
    KXUtilExt::getInstance()->excuteLuaFile(kxStringFormat("lua/dungeon/{0%d}.lua", store().mapInstance));
}

// Methods that go through here may make the stage; those that read stage_ directly never do and
// must expect null.
YQEventManager::Stage* YQEventManager::stage() {
    if (!stage_ && world_ && world_->getCameraFocus()) stage_ = std::make_unique<Stage>(*world_, *this);
    return stage_.get();
}

void YQEventManager::doLogic(float dt) {
    if (afterInitPending_ && store().eventReady1 && store().eventReady2) {
        // Cleared before the call, so afterInit is told once for each initScene, in the first
        // frame that finds both store flags set.
        afterInitPending_ = false;
        excuteFunction("afterInit", -1);
    }
    // Comes before the test below, so an event that waited gets its first doLogic in the same
    // frame. Without a running event the glide stands still too.
    eventStore();
    if (m_handle == 0 || currentEventId_ == 0) return;
    if (stage_) stage_->glide.advance(dt);
    excuteFunction("doLogic", dt);
}

// The new handler is stored before the old one is released, so m_handle doesn't name a released
// function meanwhile.
void YQEventManager::setHandle(int handler) { engine::releaseLuaFunction(std::exchange(m_handle, handler)); }

// One handler hears everything: the name is its first argument and not a function that is looked
// up here.
void YQEventManager::excuteFunction(const std::string& name, float value) { tellHandler({name, value}); }

/// A scene that breaks off doesn't give back what it has taken: the way out of the dungeon is on the HUD.
void YQEventManager::tellHandler(std::initializer_list<engine::LuaArgument> event) {
    if (engine::LuaEngine::tell(m_handle, event) || !inDungeon_) return;
    showUI(true);
    setFocusBack(true);
}

// ---- Messages ----

void YQEventManager::onReceived(NetDataPackage* package) {
    if (!world_) return;
    switch (package->getType()) {
        case kNextDungeonEvent: {
            const int id = static_cast<int>(package->popU32());
            engine::logInfo("YQEventManager::onReceived %d", id);
            return addEvent(id);
        }
        case kDungeonExitOpens:
            return onGate(*package);
        case kDungeonAnimation:
            return onAnimation(*package);
        case kBossComes:
            return showBossComeUI();
        case kDiedInDungeon:
            if (showsDeathPanel()) showDeathUI(package);
    }
}

void YQEventManager::onGate(NetDataPackage& package) {
    package.popU16();
    package.popAnByte();
    // The fields have to be popped in this order, the unused ones too, since each pop moves on to
    // the next. Failure is asked for once, after the last.
    const ServerText name = package.popString();
    const u16 x = package.popU16();
    const u16 y = package.popU16();
    if (!package.failed()) addTelePot(world_->getGameMap(), name, x, y);
}

void YQEventManager::onAnimation(NetDataPackage& package) {
    const double a = package.popAnByte();
    // Read as signed: 0xFFF6 comes as 65526 and goes to the script as -10. A double holds such
    // values exactly.
    const double b = static_cast<s16>(package.popU16());
    const double c = static_cast<s16>(package.popU16());
    const double d = package.popU32();
    if (!package.failed()) tellHandler({"handleAnimtion", a, b, c, d});
}

void YQEventManager::addTelePot(GameMap* map, const std::string& /*name*/, int tileX, int tileY) {
    if (world_ && map) addDungeonExit(*world_, *map, tileX, tileY);
}

// ---- Events ----

void YQEventManager::addEvent(int id) {
    // An id that runs or waits isn't taken again, but one that has finished may return. While 3
    // runs and 4 waits, another 4 is dropped and 5 goes behind it.
    if (id == currentEventId_ || std::ranges::count(eventQueue_, id)) return;
    eventQueue_.push_back(id);
    eventStore();
}

void YQEventManager::eventStore() {
    if (currentEventId_ != 0 || eventQueue_.empty()) return;
    currentEventId_ = eventQueue_.front();
    eventQueue_.pop_front();
}

// The next event starts with the following eventStore, from doLogic or addEvent, and not here. The
// finished id is kept for getNextPoint.
void YQEventManager::eventFinish() { lastFinishedEventId_ = std::exchange(currentEventId_, 0); }

void YQEventManager::noticeEventDone(int id) { KXSenderHandler::noticeEventDone(id); }

void YQEventManager::clearEvents() {
    currentEventId_ = 0;
    eventQueue_.clear();
}

// ---- Who takes part ----

void YQEventManager::addMonster(Monster* monster) {
    if (!monster || !monster->getParent()) return;
    newMonster_ = monster;
    // newMonster_ is set by now, so the script can fetch the monster with getNewMonster during
    // this call.
    excuteFunction("addMonster", -1);
    // Asked again because the script may have taken the monster off the map meanwhile; the list
    // would then keep a pointer that forgetUnit has already dealt with.
    if (monster->getParent()) eventMonsters_.push_back(monster);
}

void YQEventManager::removeMonster(Monster* monster) {
    const auto found = std::ranges::find(eventMonsters_, monster);
    if (found != eventMonsters_.end()) eventMonsters_.erase(found);
}

// The manager keeps plain pointers, so this has to come before the unit is freed. bossUnitId can
// stay, being an id.
void YQEventManager::forgetUnit(const Unit* unit) {
    std::erase(eventMonsters_, unit);
    if (newMonster_ == unit) newMonster_ = nullptr;
    if (material_ == unit) material_ = nullptr;
}

void YQEventManager::setBoss(Monster* monster) {
    if (monster) bossUnitId = monster->getUnitId();
}

// Without monsters the answer is a default point, not an error. At equal distances the monster
// that came first wins.
KXPoint YQEventManager::getNearestPoint() const {
    const auto nearest = std::ranges::min_element(eventMonsters_, {}, [from = getUserPos()](const Monster* monster) {
        return worldTools::distance(from, monster->getPosition());
    });
    return nearest == eventMonsters_.end() ? KXPoint{} : (*nearest)->getPosition();
}

void YQEventManager::setMetiral(InteractMetiral* material) {
    material_ = material && material->getParent() ? material : nullptr;
}

bool YQEventManager::isMetiralCanGet() const { return material_ && material_->canGet(); }

KXPoint YQEventManager::getMetiralPos() const { return material_ ? material_->getPosition() : KXPoint{}; }

// ---- The camera ----

void YQEventManager::setMapMove(const KXPoint& target, float time) {
    if (time == 0) return engine::logInfo("nil t -- YQEventManager::setMapMove");
    if (stage()) stage()->glide.setMapMove(target, time);
}

void YQEventManager::setMapScale(float scale, float time) {
    if (stage()) stage()->glide.setMapScale(scale, time);
}

void YQEventManager::setPauseTime(float time) {
    if (stage()) stage()->glide.setPauseTime(time);
}

// True while there is no stage, and none is made for the question.
bool YQEventManager::handleMapMove(float dt) { return !stage_ || stage_->glide.handleMapMove(dt); }

bool YQEventManager::handleMapScale(float dt) { return !stage_ || stage_->glide.handleMapScale(dt); }

void YQEventManager::setFocusBack(bool on) {
    if (stage()) stage()->glide.setFocusBack(on);
}

void YQEventManager::setEarthQuick(bool on, int amplitude) {
    if (stage()) stage()->camera.setEarthQuick(on, amplitude);
}

void YQEventManager::setCameraBackSpeed(float speed) {
    if (stage()) stage()->camera.setCameraBackSpeed(speed);
}

// ---- The scenery ----

MapUnit* YQEventManager::addYQAnimation(const std::string& name, const std::string& path, const std::string& animation,
                                        int layer) {
    return stage() ? stage()->scriptNodes.addYQAnimation(name, path, animation, layer) : nullptr;
}

MapUnit* YQEventManager::getYQAnimation(const std::string& name) const {
    return stage_ ? stage_->scriptNodes.getYQAnimation(name) : nullptr;
}

void YQEventManager::removeYQAnimation(const std::string& name) {
    if (stage()) stage()->scriptNodes.removeYQAnimation(name);
}

engine::Node* YQEventManager::getMapNodeByName(const std::string& name) const {
    return world_ ? world_->getGameMap()->getMap()->getNodeByName(name) : nullptr;
}

void YQEventManager::createStone(float x, float y, float scale) {
    if (world_) YQEasyParticlSystem::createStone(*world_, x, y, scale);
}

// ---- The hero and the others ----

User* YQEventManager::hero() const { return inDungeon_ ? world_->getUser() : nullptr; }

// The script has to call setNextPoint during this call; if it doesn't, the former point is
// returned again. After event 7 the handler gets the value 7.
KXPoint YQEventManager::getNextPoint() {
    excuteFunction("getNextPoint", static_cast<float>(lastFinishedEventId_));
    return nextPoint_;
}

void YQEventManager::setArrowDiff(float seconds) {
    if (hero()) hero()->guideInterval = seconds;
}

void YQEventManager::setFlyNotify(bool on) {
    if (hero()) hero()->setFlyNotify(on);
}

void YQEventManager::flyTo(const KXPoint& point) {
    if (!hero()) return;
    heroLanded = false;
    worldTools::dropHero(*hero(), point);
    hero()->cancelAutoRun();
}

// Outside dungeons hero() is null, which roleSetPos ignores.
void YQEventManager::setUserPos(const KXPoint& point) { roleSetPos(hero(), point); }

KXPoint YQEventManager::getUserPos() const { return hero() ? hero()->getPosition() : KXPoint{}; }

// Goes to the map directly, unlike GameWorld::setPosition: the point isn't cut to whole pixels
// here, and the camera isn't set along with the hero.
void YQEventManager::roleSetPos(KXNode* node, const KXPoint& point) {
    if (world_ && node) world_->getGameMap()->setSpiritPosition(node, point);
}

void YQEventManager::roleMoveTo(KXNode* node, const KXPoint& point, int type, int direction, int speed, int degree) {
    auto* const unit = dynamic_cast<Unit*>(node);
    if (!world_ || !unit) return;
    if (unit == hero()) return worldTools::walkHeroTo(*world_, point);
    const auto facing = static_cast<s16>(direction);
    // Units other than players get the degree that belongs to their direction, whatever was
    // passed.
    if (!dynamic_cast<Player*>(unit)) degree = GameWorld::dirctionToDegree(facing);
    // The casts narrow: a type has to lie within 0 to 255, as 256 would arrive as 0, and the other
    // numbers within -32768 to 32767.
    world_->addMove(unit, static_cast<u8>(type), point, facing, static_cast<s16>(speed), static_cast<s16>(degree));
}

void YQEventManager::roleDoAction(KXNode* node, s16 action) {
    if (const auto* const unit = dynamic_cast<UnitSprite*>(node)) unit->getRoleShow()->setAction(action);
}

void YQEventManager::showUI(bool show) {
    if (MainUI* const hud = MainUI::getInstance()) hud->setVisible(show);
}

void YQEventManager::closeAllMenu() {
    if (world_) world_->closeAllMenuForLua();
}

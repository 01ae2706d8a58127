/*
 * Lets journeys look at the shown map and act on it: they read its units, find where to touch
 * them, send the hero off and count what the client holds. Steps that need a map go through
 * shownWorld, which fails the journey with a clear text while there is none. Points on the map
 * pass through mapPointOnScreen, so a journey gets them as places that it can tap. The flag for
 * packets and the census need no map and also work between two of them.
 */
#include <stdexcept>

#include "Classes/map/game_map.h"
#include "Classes/map/touch_map_layer.h"
#include "Classes/net/listeners_by_code.h"
#include "Classes/net/socket_controller.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/actors/npc.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/world/game_world.h"
#include "Classes/world/yq_event_manager.h"
#include "engine/nodes/census.h"
#include "engine/run/director.h"
#include "engine/run/scheduler.h"
#include "kxtek/texture/texture_2d_manager.h"
#include "tests/journeys/program/step.h"

namespace {

// Returns a reference, so callers needn't check again. The exception reaches the journey as its
// failure text.
GameWorld& shownWorld() {
    if (!running::world()) throw std::runtime_error("no map is shown");
    return *running::world();
}

Json::Value mapPointOnScreen(const KXPoint& point) {
    // Called for its check alone: without a map this throws before the touch layer is used.
    shownWorld();
    return placeOnScreen(TouchMapLayer::getInstance()->convertToWorldSpace(point));
}

// The first fitting type wins, so the order matters for a unit that is more than one of them: a
// player gets its player name even if it also counts as a UnitSprite. A unit of none of these
// types has an empty name.
std::string nameOfUnit(const Unit& unit) {
    if (const auto* const player = dynamic_cast<const Player*>(&unit)) return player->getPlayerName();
    if (const auto* const sprite = dynamic_cast<const UnitSprite*>(&unit)) return sprite->getUnitName();
    if (const auto* const npc = dynamic_cast<const Npc*>(&unit)) return npc->getNpcName();
    const auto* const material = dynamic_cast<const InteractMetiral*>(&unit);
    return material ? material->getInteractName() : "";
}

// The keys are the same for every unit, so journeys needn't test for them. Units that aren't a
// UnitSprite report false for "moving" and "dead" and 0 for "hp", so 0 alone doesn't mean that
// something died.
Json::Value describeUnit(const Unit& unit) {
    const auto* const sprite = dynamic_cast<const UnitSprite*>(&unit);
    Json::Value facts;
    // Ids go out as unsigned 64-bit numbers, so they can be handed back to "unit_place", which
    // reads them as such.
    facts["id"] = Json::UInt64{unit.getUnitId()};
    facts["type"] = EntityId::getType(unit.getUnitId());
    facts["name"] = nameOfUnit(unit);
    facts["x"] = unit.getPositionX();
    facts["y"] = unit.getPositionY();
    facts["visible"] = unit.isVisible();
    // 0 stands for no aim.
    facts["aim"] = Json::UInt64{unit.getAim() ? unit.getAim()->getUnitId() : 0};
    facts["moving"] = sprite && (sprite->moveData.moving || sprite->inFlight);
    facts["dead"] = sprite && sprite->getDead();
    facts["hp"] = sprite ? sprite->getHP() : 0;
    return facts;
}

const JourneyStep kUnits{"units", [](const Json::Value&) {
                             Json::Value all(Json::arrayValue);
                             for (const auto& unit : shownWorld().getAllSprite()) all.append(describeUnit(*unit));
                             return all;
                         }};

const JourneyStep kMapPlace{"map_place", [](const Json::Value& args) {
                                return mapPointOnScreen({args["x"].asFloat(), args["y"].asFloat()});
                            }};

/// Where a finger means this unit and no other, from its chest outward; null when others stand before it.
const JourneyStep kUnitPlace{"unit_place", [](const Json::Value& args) {
                                 GameWorld& world = shownWorld();
                                 const Unit* const unit = world.getSpFromId(args["id"].asUInt64());
                                 // An unknown id gives null too, the same answer as for a unit
                                 // that is covered. A journey that has to tell them apart can look
                                 // for the id in "units" first.
                                 if (!unit) return Json::Value();
                                 // Tries up to twelve points, three at each height, and takes the
                                 // first that hits. Height is subtracted, as y grows downward
                                 // here: for a unit at (300, 200) the first points are (300, 160),
                                 // (280, 160) and (320, 160), then (300, 185).
                                 for (const float up : {40, 15, 70, 95})
                                     for (const float side : {0, -20, 20}) {
                                         const KXPoint point = unit->getPosition() + KXPoint{side, -up};
                                         // Asks the world's own touch test, so the answer agrees
                                         // with what it would pick for a finger. A hit on another
                                         // unit, or on none, moves on to the next point.
                                         if (world.checkTouchUnit(GameWorld::kFinger, point, {}, true) == unit)
                                             return mapPointOnScreen(point);
                                     }
                                 return Json::Value();
                             }};

const JourneyStep kWorld{"world", [](const Json::Value&) {
                             const GameWorld& world = shownWorld();
                             Json::Value facts;
                             facts["map"] = store().mapId;
                             facts["scale"] = world.getGameMap()->getMapScale();
                             // Running to a place and following a target are separate states. A
                             // journey that waits for the hero to stop needs both to be over.
                             facts["hero_runs"] = world.getUser()->isAutoRunning() || world.getUser()->isFollowTarget();
                             return facts;
                         }};

// Reads the flag at the time of the call, so a journey can ask repeatedly until it changes.
const JourneyStep kTakesPackets{"takes_packets",
                                [](const Json::Value&) { return Json::Value(SocketController::canGetPackege); }};

/// As a line of the task tracker does.
const JourneyStep kRunTo{
    "run_to", [](const Json::Value& args) {
        // The cast keeps the low 16 bits: 65537 would become 1 without an error. A missing key
        // gives 0.
        const auto number = [&args](const char* key) { return static_cast<u16>(args[key].asUInt()); };
        shownWorld().setAutoRun(number("map"), number("x"), number("y"), number("line"), args["name"].asString(), 0);
        return Json::Value();
    }};

/// As a dungeon's events do.
const JourneyStep kPutLeaveGate{"put_leave_gate", [](const Json::Value& args) {
                                    // The gate is added to the shown map, so this fails while
                                    // there is none.
                                    YQEventManager::getEventManager()->addTelePot(shownWorld().getGameMap(), "",
                                                                                  args["x"].asInt(), args["y"].asInt());
                                    return Json::Value();
                                }};

// Counts things that should come back to their old numbers once a panel is closed or a map is
// left. Taking them in one step, between two frames, makes the four numbers belong to the same
// moment.
const JourneyStep kCensus{"census", [](const Json::Value&) {
                              Json::Value counts;
                              counts["nodes"] = Json::UInt64{engine::countNodes()};
                              counts["timers"] = Json::UInt64{engine::Director::get().scheduler().count()};
                              counts["listeners"] = Json::UInt64{countPackageListeners()};
                              counts["texture_bytes"] =
                                  Json::UInt64{KXTexture2DManager::getInstance()->allTexMemSize()};
                              return counts;
                          }};

}  // namespace

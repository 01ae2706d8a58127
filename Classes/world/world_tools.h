#pragma once

#include <cmath>
#include <functional>
#include <string>

#include "Classes/map/tiles.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/popup/dialog_event.h"
#include "kxtek/base/int_types.h"
#include "kxtek/graphics/shapes.h"

class ActionListener;
class FrameEffectNode;
class GameWorld;
class User;
class YQPopComponent;

/// What the files of the world layer share.
namespace worldTools {

constexpr int kUnitLayer = 3;  // of the map

[[nodiscard]] bool isDungeonMap();
[[nodiscard]] bool isInSecretRealm();  // of the war-god tower; there nobody looks at other players

[[nodiscard]] inline float distance(const KXPoint& a, const KXPoint& b) { return std::hypot(a.x - b.x, a.y - b.y); }
/// Counter-clockwise from the right, as the player sees it.
[[nodiscard]] float degreeTowards(const KXPoint& from, const KXPoint& to);

/// The player says what the hero does next: a script that has forgotten to let him go holds him no longer. One whose
/// event runs does.
void takeFromScript(GameWorld& world);
/// For a panel that has paused the automatic fight, and leaves: an event that has closed it pauses the fight further.
void resumeHuntUnlessEventRuns();

// Ways of the hero to a point of the map.
void letHeroJump(User& hero, const KXPoint& target);  // through his flyPointId
void dropHero(User& hero, const KXPoint& target);
void walkHeroTo(GameWorld& world, const KXPoint& target);  // nothing without a route

// The hero waits for what leads him to another map or back to life. The next map ends that.
void waitForWay(const std::function<void()>& send);  // the newest request counts
void wayAnswered();                                  // he was refused, or stands up where he is

/// The effect of this name below "uieffect", playing over and over; in the pool.
[[nodiscard]] FrameEffectNode* uiEffect(const std::string& name);
/// A number of "res://myset.ini", 0 when it is missing. The file is read once.
[[nodiscard]] float tuning(const char* section, const char* key);

}  // namespace worldTools

#pragma once

#include <string>

#include "engine/base/geometry.h"

class FrameEffectNode;
class GameMap;
class KXNode;

// What shows the player the ways off a map, as the store knows them.

void markFlyPoints(GameMap& map);
/// Each with the name of where it leads. In most dungeons the event manager gets them instead: it opens them in time.
void markExits(GameMap& map);
// The map holds these.
KXNode* addDungeonGate(GameMap& map, const engine::Point& place, const std::string& caption);
KXNode* addMark(GameMap& map, const engine::Point& place, FrameEffectNode* effect);  // behind whoever stands on it
void moveMark(KXNode& mark, const engine::Point& place);

/// An animation that plays over and over, twenty frames a second. In the pool; empty when the file is missing.
[[nodiscard]] FrameEffectNode* loopingEffect(const std::string& path, const std::string& animation);

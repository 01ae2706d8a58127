#pragma once

#include <optional>

#include "Classes/store/hook.h"
#include "engine/base/geometry.h"
#include "kxtek/base/int_types.h"

namespace engine {
class Node;
}
class ChatStrip;

/// The pieces of features that the HUD hangs up and places. What is made is in the pool, and null without its layout.
namespace hudGuests {

inline constinit Hook<ChatStrip*()> makeChatBesideWheel;
inline constinit Hook<ChatStrip*()> makeChatInCorner;

/// The damage ranking of a dungeon, placed under its button.
inline constinit Hook<engine::Node*(const engine::Point& button)> makeDungeonRank;
inline constinit Hook<bool()> hasDungeonRank;
inline constinit Hook<void()> closeDungeonRank;

/// The one there is, or a new one. It places itself.
inline constinit Hook<engine::Node*()> hatredPanel;
inline constinit Hook<std::optional<float>()> hatredPanelHeight;  // none while there is no panel

/// The sign of a contest: the one there is, or a new one.
inline constinit Hook<engine::Node*(float secondsLeft, u64 contestId)> contestIcon;

/// The scores of a guild battle; null too when they are there already.
inline constinit Hook<engine::Node*()> makeBattleScore;
inline constinit Hook<float()> battleScoreWidth;
inline constinit Hook<void()> updateBattleScore;

}  // namespace hudGuests

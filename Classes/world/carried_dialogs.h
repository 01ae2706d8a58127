#pragma once

class GameWorld;

/// What others have asked the player waits for his answer on the next map too, and its time goes on.
namespace carriedDialogs {
void take(GameWorld& left);
void bring(GameWorld& entered);
}  // namespace carriedDialogs

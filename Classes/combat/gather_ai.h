#pragma once

class GameWorld;

/// Leads the hero from one gatherable to the next. The game scene has one while that goes on.
class GatherAI {
  public:
    /// One decision; false when there is nothing left to do.
    bool doGather(GameWorld* world);
    void stopGather(GameWorld* world);  // before it goes
};

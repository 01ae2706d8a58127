#pragma once

/// Everything that the player's guild does, and its panels.
class LegionManager {
  public:
    /// Made on first use; null while there is no guild to manage.
    static LegionManager* Intance() { return instance_; }

  protected:
    ~LegionManager() = default;
    inline static LegionManager* instance_ = nullptr;
};

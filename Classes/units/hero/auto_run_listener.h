#pragma once

/// Hears that the hero has run to where he was sent.
class AutoRunListener {
  public:
    /// `data` is what was given with the listener: for the world, the template id of an NPC.
    virtual bool autoRunFinishCallback(void* data) = 0;

  protected:
    ~AutoRunListener() = default;
};

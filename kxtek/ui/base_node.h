#pragma once

#include "engine/nodes/node.h"

/// A node with two UI sounds and a removal that waits until its callers are done with it.
class KXBaseNode : public engine::Node {
  public:
    // The next tick of the scheduler removes: a node may ask for it from inside any callback of its own. Of several
    // calls before that tick the last one counts.
    virtual void safeRemoveFromParent(bool cleanup = true);
    virtual void safeRemoveAllChildren(bool cleanup);

    // Numbers of UI sounds, 0 for none: for a press or an entrance, and for the opposite. The widgets play them.
    [[nodiscard]] virtual int getSoundIn() const { return soundIn_; }
    virtual void setSoundIn(int sound) { soundIn_ = sound; }
    [[nodiscard]] virtual int getSoundOut() const { return soundOut_; }
    virtual void setSoundOut(int sound) { soundOut_ = sound; }

  private:
    enum class Removal { None, Children, Self };
    void removeSafely(Removal what, bool cleanup);
    void safeRemove(float dt);

    int soundIn_ = 0;
    int soundOut_ = 0;
    Removal removal_ = Removal::None;
    bool cleansUp_ = false;
};

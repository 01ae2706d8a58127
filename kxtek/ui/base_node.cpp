#include "kxtek/ui/base_node.h"

#include "engine/run/director.h"

void KXBaseNode::safeRemoveFromParent(bool cleanup) { removeSafely(Removal::Self, cleanup); }

void KXBaseNode::safeRemoveAllChildren(bool cleanup) { removeSafely(Removal::Children, cleanup); }

void KXBaseNode::removeSafely(Removal what, bool cleanup) {
    removal_ = what;
    cleansUp_ = cleanup;
    // The scheduler's own form: a node that is off stage is removed all the same.
    engine::Director::get().scheduler().schedule(this, &KXBaseNode::safeRemove, 0, /*paused=*/false);
}

void KXBaseNode::safeRemove(float) {
    unschedule(&KXBaseNode::safeRemove);
    const Removal what = std::exchange(removal_, Removal::None);
    if (what == Removal::Children) removeAllChildren(cleansUp_);
    if (what == Removal::Self) removeFromParent(cleansUp_);
}

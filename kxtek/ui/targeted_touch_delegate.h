#pragma once

#include "engine/base/object.h"
#include "engine/run/touch.h"

class UIBaseComponent;

/// Hands a component the touches that no node of the scene took, in place of its own way through the tree. Whoever
/// makes it adds it to the dispatcher. It takes itself out, and outlives its component without harm.
class UITargetedTouchDelegate : public engine::Object, public engine::TargetedTouchDelegate {
  public:
    explicit UITargetedTouchDelegate(UIBaseComponent* component);
    ~UITargetedTouchDelegate() override;

    bool ccTouchBegan(engine::Touch* touch) override;
    void ccTouchMoved(engine::Touch* touch) override;
    void ccTouchEnded(engine::Touch* touch) override;
    void ccTouchCancelled(engine::Touch*) override {}

  private:
    friend class UIBaseComponent;
    UIBaseComponent* component_;  // null once it died
};

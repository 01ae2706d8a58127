#pragma once

#include "Classes/units/figures/frame_effect_node.h"
#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

/// An event of a dungeon as an object. The event manager itself knows events by their ids alone.
/// Only kept: nothing in the game uses it.
class YQBaseEvent : public engine::Object {
  public:
    virtual void startEvent() = 0;
    virtual void stopEvent() = 0;
    virtual void pauseEvent() = 0;
    virtual void doLogic() = 0;

    [[nodiscard]] virtual u16 getEventIndex() const { return index_; }
    virtual void setEventIndex(u16 index) { index_ = index; }
    [[nodiscard]] virtual u16 getEventType() const { return type_; }
    virtual void setEventType(u16 type) { type_ = type; }

  private:
    u16 index_ = 0;
    u16 type_ = 0;
};

/// One that only holds an animation.
class YQAnimationEvent : public YQBaseEvent {
  public:
    void startEvent() override {}
    void stopEvent() override {}
    void pauseEvent() override {}
    void doLogic() override {}

    // Only kept: nothing in the game calls these.
    [[nodiscard]] FrameEffectNode* getAnimationNode() const { return animation_.get(); }  // null at first
    void setAnimationNode(FrameEffectNode* node) { animation_ = node; }

  private:
    engine::Ref<FrameEffectNode> animation_;
};

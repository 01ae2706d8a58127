#pragma once

#include "VarskMobileCom/Ui/base_ui/component.h"

namespace engine {
class Label;
}
class State;

/// The icon of a buff, with the number of its layers if it has several. It holds the state.
class BufferIcon : public UIComponent {
  public:
    static BufferIcon* getBufferIcon(State* state);  // in the pool; null without its picture
    ~BufferIcon() override;

    [[nodiscard]] u64 getStateId() const;
    void update(float dt) override;

    // Only kept: nothing in the game calls this.
    [[nodiscard]] State* getState() const { return state_.get(); }

  private:
    BufferIcon(State* state, engine::Sprite* picture);
    void showCount();

    engine::Ref<State> state_;
    engine::Ref<engine::Label> count_;
    u32 shownCount_ = 0;
};

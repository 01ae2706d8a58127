#pragma once

#include "kxtek/base/int_types.h"
#include "kxtek/ui/node.h"

/// Lets the screen blink red while another player attacks the hero. It removes itself two seconds after the last hit.
class AttactWarning : public KXNode {
  public:
    /// Null when there is none and none is to be made; a new one is in the pool.
    [[nodiscard]] static AttactWarning* getInstance(bool create);
    ~AttactWarning() override;

    /// One more hit, by this unit or by 0 for somebody unknown. Now and then a warning names him.
    void setWarning(u64 attacker);

    void update(float dt) override;
    void onExit() override;

  private:
    AttactWarning();

    inline static AttactWarning* instance_ = nullptr;
    engine::Node* overlay_ = nullptr;  // a child; null without its picture
    // In seconds.
    float showTime_ = 0;
    float blinkTime_ = 0;
    float messageCooldown_ = 0;
};

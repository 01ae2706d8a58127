#pragma once

#include <type_traits>

#include "VarskMobileCom/Ui/base_ui/component.h"

namespace engine {
class DigitLabel;
class ProgressTimer;
}  // namespace engine

/// A ring that empties while the seconds in it count down. Then it is gone.
class CDCartoon : public UIComponent {
  public:
    static CDCartoon* node(int seconds);  // in the pool
    ~CDCartoon() override;
    void start();

    void update(float dt) override;
    void onExit() override;

    // Only kept: nothing in the game calls this.
    /// `countdown->seTimeOVerCallback(this, &Panel::onTimeOver)`: called with the countdown. It holds the target until
    /// then, or until it leaves the stage.
    template <class T>
    void seTimeOVerCallback(T* target, void (std::type_identity_t<T>::*callback)(engine::Node*)) {
        target_ = target;
        callback_ = static_cast<Callback>(callback);
    }

  private:
    using Callback = void (engine::Object::*)(engine::Node*);

    explicit CDCartoon(int seconds);
    void end();

    float timeLeft_;
    const float totalTime_;
    float blinkTime_ = 0;
    bool blinkPhase_ = true;
    engine::Ref<engine::ProgressTimer> ring_;  // null without its picture
    engine::Ref<engine::DigitLabel> digits_;
    engine::Ref<engine::Object> target_;
    Callback callback_ = nullptr;
};

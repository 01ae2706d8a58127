#pragma once

/// The joystick on the screen.
class TouchWheel {
  public:
    /// Centres the stick and stops the hero; what he does by himself too, if asked.
    virtual void stopTouchWheelControl(bool cancelAutoRun) = 0;

  protected:
    ~TouchWheel() = default;
};

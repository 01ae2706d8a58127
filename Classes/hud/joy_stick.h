#pragma once

#include <string>

#include "engine/run/director.h"

/// An external gamepad.
class JoyStick : public engine::GamepadListener {
  public:
    /// Null while nothing in the game listens to gamepads.
    [[nodiscard]] static JoyStick* getInstance() { return instance_; }
    // What the player does, for the next frame. Values are decimal text.
    virtual void Joy_CreateAxis(int axis, const std::string& x, const std::string& y) = 0;
    virtual void Joy_CreateBtn(const std::string& name, const std::string& value) = 0;

  protected:
    ~JoyStick() = default;
    inline static JoyStick* instance_ = nullptr;
};

#pragma once

#include <deque>
#include <mutex>
#include <string>

#include "engine/run/director.h"

/// An external gamepad: its stick is a finger on the joystick, its buttons are those of the skill panel. Events come
/// on any thread, and each frame handles the oldest one.
class JoyStick final : public engine::GamepadListener {
  public:
    [[nodiscard]] static JoyStick* getInstance();  // never null

    // Values are decimal text.
    /// The stick was pressed (0), moved (1) or released (2); both axes go from -1 to 1, y down.
    void Joy_CreateAxis(int type, const std::string& x, const std::string& y);
    /// Unknown names are ignored.
    void Joy_CreateBtn(const std::string& name, const std::string& value);

    void update() override;

    // Only kept: nothing in the game calls this.
    void Joy_ClearVector();

  private:
    struct JoyBtn {
        bool isAxis = false;
        int index = 0;  // of the button, or the type of the stick's event
        float x = 0;
        float y = 0;
        float value = 0;
    };

    JoyStick() = default;
    void queue(const JoyBtn& event);
    static void Joy_TouchWhell(const JoyBtn& event);
    static void Joy_BtnTouch(const JoyBtn& event);

    std::mutex mutex_;
    std::deque<JoyBtn> events_;
};

#include "Classes/hud/panels/joy_stick.h"

JoyStick* JoyStick::getInstance() {
    static JoyStick gamepad;
    return &gamepad;
}

void JoyStick::update() {}

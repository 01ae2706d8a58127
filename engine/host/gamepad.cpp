/*
 * Merges the controller and the keyboard into one state a frame and tells the Java receiver what
 * changed. setKey gathers key events between frames; poll finds or drops the controller, reads it,
 * adds the keys and hands the result to report. That compares it with last_, sends the differences
 * and keeps the new state. Without a successful open the keys still work.
 */
#include "engine/host/gamepad.h"

#include <SDL.h>

#include <cmath>
#include <string>
#include <utility>

#include "engine/base/log.h"
#include "engine/java/java_side.h"

namespace engine {
namespace {

constexpr char kReceiver[] = "com/pelk4/vRm/pelkRm";
constexpr char kStickSignature[] = "(ILjava/lang/String;Ljava/lang/String;)V";
constexpr char kButtonSignature[] = "(Ljava/lang/String;Ljava/lang/String;)V";
constexpr float kDeadZone = 0.25f;
// kA is 4, so this is 15, bits 0 to 3. It holds as long as the directions come first in
// Gamepad::Button.
constexpr std::uint32_t kDirections = (1 << Gamepad::kA) - 1;  // their bits
// The numbers 0, 1 and 2 go out as the first argument of WheelTouch.
enum StickEvent { kPressed, kMoved, kReleased };

// In the order of Gamepad::Button, for the index is also the bit in State::buttons. A row with a
// trigger is read as an axis.
constexpr struct {
    const char* name;
    SDL_GameControllerButton button;
    SDL_GameControllerAxis trigger = SDL_CONTROLLER_AXIS_INVALID;
} kKeys[Gamepad::kButtons] = {
    {"BUTTON_LEFT", SDL_CONTROLLER_BUTTON_DPAD_LEFT},
    {"BUTTON_RIGHT", SDL_CONTROLLER_BUTTON_DPAD_RIGHT},
    {"BUTTON_UP", SDL_CONTROLLER_BUTTON_DPAD_UP},
    {"BUTTON_DOWN", SDL_CONTROLLER_BUTTON_DPAD_DOWN},
    {"BUTTON_A", SDL_CONTROLLER_BUTTON_A},
    {"BUTTON_B", SDL_CONTROLLER_BUTTON_B},
    {"BUTTON_Y", SDL_CONTROLLER_BUTTON_Y},
    {"BUTTON_X", SDL_CONTROLLER_BUTTON_X},
    {"BUTTON_L1", SDL_CONTROLLER_BUTTON_LEFTSHOULDER},
    {"BUTTON_L2", SDL_CONTROLLER_BUTTON_INVALID, SDL_CONTROLLER_AXIS_TRIGGERLEFT},
    {"BUTTON_R1", SDL_CONTROLLER_BUTTON_RIGHTSHOULDER},
    {"BUTTON_R2", SDL_CONTROLLER_BUTTON_INVALID, SDL_CONTROLLER_AXIS_TRIGGERRIGHT},
    {"BUTTON_SELECT", SDL_CONTROLLER_BUTTON_BACK},
};

constexpr std::pair<SDL_Keycode, Gamepad::Button> kKeyboard[] = {
    {SDLK_LEFT, Gamepad::kLeft}, {SDLK_RIGHT, Gamepad::kRight}, {SDLK_UP, Gamepad::kUp},  {SDLK_DOWN, Gamepad::kDown},
    {SDLK_SPACE, Gamepad::kA},   {SDLK_q, Gamepad::kB},         {SDLK_w, Gamepad::kY},    {SDLK_e, Gamepad::kX},
    {SDLK_r, Gamepad::kL1},      {SDLK_t, Gamepad::kR1},        {SDLK_TAB, Gamepad::kR2},
};

/// Arrows lean the stick, for that knows the diagonals.
Gamepad::State withKeys(Gamepad::State state, std::uint32_t keys) {
    const auto held = [keys](Gamepad::Button key) { return static_cast<float>(keys >> key & 1); };
    // Held arrows replace the controller's stick, and opposite ones cancel out. Right and up give
    // (1, -1), which settled later shortens to about (0.71, -0.71).
    if (keys & kDirections)
        state.stick = {held(Gamepad::kRight) - held(Gamepad::kLeft), held(Gamepad::kDown) - held(Gamepad::kUp)};
    state.buttons |= keys & ~kDirections;
    return state;
}

Gamepad::State stateOf(SDL_GameController* controller) {
    const auto axis = [controller](SDL_GameControllerAxis which) {
        return static_cast<float>(SDL_GameControllerGetAxis(controller, which)) / SDL_JOYSTICK_AXIS_MAX;
    };
    Gamepad::State state{{axis(SDL_CONTROLLER_AXIS_LEFTX), axis(SDL_CONTROLLER_AXIS_LEFTY)}};
    for (int i = 0; i < Gamepad::kButtons; ++i) {
        const bool held = kKeys[i].trigger == SDL_CONTROLLER_AXIS_INVALID
                              ? SDL_GameControllerGetButton(controller, kKeys[i].button)
                              : axis(kKeys[i].trigger) > 0.5f;
        state.buttons |= std::uint32_t{held} << i;
    }
    return state;
}

/// Inside the unit circle, and at rest near its middle.
Point settled(Point stick) {
    const float length = std::hypot(stick.x, stick.y);
    // Exactly zero, because report takes Point{} for the stick at rest. (0.2, 0.1) has length 0.22
    // and rests; (0.3, 0) passes unscaled.
    if (length < kDeadZone) return {};
    return length > 1 ? Point{stick.x / length, stick.y / length} : stick;
}

void tellStick(StickEvent event, Point stick) {
    if (java::isDefined(kReceiver, "WheelTouch", kStickSignature))
        java::invoke(kReceiver, "WheelTouch", kStickSignature,
                     {java::toValue(event), std::to_string(stick.x), std::to_string(stick.y)});
}

void tellButtons(std::uint32_t buttons, bool held) {
    if (!java::isDefined(kReceiver, "ButtonTouch", kButtonSignature)) return;
    for (int button = 0; button < Gamepad::kButtons; ++button)
        if (buttons >> button & 1)
            java::invoke(kReceiver, "ButtonTouch", kButtonSignature,
                         {java::toValue(kKeys[button].name), java::toValue(held ? "1" : "0")});
}

}  // namespace

Gamepad::~Gamepad() {
    // The controller is closed first, while SDL's subsystem still runs.
    if (controller_) SDL_GameControllerClose(controller_);
    if (open_) SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

void Gamepad::open() {
    open_ = SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) == 0;
    if (!open_) logInfo("no gamepads: %s", SDL_GetError());
}

void Gamepad::setKey(int key, bool held) {
    for (const auto& [code, button] : kKeyboard) {
        if (code != key) continue;
        heldKeys_ = held ? heldKeys_ | 1u << button : heldKeys_ & ~(1u << button);
        // Remembers the press until the next poll. Space down and up between two polls leaves
        // heldKeys_ without the bit but struckKeys_ with 16, so kA still counts for one frame.
        if (held) struckKeys_ |= 1u << button;
    }
}

void Gamepad::poll() {
    // The pointer becomes null at once, so the loop below can take another controller in the same
    // frame.
    if (controller_ && !SDL_GameControllerGetAttached(controller_))
        SDL_GameControllerClose(std::exchange(controller_, nullptr));
    for (int device = 0; open_ && !controller_ && device < SDL_NumJoysticks(); ++device)
        if (SDL_IsGameController(device)) controller_ = SDL_GameControllerOpen(device);
    // With the controller gone and no key down this reports an empty state, which releases the
    // stick and the directions it held.
    report(withKeys(controller_ ? stateOf(controller_) : State{}, heldKeys_ | std::exchange(struckKeys_, 0)));
}

void Gamepad::report(State now) {
    now.stick = settled(now.stick);
    if (now.stick != last_.stick) {
        // From rest to (1, 0) sends kPressed at (0, 0), then kMoved at (1, 0); the way back sends
        // kReleased at (0, 0).
        if (last_.stick == Point{}) tellStick(kPressed, {});  // in the middle, where the pad surely takes it
        tellStick(now.stick == Point{} ? kReleased : kMoved, now.stick);
    }
    // From left and up (bits 5) to up alone (bits 4), released is 1: left is let go, then up is
    // pressed again.
    const std::uint32_t released = last_.buttons & ~now.buttons & kDirections;
    tellButtons(released, /*held=*/false);
    // That stops the hero, whatever else is held.
    if (released) tellButtons(last_.buttons & now.buttons & kDirections, /*held=*/true);
    tellButtons(now.buttons & ~last_.buttons, /*held=*/true);
    // Kept after the sending, since the steps above need the old state.
    last_ = now;
}

}  // namespace engine

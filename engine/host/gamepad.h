#pragma once

#include <cstdint>

#include "engine/base/geometry.h"

struct _SDL_GameController;

namespace engine {

/// The first game controller of the system. It tells the application what the app's Java side would, through the native
/// methods WheelTouch and ButtonTouch. The keyboard is one too:
///
///     arrows  the stick         space  A      Q  B      W  Y      E  X      R  L1      T  R1      tab  R2
class Gamepad {
  public:
    enum Button { kLeft, kRight, kUp, kDown, kA, kB, kY, kX, kL1, kL2, kR1, kR2, kSelect, kButtons };
    struct State {
        Point stick;                // both axes from -1 to 1, y down
        std::uint32_t buttons = 0;  // a bit for each that is held
    };

    Gamepad() = default;
    ~Gamepad();
    Gamepad(const Gamepad&) = delete;
    Gamepad& operator=(const Gamepad&) = delete;

    /// Looks for controllers from now on.
    void open();
    /// By SDL's code. A press counts in the next poll, also when it is over by then.
    void setKey(int key, bool held);
    /// Once a frame, after the system's events: so the stick moves once a frame at most, however fast it reports.
    void poll();
    /// Tells what differs from the state before. Only the four directions tell of their release; those that are still
    /// held are pressed again after it.
    void report(State now);

  private:
    _SDL_GameController* controller_ = nullptr;
    State last_;
    std::uint32_t heldKeys_ = 0;  // the bits of the four directions are the arrows
    std::uint32_t struckKeys_ = 0;
    bool open_ = false;
};

}  // namespace engine

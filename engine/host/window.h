#pragma once

#include <string>

#include "engine/base/geometry.h"
#include "engine/host/gamepad.h"

struct SDL_Window;
union SDL_Event;

namespace engine {

class Application;

enum class Key { Back, Menu, Return, Delete };

/// The window with its GL context, and all that the player and the system do to the program through it. A script does
/// the same things by the same calls. Points are pixels from the top left.
class Window {
  public:
    explicit Window(Application& application) : application_(application) {}
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    /// False, with a line in the log, when the system gives no window with a GL context.
    bool open(int width, int height, bool offscreen);
    /// Hands on what happened since the last call. Before each frame.
    void handleEvents();
    void show();  // the drawn frame
    /// What was drawn but not yet shown. False, with a line in the log, when the file can't be written.
    bool savePicture(const std::string& path) const;

    void fingerDown(int finger, Point pixel);
    void fingerMove(int finger, Point pixel);
    void fingerUp(int finger, Point pixel);
    /// Two fingers spread, or close with a negative count of notches. They are taken away: nothing is tapped.
    void turnWheel(Point pixel, float notches);
    void press(Key key);
    void type(const std::string& text);
    void minimise();
    void restore();
    [[nodiscard]] bool isMinimised() const { return minimised_; }
    /// What a phone does to programs in the background: everything in GL is gone, then made again.
    void loseContext();

  private:
    void handle(const SDL_Event& event);
    bool createContext();
    void destroyContext();
    void followKeyboard();
    void paste();

    Application& application_;
    Gamepad gamepad_;
    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
    Point pixelsPerPoint_{1, 1};  // the system counts in points on dense displays
    bool minimised_ = false;
    bool typing_ = false;
};

}  // namespace engine

#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>

namespace engine {

class Window;

/// Timed input for a run without a player, one step a line; "#" starts a comment. Points are pixels of the picture,
/// from the top left.
///
///     wait 30                        frames
///     tap 480 320
///     drag 100 320 400 320 20        from, to, frames
///     pinch 400 320 200 320 560 320 760 320 20     the same for two fingers at once
///     key back                       or menu, return, delete
///     text 你好                       into the text field that has the keyboard
///     picture after.png              of the frame that is drawn now
///     until 10 scene entered         goes on when the log has had this text since the last such step; after 10 real
///                                    seconds the run fails. Frames take their real time meanwhile.
///     java com/pelk/Pelk logout ()V                what the app's Java side reports: class, method, signature and, one
///                                                  word each, the arguments
///     lose-context
///     minimise
///     restore
///     quit                           the window is closed; so it is at the end of the script
class Script {
  public:
    /// Null, with a line in the log, when the file can't be read or a step is no step.
    static std::unique_ptr<Script> load(const std::string& path, Window& window);
    ~Script();

    void beforeFrame();
    void afterDrawing();
    /// Whether it waits for something outside this program's frames.
    [[nodiscard]] bool isWaiting() const { return waiting_; }
    [[nodiscard]] bool hasFailed() const { return failed_; }

  private:
    class LogText;
    class Reader;
    struct Step {
        std::function<bool()> act;  // once a frame until it returns true
        bool onPicture = false;     // acts when the frame is drawn
    };

    Script();
    void act(bool onPicture);

    std::unique_ptr<LogText> log_;
    std::deque<Step> steps_;
    bool waiting_ = false;
    bool failed_ = false;
};

}  // namespace engine

#pragma once

#include <functional>

namespace engine {

class Application;
class Window;

/// Plays in the player's place: runs the frames of the launched application itself, and says whether all went well.
using Pilot = std::function<bool(Window&)>;

/// Runs the application in a window until it ends the director or the window is closed, and returns the exit code of
/// the program. --help tells the options.
///
/// A run with a script or a pilot repeats: it counts one frame interval a frame, however long that took, and its random
/// numbers start from a fixed seed. It shows its whole log on the terminal.
int runHost(int argc, char** argv, Application& application, const Pilot& pilot = {});

}  // namespace engine

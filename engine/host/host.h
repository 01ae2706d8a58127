#pragma once

#include <functional>

namespace engine {

class Application;
class Window;

/// Plays in the player's place: runs the frames of the launched application itself, and says whether all went well.
using Pilot = std::function<bool(Window&)>;

/// Runs the application in a window until it ends the director or the window is closed, and returns the exit code of
/// the program. Without a display, or with --offscreen, it draws into memory.
///
///     --package FILE    the app package; pelk.apk beside the program unless given
///     --data FOLDER     where the program writes its files and its log; the user's own folders unless given
///     --size WxH        of the window, in pixels; 960x640 unless given
///     --offscreen
///     --script FILE     timed input, see script.h. Such a run repeats: its clock counts one frame interval a frame,
///                       however long that took, and its random numbers start from a fixed seed.
///
/// A run with a pilot repeats too.
int runHost(int argc, char** argv, Application& application, const Pilot& pilot = {});

}  // namespace engine

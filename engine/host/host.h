#pragma once

namespace engine {

class Application;

/// Runs the application in a window until it ends the director or the window is closed, and returns the exit code of
/// the program. Without a display, or with --offscreen, it draws into memory.
///
///     --package FILE    the app package; pelk.apk beside the program unless given
///     --data FOLDER     where the program writes its files and its log; the user's own folders unless given
///     --size WxH        of the window, in pixels; 960x640 unless given
///     --offscreen
///     --script FILE     timed input, see script.h. Such a run repeats: its clock counts one frame interval a frame,
///                       however long that took, and its random numbers start from a fixed seed.
int runHost(int argc, char** argv, Application& application);

}  // namespace engine

#pragma once

#include <functional>

namespace engine {

/// Runs the work on the GL thread at the start of its next frame, in the order of posting. Any thread.
void postToGLThread(std::function<void()> work);

/// For the director: runs what was posted before the call. What that work posts waits for the next one.
void runPostedWork();
/// For shut-down: forgets what nobody will run any more.
void dropPostedWork();

/// True on the thread that called claimGLThread last (the host does so before anything is created).
[[nodiscard]] bool isGLThread();
void claimGLThread();

}  // namespace engine

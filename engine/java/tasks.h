#pragma once

#include <functional>

/// The worker threads behind the class KXThreadBridge of "com/pelk/engine".
///
/// "executeTask" "(JLjava/lang/String;ZI)I" takes a task's address, a name, the auto-delete flag and a number that is
/// not used, and returns the task's number, from 1. A worker then calls the native method "nativeRun"
/// "(JLjava/lang/String;ZZ)V" with the address, the name, the flag and whether the task was cancelled: exactly once for
/// each accepted task. "cancelTask" "(I)Z" cancels one that no worker has taken up yet, and says whether it did.
namespace engine::java {

/// For the Java side's own work, on the same threads. What still waits at the shut-down isn't done.
void runBeside(std::function<void()> work);
/// For the host's shut-down: waiting tasks are cancelled, running ones finish, the threads end. The next task
/// starts new ones.
void finishTasks();
/// Whether no task waits or runs.
[[nodiscard]] bool areTasksDone();

}  // namespace engine::java

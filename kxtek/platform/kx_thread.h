#pragma once

#include <string>

/// A task for KXThread.
class Runnable {
  public:
    virtual ~Runnable() = default;
    virtual void run(const std::string& name) = 0;
};

/// Runs tasks on the worker threads of the Java side.
class KXThread {
  public:
    static KXThread* getInstance();

    /// Returns the task's number. A task with `autoDelete` belongs to the runner then, which deletes it after its run
    /// or, at shut-down, without one; others have to live until they have run. 0: it won't run and stays the caller's.
    int run(Runnable* task, const std::string& name, bool autoDelete, int value);
};

#pragma once

#include <string>

class KXThread;

/// Work for a worker thread. One object may be started several times: the name tells it which step is meant.
class Runnable {
  public:
    virtual ~Runnable() = default;
    virtual void run(const std::string& name) = 0;
};

/// A started task; false when nothing was started.
struct ThreadRunning {
    explicit operator bool() const { return taskId != 0; }

    int taskId = 0;
    KXThread* runner = nullptr;
};

/// Starts tasks on the worker threads of the Java side.
class KXThread {
  public:
    static KXThread* getInstance();
    virtual ~KXThread() = default;

    /// With `autoDelete` a started task belongs to the runner, which deletes it after it has run or was cancelled. Any
    /// other task stays its owner's and must live until then. `value` goes to the Java side, which doesn't need it.
    virtual ThreadRunning run(Runnable* task, const std::string& name, bool autoDelete, int value);
    /// True when no worker had taken the task up yet: it won't run.
    virtual bool cancelThread(const ThreadRunning* running);

    // Only kept: nothing in the game calls this.
    /// Stops the calling thread.
    virtual void sleep(unsigned int milliseconds);

  private:
    KXThread() = default;
};

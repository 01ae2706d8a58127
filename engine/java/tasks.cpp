#include "engine/java/tasks.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/java/java_side.h"

namespace engine::java {
namespace {

constexpr const char* kBridge = "com/pelk/engine/KXThreadBridge";
constexpr std::size_t kWorkers = 4;

struct Task {
    int number;
    std::function<void(bool cancelled)> run;
    bool cancelled;
};

class Workers {
  public:
    int execute(std::function<void(bool cancelled)> run) {
        const std::lock_guard lock(mutex_);
        const int number = nextNumber_;
        nextNumber_ = number == INT32_MAX ? 1 : number + 1;
        waiting_.push_back({number, std::move(run), finishing_});
        if (waiting_.size() > idle_ && threads_.size() < kWorkers) threads_.emplace_back([this] { work(); });
        wake_.notify_one();
        return number;
    }

    bool cancel(int number) {
        const std::lock_guard lock(mutex_);
        for (Task& task : waiting_) {
            if (task.number != number || task.cancelled) continue;
            task.cancelled = true;
            return true;
        }
        return false;
    }

    void finish() {
        std::unique_lock lock(mutex_);
        finishing_ = true;
        for (Task& task : waiting_) task.cancelled = true;
        while (!threads_.empty()) {  // a task that finishes may still start others
            std::thread thread = std::move(threads_.back());
            threads_.pop_back();
            lock.unlock();
            wake_.notify_all();
            thread.join();
            lock.lock();
        }
        finishing_ = false;
    }

    bool areDone() {
        const std::lock_guard lock(mutex_);
        return waiting_.empty() && idle_ == threads_.size();
    }

  private:
    void work() {
        std::unique_lock lock(mutex_);
        while (true) {
            ++idle_;
            wake_.wait(lock, [this] { return !waiting_.empty() || finishing_; });
            --idle_;
            if (waiting_.empty()) return;
            const Task task = std::move(waiting_.front());
            waiting_.pop_front();
            lock.unlock();
            task.run(task.cancelled);
            lock.lock();
        }
    }

    std::mutex mutex_;
    std::condition_variable wake_;
    std::deque<Task> waiting_;
    std::vector<std::thread> threads_;
    std::size_t idle_ = 0;
    int nextNumber_ = 1;
    bool finishing_ = false;
};

// Never destroyed: a worker may still run when the process ends without finishTasks().
Workers& workers() {
    static Workers* const all = new Workers;
    return *all;
}

const Methods kMethods{
    {kBridge, "executeTask", "(JLjava/lang/String;ZI)I",
     [](std::int64_t address, const std::string& name, bool autoDelete, int) {
         return workers().execute([=](bool cancelled) {
             callVoid(kBridge, "nativeRun", "(JLjava/lang/String;ZZ)V", address, name, autoDelete, cancelled);
         });
     }},
    {kBridge, "cancelTask", "(I)Z", [](int number) { return workers().cancel(number); }},
    {"java/lang/Thread", "sleep", "(J)V",
     [](std::int64_t milliseconds) { std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds)); }},
};

}  // namespace

void runBeside(std::function<void()> work) {
    workers().execute([work = std::move(work)](bool cancelled) {
        if (!cancelled) work();
    });
}

void finishTasks() { workers().finish(); }
bool areTasksDone() { return workers().areDone(); }

}  // namespace engine::java

#include "kxtek/platform/kx_thread.h"

#include <gtest/gtest.h>

#include <mutex>
#include <thread>

#include "engine/java/tasks.h"

namespace {

struct Log {
    std::mutex mutex;
    std::string text;
    void add(const std::string& line) {
        const std::lock_guard lock(mutex);
        text += line;
    }
};

class Task : public Runnable {
  public:
    explicit Task(Log& log) : log_(log) {}
    ~Task() override { log_.add("gone."); }
    void run(const std::string& name) override { log_.add(name + " "); }

  private:
    Log& log_;
};

TEST(KXThread, DeletesOnlyTheTasksItWasGiven) {
    Log given;
    EXPECT_GT(KXThread::getInstance()->run(new Task(given), "once", true, 0), 0);
    Log kept;
    Task mine(kept);
    KXThread::getInstance()->run(&mine, "step", false, 0);
    const auto lengthOf = [](Log& log) {
        const std::lock_guard lock(log.mutex);
        return log.text.size();
    };
    while (lengthOf(given) < 10 || lengthOf(kept) < 5) std::this_thread::yield();
    engine::java::finishTasks();
    EXPECT_EQ(given.text, "once gone.");
    EXPECT_EQ(kept.text, "step ");
}

}  // namespace

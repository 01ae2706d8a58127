/*
 * Runs small tasks on worker threads and checks who deletes them, where they run and what
 * cancelling does. Tasks report to a Record owned by the test, so a test that uses one calls
 * finishTasks before the Record goes away. Tasks named wait stay on their workers until the test
 * fulfils mayGoOn.
 */
#include "kxtek/platform/kx_thread.h"

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <future>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/java/java_side.h"
#include "engine/java/tasks.h"
#include "tests/support/expect_log.h"

namespace {

struct Record {
    std::mutex mutex;
    std::vector<std::string> ran;
    std::atomic<int> deleted{0};
    std::atomic<bool> onWorkersOnly{true};
    std::promise<void> mayGoOn;
    // A shared future lets several tasks wait for the one promise.
    std::shared_future<void> goOn = mayGoOn.get_future().share();
};

class Task : public Runnable {
  public:
    explicit Task(Record& record) : record_(record) {}
    ~Task() override { ++record_.deleted; }
    void run(const std::string& name) override {
        if (name == "wait") record_.goOn.wait();
        if (std::this_thread::get_id() == starter_) record_.onWorkersOnly = false;
        const std::lock_guard lock(record_.mutex);
        record_.ran.push_back(name);
    }

  private:
    Record& record_;
    // Taken when the task is built, so it names the test's thread and not the worker's.
    std::thread::id starter_ = std::this_thread::get_id();
};

TEST(Thread, DeletesWhatItOwnsExactlyOnce) {
    Record record;
    KXThread* const threads = KXThread::getInstance();
    for (int i = 0; i < 200; ++i) EXPECT_TRUE(threads->run(new Task(record), "go", true, 0));
    engine::java::finishTasks();
    EXPECT_EQ(record.deleted, 200);
    EXPECT_TRUE(record.onWorkersOnly);
}

TEST(Thread, RunsOneTaskUnderSeveralNamesAndLeavesItToItsOwner) {
    Record record;
    Task task(record);
    KXThread::getInstance()->run(&task, "wait", false, 0);
    KXThread::getInstance()->run(&task, "wait", false, 0);
    record.mayGoOn.set_value();
    KXThread::getInstance()->run(&task, "last", false, 0);
    while (true) {
        // The lock is released on each round, so the tasks can add their names in between.
        const std::lock_guard lock(record.mutex);
        if (record.ran.size() == 3) break;
    }
    engine::java::finishTasks();
    EXPECT_EQ(record.deleted, 0);
}

TEST(Thread, ACancelledTaskEndsOnceWithoutRunning) {
    Record record;
    KXThread* const threads = KXThread::getInstance();
    for (int i = 0; i < 16; ++i) threads->run(new Task(record), "wait", true, 0);  // more than there are workers
    // The waiting tasks occupy the workers, so this one is still queued when it is cancelled. It
    // is deleted all the same, which makes 16 + 1 = 17.
    const ThreadRunning last = threads->run(new Task(record), "never", true, 0);
    EXPECT_TRUE(threads->cancelThread(&last));
    EXPECT_FALSE(threads->cancelThread(&last));
    // Without this the waiting tasks would never end.
    record.mayGoOn.set_value();
    engine::java::finishTasks();
    EXPECT_EQ(record.deleted, 17);
    for (const std::string& name : record.ran) EXPECT_EQ(name, "wait");
    EXPECT_FALSE(threads->cancelThread(nullptr));
}

TEST(Thread, Sleeps) {
    const auto start = std::chrono::steady_clock::now();
    KXThread::getInstance()->sleep(0);
    KXThread::getInstance()->sleep(3);
    EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(3));
}

}  // namespace

/*
 * Starts and cancels tasks through the methods of KXThreadBridge and records in runs what
 * nativeRun is told about them. Workers write that map under the mutex while tasks are running.
 * Once finishTasks has returned, the tests read it without the lock.
 */
#include "engine/java/tasks.h"

#include <gtest/gtest.h>

#include <future>
#include <map>
#include <mutex>

#include "engine/java/java_side.h"

namespace {

namespace java = engine::java;
constexpr const char* kBridge = "com/pelk/engine/KXThreadBridge";

class TasksTest : public testing::Test {
  protected:
    // Runs before the members are destroyed, so no worker is left using native, goOn or runs.
    ~TasksTest() override { java::finishTasks(); }

    struct Run {
        int times = 0;
        bool cancelled = false;
        std::thread::id thread;
    };

    // Gives the task's number, which is above 0 and is what cancel takes, or 0 when the call has
    // no answer.
    static int execute(std::int64_t address, const std::string& name) {
        return java::call<int>(kBridge, "executeTask", "(JLjava/lang/String;ZI)I", address, name, true, 0).value_or(0);
    }
    static bool cancel(int number) { return java::call<bool>(kBridge, "cancelTask", "(I)Z", number).value_or(false); }

    std::size_t finishedRuns() {
        const std::lock_guard lock(mutex);
        return runs.size();
    }

    std::mutex mutex;
    std::map<std::int64_t, Run> runs;
    std::promise<void> mayGoOn;
    // Shared, because several workers wait on it at the same time.
    std::shared_future<void> goOn = mayGoOn.get_future().share();

    const java::Methods native{{kBridge, "nativeRun", "(JLjava/lang/String;ZZ)V",
                                [this](std::int64_t task, const std::string& name, bool, bool cancelled) {
                                    // Waits before taking the lock; a worker that slept with it
                                    // would keep the others from recording their runs.
                                    if (name == "wait") goOn.wait();
                                    const std::lock_guard lock(mutex);
                                    // A first run creates the entry with times 0, so a second one
                                    // would show as 2.
                                    Run& run = runs[task];
                                    ++run.times;
                                    run.cancelled = cancelled;
                                    run.thread = std::this_thread::get_id();
                                }}};
};

TEST_F(TasksTest, EachTaskRunsOnceOnAWorkerWithItsWholeAddress) {
    // Needs more than 32 bits, so an address cut on its way would give a key below kBase.
    constexpr std::int64_t kBase = 0x7f12'3456'7000;
    for (int i = 0; i < 500; ++i) EXPECT_GT(execute(kBase + i, ""), 0);
    while (finishedRuns() < 500) std::this_thread::yield();
    // Comes after the loop has seen all 500 runs, since it cancels tasks that still wait.
    java::finishTasks();
    for (const auto& [task, run] : runs) {
        EXPECT_GE(task, kBase);
        EXPECT_EQ(run.times, 1);
        EXPECT_FALSE(run.cancelled);
        EXPECT_TRUE(run.thread != std::this_thread::get_id());
    }
}

TEST_F(TasksTest, ACancelledTaskEndsOnceAndARunningOneCannotBeCancelled) {
    for (int i = 1; i <= 20; ++i) execute(i, "wait");  // more than there are workers
    const int last = execute(21, "");
    // The "wait" tasks hold the workers, so this one is still queued and can be cancelled, but not
    // twice. The number after it was never given out.
    EXPECT_TRUE(cancel(last));
    EXPECT_FALSE(cancel(last));
    EXPECT_FALSE(cancel(last + 1));
    mayGoOn.set_value();
    java::finishTasks();  // cancels what still waits
    // A cancelled task is still reported to nativeRun, once and with cancelled set, so all 21 have
    // an entry.
    ASSERT_EQ(runs.size(), 21u);
    for (const auto& [task, run] : runs) EXPECT_EQ(run.times, 1) << task;
    EXPECT_TRUE(runs[21].cancelled);
    EXPECT_FALSE(cancel(last));
}

}  // namespace

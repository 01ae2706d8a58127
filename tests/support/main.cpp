/*
 * Runs the tests and judges the error lines each one logs. hear() gets every line from the
 * engine's log and strikes an announced error off the list or keeps it as unannounced; when a test
 * ends, LogJudge turns what is left in either list into failures.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <cstdlib>
#include <mutex>
#include <vector>

#include "engine/base/gl_thread.h"
#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "engine/base/object.h"
#include "engine/run/director.h"
#include "engine/run/touch_dispatcher.h"
#include "tests/support/expect_log.h"

namespace {

std::mutex mutex;
std::vector<std::string> expected;
std::vector<std::string> unannounced;
std::atomic<unsigned> problems;

void hear(engine::LogLevel level, const std::string& line) {
    if (level >= engine::LogLevel::Warning) ++problems;
    if (level != engine::LogLevel::Error) return;
    const std::lock_guard lock(mutex);
    for (auto wanted = expected.begin(); wanted != expected.end(); ++wanted) {
        if (line.find(*wanted) == std::string::npos) continue;
        // One announcement pays for one line: with "gem" expected once, a second error line
        // containing "gem" counts as unannounced.
        expected.erase(wanted);
        return;
    }
    unannounced.push_back(line);
}

/// What a test left over must not reach the next one, in whatever order they run.
void forgetFormerTests() {
    srand48(1);
    engine::Director::get().touches().cancelAll();  // a finger that was never lifted
    engine::dropPostedWork();
    while (!engine::openMessageBoxes().empty()) engine::closeMessageBox();  // they take the taps
}

class LogJudge : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        forgetFormerTests();
        // Locked only after the tidying: an error line logged there passes through hear(), which
        // takes the same mutex. The clearing then drops it, so it counts against no test.
        const std::lock_guard lock(mutex);
        expected.clear();
        unannounced.clear();
    }
    void OnTestEnd(const testing::TestInfo&) override {
        const std::lock_guard lock(mutex);
        for (const std::string& line : unannounced) ADD_FAILURE() << "unannounced error line: " << line;
        for (const std::string& part : expected) ADD_FAILURE() << "expected error line never came: " << part;
        expected.clear();
        unannounced.clear();
    }
};

}  // namespace

void expectErrorLine(const std::string& part) {
    const std::lock_guard lock(mutex);
    expected.push_back(part);
}

unsigned problemLines() { return problems; }

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    engine::claimGLThread();
    const engine::AutoreleasePool pool;
    engine::setLogListener(hear);
    // googletest owns the listener from here on. It sends end events in reverse order, so this
    // one, appended last, adds its failures before the default printer reports the test.
    testing::UnitTest::GetInstance()->listeners().Append(new LogJudge);
    const int result = RUN_ALL_TESTS();
    // Lines logged while the pool and the static objects are destroyed must not reach hear(),
    // whose lists are among them.
    engine::setLogListener({});
    return result;
}

/*
 * Writes step files into a scratch folder, loads them as scripts and drives them by calling
 * beforeFrame by hand. The tests follow a script through its three outcomes: refused at loading,
 * waiting, or failed while running. Errors are announced with expectErrorLine ahead of the call
 * that logs them.
 */
#include "engine/host/script.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/base/log.h"
#include "engine/host/window.h"
#include "engine/java/java_side.h"
#include "engine/run/application.h"
#include "tests/support/expect_log.h"
#include "tests/support/places.h"

namespace {

class NoApplication : public engine::Application {
    bool applicationDidFinishLaunching() override { return true; }
};

class ScriptTest : public testing::Test {
  protected:
    // The stream is a temporary, so the file is flushed and closed at the end of that statement,
    // before load reads it. A refused script comes back as null.
    std::unique_ptr<engine::Script> load(const std::string& steps) {
        const std::string path = folder_.path() + "steps";
        std::ofstream(path) << steps;
        return engine::Script::load(path, window_);
    }

    ScratchFolder folder_;
    // Declared before window_, whose initializer uses it.
    NoApplication application_;
    engine::Window window_{application_};
};

TEST_F(ScriptTest, RefusesAStepThatIsNoneAndNamesItsLine) {
    for (const char* const step :
         {"tip 1 2", "tap 1", "tap one two", "drag 1 2 3 4", "pinch 1 2 3 4 5 6 7 8", "wait", "wait -1", "key home",
          "picture", "until soon", "until 5", "java a/B hear", "java a/B hear (I)V"}) {
        expectErrorLine(std::string("steps:3: no step: ") + step);
        EXPECT_EQ(load(std::string("# starts\n\n") + step + "\nwait 1\n"), nullptr);
    }
}

TEST_F(ScriptTest, WaitsForEachTextInTheLogAndFailsWithoutIt) {
    // The first step keeps waiting until the text is logged; the second has no time to wait and
    // fails in the frame that reaches it.
    const auto script = load("until 60 ready\nuntil 0 ready\n");
    ASSERT_TRUE(script);
    script->beforeFrame();
    EXPECT_TRUE(script->isWaiting());
    engine::logInfo("all ready now");
    script->beforeFrame();
    EXPECT_FALSE(script->isWaiting());
    EXPECT_FALSE(script->hasFailed());
    // The first step has used the line up.
    expectErrorLine("\"ready\" never came");
    script->beforeFrame();
    EXPECT_TRUE(script->hasFailed());
}

TEST_F(ScriptTest, ReportsWhatTheJavaSideWould) {
    std::string heard;
    const engine::java::Methods native{
        {"a/B", "hear", "(ILjava/lang/String;Z)V",
         [&heard](int number, const std::string& text, bool flag) {
             heard = std::to_string(number) + text + (flag ? "+" : "-");
         }},
    };
    // The values follow the signature in order: -7 for I, seven for the string, 1 for Z as true.
    // The second step names a method that nothing defines, which fails the script.
    const auto script = load("java a/B hear (ILjava/lang/String;Z)V -7 seven 1\njava a/B see ()V\n");
    ASSERT_TRUE(script);
    script->beforeFrame();
    EXPECT_EQ(heard, "-7seven+");
    EXPECT_FALSE(script->hasFailed());
    expectErrorLine("a/B.see()V");
    script->beforeFrame();
    EXPECT_TRUE(script->hasFailed());
}

}  // namespace

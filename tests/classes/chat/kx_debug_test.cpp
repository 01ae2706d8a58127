/*
 * Pins how a typed debug line splits into command and argument, and which lines stay chat.
 */
#include "Classes/chat/kx_debug.h"

#include <gtest/gtest.h>

namespace {

// In the fourth case the dot wins over both blanks, so the 5 behind it becomes the command.
TEST(DebugCommands, ADotPartsBeforeAnUnderscoreAndThatBeforeASpace) {
    const struct {
        const char* text;
        KXDebug::Command command;
    } kCases[] = {
        {"/kxtrace info 1", {"info", "1"}},     {"/kxtrace_info 1", {"info", "1"}},
        {"/kxtrace.version", {"version", ""}},  {"/kxtrace info 1.5", {"5", ""}},
        {"/kxtracexyz kxhelp", {"kxhelp", ""}}, {"/kxtrace", {"", ""}},
    };
    for (const auto& c : kCases) EXPECT_EQ(KXDebug::parseType(c.text), c.command) << c.text;
}

TEST(DebugCommands, OtherTextsAreChat) {
    EXPECT_FALSE(KXDebug::debugCommand("/KXTRACE info 1"));
    EXPECT_FALSE(KXDebug::debugCommand(" /kxtrace"));
}

}  // namespace

/*
 * Defines C++ functions under a Java class, method name and signature, then calls them through
 * java::call and java::callVoid. A Methods object keeps its definitions for as long as it lives,
 * so the scopes in these tests decide which function a call finds. The Device tests use the
 * definitions that are there without any Methods object, and set the shared network, free space
 * and folder behind them.
 */
#include "engine/java/java_side.h"

#include <gtest/gtest.h>

#include "engine/files/package.h"
#include "engine/java/device.h"
#include "tests/support/expect_log.h"
#include "tests/support/places.h"

namespace {

namespace java = engine::java;
constexpr const char* kHelper = "com/pelk/engine/KXHelper";

TEST(JavaSide, ValuesReachTheMethodAndComeBack) {
    std::string heard;
    const java::Methods methods{
        {"a/B", "join", "(Ljava/lang/String;ZIJ)Ljava/lang/String;",
         [](const std::string& text, bool flag, int number, std::int64_t wide) {
             return text + (flag ? "+" : "-") + std::to_string(number) + "/" + std::to_string(wide);
         }},
        {"a/B", "hear", "(Ljava/lang/String;)V", [&heard](const std::string& text) { heard = text; }},
    };
    // 1 << 40 does not fit in 32 bits, so a J argument narrowed to int on the way would change the
    // text. The braces make the shift itself 64 bits wide.
    EXPECT_EQ(java::call<std::string>("a/B", "join", "(Ljava/lang/String;ZIJ)Ljava/lang/String;", "x", true, -7,
                                      std::int64_t{1} << 40),
              "x+-7/1099511627776");
    EXPECT_TRUE(java::callVoid("a/B", "hear", "(Ljava/lang/String;)V", "text"));
    EXPECT_EQ(heard, "text");
    // A null C string arrives as an empty one. The cast gives the argument the type const char*
    // instead of nullptr_t.
    EXPECT_TRUE(java::callVoid("a/B", "hear", "(Ljava/lang/String;)V", static_cast<const char*>(nullptr)));
    EXPECT_EQ(heard, "");
}

TEST(JavaSide, AMissingMethodIsLoggedAndLeavesTheDefaultToTheCaller) {
    expectErrorLine("a/B.count(I)I");
    // The call yields an empty optional, so value_or decides: 42 here.
    EXPECT_EQ(java::call<int>("a/B", "count", "(I)I", 1).value_or(42), 42);
}

TEST(JavaSide, ALaterDefinitionHidesTheEarlierOneWhileItLives) {
    // Hands on the optional itself, which lets the checks tell an answer of false from no answer.
    const auto isWifi = [] { return java::call<bool>(kHelper, "isWiFi", "()Z"); };
    EXPECT_EQ(isWifi(), true);
    {
        const java::Methods away{{kHelper, "isWiFi", "()Z", [] { return false; }}};
        EXPECT_EQ(isWifi(), false);
    }
    {
        // A null function still hides the earlier definition: the call is logged as missing and
        // does not fall back to it.
        const java::Methods missing{{kHelper, "isWiFi", "()Z", nullptr}};
        expectErrorLine("isWiFi");
        EXPECT_EQ(isWifi(), std::nullopt);
    }
    EXPECT_EQ(isWifi(), true);
}

TEST(Device, TestsSetNetworkAndFreeSpace) {
    const ScratchFolder scratch;
    engine::setWritableFolder(scratch.path());
    const auto freeSpace = [] {
        return java::call<std::int64_t>("com/pelk/engine/KXAssetsHelp", "getCurrentDirFreeMemKB", "()J");
    };
    java::setNetwork(java::Network::None);
    java::setFreeSpace(5);
    EXPECT_EQ(java::call<int>(kHelper, "getNetworkConnectedType", "()I"), 3);
    EXPECT_EQ(freeSpace(), 5);
    java::setNetwork(java::Network::Wifi);
    // An empty value takes the fixed 5 away again, and the answer must then be larger.
    java::setFreeSpace({});
    EXPECT_GT(freeSpace(), 5);
    // The setting is global and the scratch folder is about to go.
    engine::setWritableFolder("");
}

TEST(Device, OnlyWebAddressesAreOpened) {
    // The scheme decides, in either case of letters; an address without one is refused.
    const struct {
        const char* address;
        bool opened;
    } kCases[] = {{"https://example.com/a?b=c", true}, {"HTTP://example.com", true},    {"file:///etc/passwd", false},
                  {"javascript:alert(1)", false},      {"example.com; rm -r x", false}, {"", false}};
    for (const auto& c : kCases) EXPECT_EQ(java::openWebAddress(c.address), c.opened) << c.address;
}

}  // namespace

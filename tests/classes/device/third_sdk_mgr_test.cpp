/*
 * Checks both directions of the bridge between the game and the Java SDK. Calls out of the game
 * land in a Java method that the test provides; calls from Java are made with callVoid and must
 * reach the registered bridge objects or send a request.
 */
#include "Classes/device/third_sdk_mgr.h"

#include <gtest/gtest.h>

#include <optional>

#include "engine/java/java_side.h"
#include "tests/classes/net/sent_requests.h"

namespace {

namespace java = engine::java;
constexpr char kSdk[] = "com/pelk4/vRm/pelkRm";

// Stands in for all three bridges and writes to one string, so the order of the answers shows as
// well.
struct Player final : Sdk2GameBridge_Login, Sdk2GameBridge_KeyAction, Sdk2GameBridge_TwoDCode {
    void loginSdk(const std::string& uid, const std::string& token, const std::string& extra, int platform) override {
        heard += uid + "," + token + "," + extra + "," + std::to_string(platform) + " ";
    }
    void actionOK() override { heard += "film "; }
    void actionSkill(int) override {}
    void FinishTwoDCodeSdk(int result) override { heard += "code " + std::to_string(result) + " "; }
    std::string heard;
};

TEST(ThirdSdkMgr, HandsARechargeOnInTheOrderOfTheSdk) {
    std::string heard;
    const java::Methods sdk{
        {kSdk, "rechargeSdk", "(Ljava/lang/String;Ljava/lang/String;III)V",
         [&heard](const std::string& first, const std::string& second, int a, int b, int c) {
             heard = first + second + std::to_string(a) + "," + std::to_string(b) + "," + std::to_string(c);
         }},
    };
    EXPECT_TRUE(ThirdSdkMgr::sdkRecharge("A", "B", "C", 300, 1, 7));
    // The third text comes first and the second after it; the first one, "A", is not handed to
    // this method. The numbers keep their order.
    EXPECT_EQ(heard, "CB300,1,7");
}

TEST(ThirdSdkMgr, GivesAnswersToWhoeverIsRegistered) {
    const auto answer = [] {
        java::callVoid(kSdk, "reqLogin", "(Ljava/lang/String;Ljava/lang/String;I)V", "uid", "token", 5);
        java::callVoid(kSdk, "finishgettwodcode", "(I)V", 1);
        java::callVoid("com/pelk/Pelk", "reqFinish", "()V");
    };
    // Without a registered bridge the answers must simply pass by.
    answer();  // nobody is there
    Player player;
    ThirdSdkMgr::setSdkLoginBridge(&player);
    ThirdSdkMgr::setSdkTwoDBridge(&player);
    ThirdSdkMgr::setSdkaction(&player);
    answer();
    EXPECT_EQ(player.heard, "uid,token,,5 code 1 film ");
}

TEST(ThirdSdkMgr, ForgetsWhoDiesUnlessAnotherHasTakenThePlace) {
    // The optional lets the first player die in the middle of the test. Its action place is
    // emptied, but its login place already belongs to the second and must stay so.
    std::optional<Player> first(std::in_place);
    ThirdSdkMgr::setSdkaction(&*first);
    ThirdSdkMgr::setSdkLoginBridge(&*first);
    Player second;
    ThirdSdkMgr::setSdkLoginBridge(&second);
    first.reset();
    EXPECT_EQ(ThirdSdkMgr::s2gab_keyAction, nullptr);
    EXPECT_EQ(ThirdSdkMgr::s2gb_login, &second);
}

TEST(ThirdSdkMgr, ReportsOnlyAShareThatWentWell) {
    takeRequests();
    // Three results come in and a single request goes out.
    for (const int result : {0, 2, 1}) java::callVoid(kSdk, "finishshare", "(I)V", result);
    EXPECT_EQ(takeRequests(), "4A0D ");
    java::callVoid(kSdk, "sdkinitfinish", "(I)V", 2);  // no game runs
    java::callVoid(kSdk, "isrechargeSuccess", "(I)V", 1);
}

}  // namespace

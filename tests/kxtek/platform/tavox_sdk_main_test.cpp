/*
 * Checks how the voice SDK reports results to the game. The fixture registers a callback that
 * joins each command, error code and text into one string, which its tests compare. Results arrive
 * in two ways: a call from the Java side is told at once, while recording and playing are told
 * when the posted work runs.
 */
#include "kxtek/platform/android/tavox_sdk_main.h"

#include <gtest/gtest.h>

#include "engine/base/gl_thread.h"
#include "engine/java/java_side.h"

namespace {

using namespace tavoxsdk;
namespace java = engine::java;

class VoiceSdk : public testing::Test {
  protected:
    VoiceSdk() {
        sdk->registerMsgCallback([this](SdkResponseCmd what, SdkErrorCode code, const std::string& text) {
            heard += std::to_string(what) + "," + std::to_string(code) + "," + text + " ";
        });
    }
    // The SDK is a shared instance that outlives the fixture, and its callback holds this, so the
    // callback has to be replaced here.
    ~VoiceSdk() override { sdk->registerMsgCallback({}); }

    TavoxSDKMain* const sdk = TavoxSDKMain::sharedInstance();
    std::string heard;
};

TEST_F(VoiceSdk, TellsWhatHasEnded) {
    const struct {
        const char *className, *method, *told;
    } kCases[] = {
        {"GameVoiceManager", "RecordingStop", ""},
        {"GameVoiceManager", "RecordingVoiceDownloadBegin", ""},
        {"GameVoiceManager", "RecordingUploadEnd", "25"},
        {"GameVoiceManager", "RecordingVoiceDownloadEnd", "26"},
        {"GameAvatar", "setAvaterCallback", "32"},
        {"GameAvatar", "getAvaterCallback", "33"},
        {"GameVoiceManager", "RecordingVoiceOnVolume", "34"},
        {"GameVoiceManager", "RecordingPlayVoiceOnStop", "35"},
        {"GameVoiceManager", "OnReceiveVoiceText", "37"},
        {"GameVoiceManager", "OnReceiveGeoInfoText", "38"},
    };
    for (const auto& [className, method, told] : kCases) {
        heard.clear();
        const std::string path = std::string("com/qe/RecordImage/") + className;
        // Success is told as code 0 and failure as 1, so command 25 gives 25,0,{} and then
        // 25,1,{}. The methods with an empty told are still found and called, but report nothing.
        for (const bool ok : {true, false})
            EXPECT_TRUE(java::callVoid(path.c_str(), method, "(ZLjava/lang/String;)V", ok, "{}"));
        const std::string what = told;
        EXPECT_EQ(heard, what.empty() ? "" : what + ",0,{} " + what + ",1,{} ") << method;
    }
}

TEST_F(VoiceSdk, BringsARecordingBackUnderItsNumberInALaterFrame) {
    EXPECT_TRUE(sdk->startRecordVoice(7, true));
    EXPECT_TRUE(sdk->stopRecordVoice());
    EXPECT_TRUE(sdk->startPlayLocalVoice(1, nullptr));
    EXPECT_EQ(heard, "");
    engine::runPostedWork();
    // The number 7 from startRecordVoice comes back in the url and in labelid.
    EXPECT_NE(heard.find(R"(25,0,{"url":"desktop7-)"), std::string::npos) << heard;
    EXPECT_NE(heard.find(R"(37,0,{"content":"","labelid":"7"})"), std::string::npos) << heard;
    EXPECT_NE(heard.find("35,0, "), std::string::npos) << heard;
}

TEST(VoiceSdkText, NumbersEndAtTheFirstOtherCharacter) {
    // The number is 2^64 - 1, the largest that fits.
    EXPECT_EQ(TavoxSDKMain::convertJstring2Uint64("18446744073709551615x2"), 18446744073709551615u);
    EXPECT_EQ(TavoxSDKMain::convertJstring2Uint64("x2"), 0u);
}

}  // namespace

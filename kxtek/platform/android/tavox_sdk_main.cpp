/*
 * Passes commands for voice messages, avatars and location on to two Java classes and brings their
 * results back to the game. The bool of a command speaks of the call alone. What came of it
 * arrives later through the methods in kNative, most of which attach an SdkResponseCmd and go to
 * the shared object. Its report() logs the result and hands it to callback_, which has to be
 * registered by then, as results aren't kept.
 */
#include "kxtek/platform/android/tavox_sdk_main.h"

#include <cstdlib>

#include "engine/base/log.h"
#include "engine/java/java_side.h"

namespace java = engine::java;

namespace tavoxsdk {
namespace {

constexpr char kVoice[] = "com/qe/RecordImage/GameVoiceManager";
constexpr char kAvatar[] = "com/qe/RecordImage/GameAvatar";

// What the Java side calls: whether it went well, and a text.

constexpr char kResult[] = "(ZLjava/lang/String;)V";

// The command is a template argument, not a captured value, so each use is a plain function with
// just the two parameters that kResult describes. Java's call of OnReceiveVoiceText, for example,
// runs report<kVoiceText> and arrives as command 37.
template <SdkResponseCmd what>
void report(bool ok, const std::string& text) {
    TavoxSDKMain::sharedInstance()->report(what, ok, text);
}

// Names and signatures must match the Java side letter for letter, "Avater" included. The first
// two entries end in the log and never reach the callback.
const java::Methods kNative{
    {kVoice, "RecordingStop", kResult, [](bool, const std::string&) { engine::logInfo("TavoxSDK: recorded"); }},
    {kVoice, "RecordingVoiceDownloadBegin", kResult,
     [](bool, const std::string&) { engine::logInfo("TavoxSDK: a download begins"); }},
    {kVoice, "RecordingUploadEnd", kResult, report<kRecordingUploaded>},
    {kVoice, "RecordingVoiceDownloadEnd", kResult, report<kVoiceDownloaded>},
    {kVoice, "RecordingVoiceOnVolume", kResult, report<kRecordingVolume>},
    {kVoice, "RecordingPlayVoiceOnStop", kResult, report<kPlayingStopped>},
    {kVoice, "OnReceiveVoiceText", kResult, report<kVoiceText>},
    {kVoice, "OnReceiveGeoInfoText", kResult, report<kLocation>},
    {kAvatar, "setAvaterCallback", kResult, report<kAvatarUploaded>},
    {kAvatar, "getAvaterCallback", kResult, report<kAvatarDownloaded>},
};

}  // namespace

TavoxSDKMain* TavoxSDKMain::sharedInstance() {
    static auto* const sdk = new TavoxSDKMain;  // the Java side may call until the very end
    return sdk;
}

void TavoxSDKMain::setParams(const std::string& uploadAddress, const char* serviceKey) {
    java::callVoid(kVoice, "SetParams", "(Ljava/lang/String;Ljava/lang/String;)V", uploadAddress, serviceKey);
}

bool TavoxSDKMain::startRecordVoice(unsigned index, bool flag) {
    return java::callVoid(kVoice, "startRecordWithIndex", "(IZ)V", index, flag);
}
bool TavoxSDKMain::stopRecordVoice() { return java::callVoid(kVoice, "stopRecording", "()V"); }
bool TavoxSDKMain::cancelRecordedVoice() { return java::callVoid(kVoice, "cancelRecordingVoice", "()V"); }
bool TavoxSDKMain::startPlayLocalVoice(unsigned index, const char* path) {
    return java::callVoid(kVoice, "startPlayingWithIndex", "(ILjava/lang/String;)V", index, path);
}
bool TavoxSDKMain::stopPlayLocalVoice() { return java::callVoid(kVoice, "stopPlayingFile", "()V"); }
bool TavoxSDKMain::startVoiceToText() { return java::callVoid(kVoice, "startVoiceToText", "()V"); }
bool TavoxSDKMain::stopVoiceToText() { return java::callVoid(kVoice, "stopVoiceToText", "()V"); }
bool TavoxSDKMain::startQueryGeoInfo() { return java::callVoid(kVoice, "startQueryGeoInfo", "()V"); }
bool TavoxSDKMain::setAvater(unsigned uid, int value) {
    return java::callVoid(kAvatar, "setAvaterWithUid", "(II)V", uid, value);
}
bool TavoxSDKMain::getAvater(unsigned uid, int value, const char* text) {
    return java::callVoid(kAvatar, "GetAvaterWithUid", "(IILjava/lang/String;)V", uid, value, text);
}

std::int64_t TavoxSDKMain::GetEVOEObject() {
    return java::call<std::int64_t>(kVoice, "GetIntance", "()Lcom/pelk/voice/VoiceChannelEngine;").value_or(0);
}

std::uint64_t TavoxSDKMain::convertJstring2Uint64(const std::string& text) {
    // Reading stops at the first character that isn't a digit: "123abc" gives 123, and a text
    // without a leading number gives 0. A number too large for 64 bits gives the largest one.
    return std::strtoull(text.c_str(), nullptr, 10);
}

void TavoxSDKMain::report(SdkResponseCmd what, bool ok, const std::string& text) const {
    engine::logInfo("TavoxSDK: %d %s", what, ok ? "is done" : "has failed");
    // The flag turns into a code where success is 0, so true becomes kSuccess. While no callback
    // is registered, the log line above is all that remains of a result.
    if (callback_) callback_(what, ok ? kSuccess : kFailure, text);
}

}  // namespace tavoxsdk

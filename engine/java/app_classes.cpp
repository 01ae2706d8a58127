// The app's own Java classes as the desktop has them: a platform with an account for each way to log in, where no real
// money moves; films without pictures; web pages in the user's browser; voice messages that are as long as their
// recording took, and silent. Answers come in a later frame.

#include <algorithm>
#include <atomic>
#include <cstdlib>

#include "engine/base/clock.h"
#include "engine/base/gl_thread.h"
#include "engine/base/log.h"
#include "engine/java/device.h"
#include "engine/java/film.h"
#include "engine/java/java_side.h"
#include "engine/java/stand_in_payment.h"

namespace engine::java {
namespace {

constexpr char kSdk[] = "com/pelk4/vRm/pelkRm";
constexpr char kActivity[] = "com/pelk/Pelk";
constexpr char kUpdater[] = "com/pelk/tools/KXUpdate";
constexpr char kWebView[] = "com/pelk/tools/JXWebView";
constexpr char kVoice[] = "com/qe/RecordImage/GameVoiceManager";

constexpr char kNothing[] = "()V";
constexpr char kNumber[] = "(I)V";
constexpr char kAsksText[] = "()Ljava/lang/String;";
constexpr char kText[] = "(Ljava/lang/String;)V";
constexpr char kFiveTexts[] =
    "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V";

using Text = const std::string&;

/// Calls a native method, if the layers above have it.
template <class... Arguments>
void answer(const char* className, const char* method, const char* signature, const Arguments&... arguments) {
    postToGLThread([=] {
        if (isDefined(className, method, signature)) callVoid(className, method, signature, arguments...);
    });
}

std::string noText() { return {}; }
void ignore() {}
void ignoreNumber(int) {}
void ignoreFiveTexts(Text, Text, Text, Text, Text) {}

// ---- The platform's SDK ----

void logIn(int way) {
    const std::string user = "desktop" + std::to_string(way);
    answer(kSdk, "reqLogin", "(Ljava/lang/String;Ljava/lang/String;I)V", user, user, 0);
}

std::atomic<long> playingRole = 0;

void noteRole(Text roleId, Text, Text, Text, Text) { playingRole = std::atol(roleId.c_str()); }

void pay(Text product, Text, int, int, int) {
    const PaymentResult result = payAtStandIn(playingRole, std::atol(product.c_str()));
    answer(kSdk, "isrechargeSuccess", kNumber, result);
}

/// The platform's forum and group are pages of the site that PELK_PLATFORM_SITE names.
void showPlatformPage(const char* page) {
    if (const char* const site = std::getenv("PELK_PLATFORM_SITE"))
        openWebAddress(std::string(site) + page);
    else
        logInfo("the platform has no site, and no %s", page);
}

const Methods kPlatform{
    {kSdk, "loginSDKRM", kNumber, logIn},
    {kSdk, "switchAccount", kNothing, ignore},
    {kSdk, "isswitchAccount", "()I", [] { return 0; }},
    {kSdk, "openBBSGame", kNothing, [] { showPlatformPage("forum.php"); }},
    {kSdk, "joinQQGroup", kNothing, [] { showPlatformPage("group.html"); }},
    {kSdk, "rechargeSdk", "(Ljava/lang/String;Ljava/lang/String;III)V", pay},
    {kSdk, "isTencentRecharge", "()I", [] { return 0; }},
    {kSdk, "loginOkGame", kFiveTexts, noteRole},
    {kSdk, "createRoleGame", kFiveTexts, ignoreFiveTexts},
    {kSdk, "roleLevelUpGame", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;I)V",
     [](Text, Text, Text, Text, int) {}},
    {kSdk, "shareGame", "(Ljava/lang/String;Ljava/lang/String;I)V", [](Text, Text, int) {}},
    {kSdk, "setZoneId", kNumber, ignoreNumber},
    {kSdk, "getlongitude", kAsksText, noText},
    {kSdk, "getlatitude", kAsksText, noText},
    {kSdk, "getcityname", kAsksText, noText},
    {kSdk, "getIDFA", kAsksText, noText},
    {kSdk, "quitSDK", kNothing, ignore},
    {kSdk, "getorsettencentinfo", kNumber, ignoreNumber},
};

// ---- Films and web pages ----

/// Without the first flag the game is also told when the film begins.
void playVideo(Text file, bool onlyEnd, bool) {
    logInfo("video: %s", file.c_str());
    if (!onlyEnd) answer(kActivity, "reqFinish", kNothing);
    showFilm(file, [] { answer(kActivity, "reqFinish", kNothing); });
}

const Methods kShows{
    {kActivity, "playVideo", "(Ljava/lang/String;ZZ)V", playVideo},
    {kActivity, "stopCG", kNothing, stopFilm},
    {"com/pelk/tools/ObjCallsURL", "openURL", kText, openWebAddress},
    {kWebView, "getJXWebView", "()Ljava/lang/Object;", [] { return std::int64_t{1}; }},
    {kWebView, "displayWebView", "(IIII)V", [](std::int64_t, int, int, int, int) {}},
    {kWebView, "updateURL", kText, [](std::int64_t, Text url) { openWebAddress(url); }},
    {kWebView, "removeWebView", kNothing, [](std::int64_t) {}},
};

// ---- Updates ----

/// The user gets the new version from his browser. Whether he installs it is his affair.
void updateApk(Text url) {
    openWebAddress(url);
    answer(kUpdater, "updateFinish", kNumber, 0);
}

const Methods kUpdates{
    {kUpdater, "updateApk", kText, updateApk},
    {"com/pelk/tools/DownLoadResources", "startCheckDownLoadState", kNothing, ignore},  // nothing falls asleep here
};

// ---- Voice messages ----

std::atomic<int> recording;                // its number; 0 when none is under way
std::atomic<std::int64_t> recordingSince;  // on the steady clock

void record(int number, bool) {
    recordingSince = clock::steadyMilliseconds();
    recording = number;
}

constexpr char kVoiceResult[] = "(ZLjava/lang/String;)V";

void tellVoice(const char* method, Text text) { answer(kVoice, method, kVoiceResult, true, text); }

void stopRecording() {
    const int number = recording.exchange(0);
    if (number == 0) return;
    const std::string label = "\"labelid\":\"" + std::to_string(number) + "\"}";
    const std::string seconds = std::to_string((clock::steadyMilliseconds() - recordingSince) / 1000);
    tellVoice("RecordingUploadEnd", "{\"url\":\"desktop" + std::to_string(number) + "-" + seconds +
                                        "\",\"duration\":\"" + seconds + "\"," + label);
    tellVoice("OnReceiveVoiceText", "{\"content\":\"\"," + label);
}

constexpr std::int64_t kSilence = -1;
std::int64_t playingUntil = kSilence;  // on the steady clock; of the GL thread

void watchPlaying() {
    if (playingUntil == kSilence) return;
    if (clock::steadyMilliseconds() < playingUntil) return postToGLThread(watchPlaying);
    playingUntil = kSilence;
    if (isDefined(kVoice, "RecordingPlayVoiceOnStop", kVoiceResult))
        callVoid(kVoice, "RecordingPlayVoiceOnStop", kVoiceResult, true, std::string());
}

/// The id of a recording ends in "-" and its seconds.
void play(int, Text id) {
    const std::int64_t seconds = std::clamp(std::strtol(id.c_str() + (id.rfind('-') + 1), nullptr, 10), 0L, 60L);
    postToGLThread([seconds] {
        playingUntil = clock::steadyMilliseconds() + 1000 * seconds;
        watchPlaying();
    });
}

void stopPlaying() {
    postToGLThread([] { playingUntil = std::min<std::int64_t>(playingUntil, 0); });
}

const Methods kVoiceMessages{
    {kVoice, "SetParams", "(Ljava/lang/String;Ljava/lang/String;)V", [](Text, Text) {}},
    {kVoice, "startRecordWithIndex", "(IZ)V", record},
    {kVoice, "stopRecording", kNothing, stopRecording},
    {kVoice, "cancelRecordingVoice", kNothing, [] { recording = 0; }},
    {kVoice, "startPlayingWithIndex", "(ILjava/lang/String;)V", play},
    {kVoice, "stopPlayingFile", kNothing, stopPlaying},
};

}  // namespace
}  // namespace engine::java

/*
 * Runs the voice SDK for the game and keeps a record of each recording until its chat line is
 * sent. The GL thread queues commands, which workers pass to the SDK; results return through
 * callBack() as JSON whose label finds the record. The uploaded file and the spoken words arrive
 * separately, and checkSendVoice() gives the record to the delegate once it has what it needs. A
 * recording that is cancelled, fails or is too short loses its record. Playing has no record, only
 * a flag that lasts until the end is reported.
 */
#include "Classes/chat/voice/voice_chat_sdk_mgr.h"

#include <json/json.h>

#include <algorithm>
#include <cstdlib>

#include "Classes/device/game_sound_system.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/lasting.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "engine/base/gl_thread.h"
#include "kxtek/files/json.h"

using tavoxsdk::TavoxSDKMain;

namespace {

const ForgottenWith kRecordingsOfRole{Lifetime::Role, [] {
                                          // Asks first, so that forgetting does not create the
                                          // manager and start the SDK.
                                          if (VoiceChatSdkMgr::isDelegateWork())
                                              VoiceChatSdkMgr::getInstance()->clearAllRecordData();
                                      }};

std::string voiceSetting(const char* key) {
    return KXUtilExt::getInstance()->getStringByConfig("voice", "VOICE", key, "");
}

/// A result of the SDK. It may write numbers as texts.
class SdkResult {
  public:
    explicit SdkResult(const std::string& json) : members_(parserJsonToValue(json)) {}

    [[nodiscard]] std::string text(const char* name) const {
        const bool isThere = members_.isObject() && (members_[name].isString() || members_[name].isNumeric());
        return isThere ? members_[name].asString() : "";
    }
    [[nodiscard]] std::string word(const char* name) const {
        constexpr char kBlanks[] = " \t\r\n";
        std::string value = text(name);
        // For a text of blanks only, the search gives npos, and npos + 1 is 0, so all of it goes.
        value.erase(value.find_last_not_of(kBlanks) + 1);
        return value.erase(0, value.find_first_not_of(kBlanks));
    }
    [[nodiscard]] int number(const char* name) const {
        // Gives 0 for a missing value or one that is no number, and 12 for "12.5".
        return static_cast<int>(std::strtol(text(name).c_str(), nullptr, 10));
    }
    [[nodiscard]] u32 label() const { return static_cast<u32>(number("labelid")); }

  private:
    const Json::Value members_;
};

}  // namespace

VoiceChatSdkMgr* VoiceChatSdkMgr::getInstance() {
    if (!instance_) instance_ = new VoiceChatSdkMgr;  // workers and the SDK may call until the very end
    return instance_;
}

VoiceChatSdkMgr::VoiceChatSdkMgr()
    : filePrefix_(voiceSetting("FilePrefix")), needTranslate_(PublicConst::getInstance()->getTranslate()) {
    if (filePrefix_.empty()) filePrefix_ = filePrefixOf(voiceSetting("UploadAddress"));
    TavoxSDKMain& sdk = *TavoxSDKMain::sharedInstance();
    sdk.initSDK("", "", nullptr);
    sdk.registerMsgCallback(std::bind_front(&VoiceChatSdkMgr::callBack, this));
    sdk.setParams(voiceSetting("UploadAddress"), voiceSetting("ServiceKey").c_str());
}

// ---- Commands ----

void VoiceChatSdkMgr::command(const char* name, Command what) {
    {
        const std::lock_guard lock(commandsLock_);
        commands_.push_back(std::move(what));
    }
    KXThread::getInstance()->run(this, name, /*autoDelete=*/false, 0);
}

/// Workers may overtake each other, so each takes what is oldest.
void VoiceChatSdkMgr::run(const std::string&) {
    // This lock comes before the queue is taken, so one batch is carried out whole before another
    // worker takes the next. commandsLock_ is let go before the SDK runs, so command() need not
    // wait for it.
    const std::lock_guard sdkLock(sdkLock_);
    std::unique_lock lock(commandsLock_);
    const std::deque<Command> commands = std::exchange(commands_, {});
    lock.unlock();
    for (const Command& next : commands) next(*TavoxSDKMain::sharedInstance());
}

// ---- Recording ----

void VoiceChatSdkMgr::setRecordState(bool on) {
    if (on == recordState_) return;
    recordState_ = on;
    if (on)
        GameSetData::setVoiceOffTemp();
    else
        GameSetData::setVoiceLastState();
}

void VoiceChatSdkMgr::pressRecording(int channelIndex, std::string partner) {
    // The counter starts at 1 and rises first, so the first label is 2, and the 0 of a result
    // without a label finds no record.
    RecordData& record = records_[++labelCounter_] = {};
    record.labelId = labelCounter_;
    record.channelIndex = channelIndex;
    record.partner = std::move(partner);
    setRecordState(true);
    command("record", [label = labelCounter_](TavoxSDKMain& sdk) { sdk.startRecordVoice(label, true); });
}

void VoiceChatSdkMgr::endRecording() {
    // With a delegate the record state is left for it to change; without one it ends here.
    if (delegate_) return delegate_->setOnRecordOver();
    setRecordState(false);
}

void VoiceChatSdkMgr::releaseSend() {
    if (!recordState_) return;
    endRecording();
    command("stoprecord", &TavoxSDKMain::stopRecordVoice);
}

void VoiceChatSdkMgr::cancelSend() {
    if (!recordState_) return;
    endRecording();
    // The newest label is the one that runs. Once its record is gone, late results of the SDK find
    // nothing.
    records_.erase(labelCounter_);
    command("cancelrecord", &TavoxSDKMain::cancelRecordedVoice);
}

const RecordData* VoiceChatSdkMgr::getAvaliableVoice() const {
    for (const auto& [label, record] : records_)
        if (!record.content.empty()) return &record;
    return nullptr;
}

// ---- Playing ----

std::string VoiceChatSdkMgr::filePrefixOf(const std::string& uploadAddress) {
    const std::size_t scheme = uploadAddress.find("://");
    const std::size_t host = scheme == std::string::npos ? 0 : scheme + 3;
    const std::size_t end = std::min(uploadAddress.find_first_of("/?#", host), uploadAddress.size());
    return end > host ? uploadAddress.substr(0, end) + "/" : "";
}

bool VoiceChatSdkMgr::isRecordingOfService(const std::string& fileId) const {
    // Every text starts with an empty prefix, so without one all ids are refused.
    return !filePrefix_.empty() && fileId.starts_with(filePrefix_) && fileId.find("..") == std::string::npos;
}

void VoiceChatSdkMgr::playVoice(const std::string& fileId) {
    setIsPlaying(true);
    GameSoundSystem::getInstance()->startPlayRecordVoice();
    command("playvoice", [this, fileId](TavoxSDKMain& sdk) {
        // This runs on a worker, but endPlay() speaks to the delegate and the game's sound, so it
        // is posted to the GL thread.
        if (!sdk.startPlayLocalVoice(1, fileId.c_str())) engine::postToGLThread([this] { endPlay(); });
    });
}

void VoiceChatSdkMgr::stopPlay() {
    if (!isPlaying_) return;
    GameSoundSystem::getInstance()->stopPlayRecordVoice();
    command("stopvoice", &TavoxSDKMain::stopPlayLocalVoice);
}

void VoiceChatSdkMgr::endPlay() {
    // The delegate still finds IsPlaying() true during its call.
    if (delegate_) delegate_->setOnPlayCompleted();
    GameSoundSystem::getInstance()->stopPlayRecordVoice();
    setIsPlaying(false);
}

// ---- Results ----

void VoiceChatSdkMgr::callBack(tavoxsdk::SdkResponseCmd what, tavoxsdk::SdkErrorCode error, const std::string& text) {
    const bool done = error == tavoxsdk::kSuccess;
    if (what == tavoxsdk::kRecordingUploaded) processRecordMsg(text, done);
    if (what == tavoxsdk::kVoiceText) processVoiceText(text, done);
    if (what == tavoxsdk::kPlayingStopped || (what == tavoxsdk::kVoiceDownloaded && !done)) endPlay();
}

void VoiceChatSdkMgr::processRecordMsg(const std::string& json, bool uploaded) {
    const SdkResult result(json);
    // Without a label the failure is taken to be that of the running recording.
    if (!uploaded && result.text("labelid").empty()) {
        if (!records_.empty()) warn(kVoiceUnavailable);
        return cancelSend();
    }
    const auto record = records_.find(result.label());
    if (record == records_.end()) return;
    if (!uploaded) warn(kVoiceUnavailable);
    if (uploaded && result.number("duration") > 0) {
        record->second.url = result.word("url");
        record->second.duration = result.number("duration");
        return checkSendVoice(record->second);
    }
    records_.erase(record);
    // Only the newest can still be running; for an older label this would stop a different
    // recording.
    if (result.label() == labelCounter_) cancelSend();
    if (uploaded && delegate_) delegate_->setOnTimeShort();
}

/// A failure may not say whose it is: then it is the oldest that waits for its words.
void VoiceChatSdkMgr::processVoiceText(const std::string& json, bool understood) {
    const SdkResult result(json);
    const auto waits = [](const auto& record) { return record.second.text.empty(); };
    const auto record = understood || !result.text("labelid").empty() ? records_.find(result.label())
                                                                      : std::ranges::find_if(records_, waits);
    if (record == records_.end()) return;
    const std::string said = understood ? result.text("content") : "";
    // Without words the dots keep text from staying empty, or checkSendVoice() would go on waiting
    // for it.
    record->second.text = said.empty() ? "..." : said;
    checkSendVoice(record->second);
}

void VoiceChatSdkMgr::checkSendVoice(RecordData& record) {
    // When words are needed, whichever result comes first finds the other field empty and returns;
    // the second passes.
    if (record.url.empty() || (record.text.empty() && needTranslate_)) return;
    if (delegate_) delegate_->setOnResult(record, /*complete=*/true);
}

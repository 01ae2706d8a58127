#pragma once

#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <string>

#include "Classes/ui/kit/text.h"
#include "kxtek/base/int_types.h"
#include "kxtek/platform/android/tavox_sdk_main.h"
#include "kxtek/platform/kx_thread.h"

inline constexpr TextId kVoiceUnavailable{6, 603};

/// A recording, from the press of the button until it is sent.
struct RecordData {
    u32 labelId = 0;  // the SDK names it in its results
    int channelIndex = 0;
    std::string partner;  // on the private channel
    int duration = 0;     // seconds
    std::string url;
    std::string text;     // what was said
    std::string content;  // the chat line; not empty when it is ready to go
};

/// Hears how recordings and plays go, on the GL thread.
class VoiceChatDelegate {
  public:
    virtual void setOnRecordOver() {}
    virtual void setOnTimeUp() {}
    virtual void setOnTimeShort() {}
    virtual void setOnResult(RecordData&, bool /*complete*/) {}
    /// All results of the recording are there.
    virtual void setOnEndOfSpeech(RecordData&) {}
    virtual void setOnPlayCompleted() {}

    // File, seconds and words of the recording that setOnSend() has told of.
    void setVSDKVoiceId(std::string fileId) { vsdkVoiceId_ = std::move(fileId); }
    void setVSDKVoiceTime(std::string seconds) { vsdkVoiceTime_ = std::move(seconds); }
    void setVSDKVoiceContent(std::string words) { vsdkVoiceContent_ = std::move(words); }

    // Only kept: nothing in the game calls these.
    [[nodiscard]] const std::string& getVSDKVoiceId() const { return vsdkVoiceId_; }
    [[nodiscard]] const std::string& getVSDKVoiceTime() const { return vsdkVoiceTime_; }
    [[nodiscard]] const std::string& getVSDKVoiceContent() const { return vsdkVoiceContent_; }
    virtual void setOnStartRecord() {}
    /// A recording is uploaded, and its words are still to come.
    virtual void setOnSend(const std::string& /*fileId*/, int /*seconds*/) {}

  protected:
    ~VoiceChatDelegate() = default;

  private:
    std::string vsdkVoiceId_;
    std::string vsdkVoiceTime_;
    std::string vsdkVoiceContent_;
};

/// Drives the voice SDK: records, gathers the results of a recording, and plays. The game is silent meanwhile. All of
/// it is for the GL thread; the SDK gets its commands from a worker, in their order.
///
/// The section VOICE of "config/voice.ini" has the service's UploadAddress and ServiceKey. It may have the FilePrefix
/// with which the ids of its recordings begin, when they don't lie at the host that takes them.
class VoiceChatSdkMgr final : private Runnable {
  public:
    /// Made on first use.
    [[nodiscard]] static VoiceChatSdkMgr* getInstance();
    [[nodiscard]] static bool isDelegateWork() { return instance_ && instance_->delegate_; }

    void setDelegate(VoiceChatDelegate* delegate) { delegate_ = delegate; }  // not held
    [[nodiscard]] VoiceChatDelegate* getDelegate() const { return delegate_; }
    [[nodiscard]] bool getInitedState() const { return initedState_; }
    /// Set: the overlay ends the recording with its next frame.
    [[nodiscard]] bool getIsTimeUp() const { return isTimeUp_; }
    void setIsTimeUp(bool on) { isTimeUp_ = on; }

    void pressRecording(int channelIndex, std::string partner = {});
    // Both do nothing unless a recording runs.
    void releaseSend();
    void cancelSend();
    /// A change silences the game, or lets it sound again.
    void setRecordState(bool on);
    [[nodiscard]] bool getRecordState() const { return recordState_; }
    /// Hands it to the delegate, if it waits for nothing more.
    void checkSendVoice(RecordData& record);
    /// The oldest that is ready to go, or null. It lives until it is deleted.
    [[nodiscard]] const RecordData* getAvaliableVoice() const;
    void deleteRecordDataById(u32 labelId) { records_.erase(labelId); }
    void deleteRecordsFor(int channelIndex) {
        std::erase_if(records_, [=](const auto& record) { return record.second.channelIndex == channelIndex; });
    }
    void clearAllRecordData() { records_.clear(); }

    /// The SDK opens whatever it is given, so no other id may reach it.
    [[nodiscard]] bool isRecordingOfService(const std::string& fileId) const;
    /// "http://host:80/up.php" gives "http://host:80/"; empty without a host.
    [[nodiscard]] static std::string filePrefixOf(const std::string& uploadAddress);
    void playVoice(const std::string& fileId);
    void stopPlay();
    void setIsPlaying(bool on) { isPlaying_ = on; }
    [[nodiscard]] bool IsPlaying() const { return isPlaying_; }  // until the SDK has told the end

    void callBack(tavoxsdk::SdkResponseCmd what, tavoxsdk::SdkErrorCode error, const std::string& text);

    // Only kept: nothing in the game calls these.
    void setInitedState(bool on) { initedState_ = on; }
    /// Whether a recording waits for its words in writing.
    [[nodiscard]] bool getNeedTranslate() const { return needTranslate_; }
    void setNeedTranslate(bool on) { needTranslate_ = on; }

  private:
    using Command = std::function<void(tavoxsdk::TavoxSDKMain&)>;

    VoiceChatSdkMgr();
    void command(const char* name, Command what);
    void run(const std::string& name) override;

    void endRecording();
    void processRecordMsg(const std::string& json, bool uploaded);
    void processVoiceText(const std::string& json, bool understood);
    void endPlay();

    inline static VoiceChatSdkMgr* instance_ = nullptr;

    VoiceChatDelegate* delegate_ = nullptr;
    std::map<u32, RecordData> records_;
    std::string filePrefix_;
    u32 labelCounter_ = 1;
    bool needTranslate_;
    bool isTimeUp_ = false;
    bool recordState_ = false;
    bool initedState_ = true;
    bool isPlaying_ = false;

    std::mutex commandsLock_;
    std::deque<Command> commands_;
    std::mutex sdkLock_;  // held by the worker that carries one out
};

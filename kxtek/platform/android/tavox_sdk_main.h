#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace tavoxsdk {

/// What the SDK has finished.
enum SdkResponseCmd {
    kRecordingUploaded = 25,
    kVoiceDownloaded = 26,
    kAvatarUploaded = 32,
    kAvatarDownloaded = 33,
    kRecordingVolume = 34,
    kPlayingStopped = 35,
    kVoiceText = 37,  // JSON: "content" is what was said, "labelid" the number of its recording
    kLocation = 38,
};
enum SdkErrorCode { kSuccess = 0, kFailure = 1 };

/// The SDK for voice messages, in the app's Java side. Commands may come from any thread; those that answer with a bool
/// say whether the SDK has such a command, and its results come later, on the GL thread.
class TavoxSDKMain {
  public:
    using Callback = std::function<void(SdkResponseCmd, SdkErrorCode, const std::string& text)>;

    static TavoxSDKMain* sharedInstance();

    void initSDK(const std::string& /*unused*/, const std::string& /*unused*/, const char* /*unused*/) {}
    /// Hears all results, in place of the one before.
    void registerMsgCallback(const Callback& callback) { callback_ = callback; }
    void setParams(const std::string& uploadAddress, const char* serviceKey);

    bool startRecordVoice(unsigned index, bool flag);
    bool stopRecordVoice();
    bool cancelRecordedVoice();
    bool startPlayLocalVoice(unsigned index, const char* path);
    bool stopPlayLocalVoice();

    /// For the Java side.
    void report(SdkResponseCmd what, bool ok, const std::string& text) const;

    // Only kept: nothing in the game calls these.
    bool startVoiceToText();
    bool stopVoiceToText();
    bool startQueryGeoInfo();
    bool setAvater(unsigned uid, int value);
    bool getAvater(unsigned uid, int value, const char* text);
    /// The voice engine of the Java side; 0 when it has none.
    [[nodiscard]] static std::int64_t GetEVOEObject();
    /// The decimal number that the text begins with.
    [[nodiscard]] static std::uint64_t convertJstring2Uint64(const std::string& text);

  private:
    TavoxSDKMain() = default;

    Callback callback_;
};

}  // namespace tavoxsdk

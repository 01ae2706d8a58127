#pragma once

/// Records and sends voice messages.
class VoiceChatSdkMgr {
  public:
    /// Null while the SDK doesn't work.
    [[nodiscard]] static VoiceChatSdkMgr* getInstance() { return instance_; }
    [[nodiscard]] virtual bool getRecordState() const = 0;  // whether it records
    virtual void cancelSend() = 0;                          // the recording goes nowhere
    virtual void stopPlay() = 0;
    virtual void clearAllRecordData() = 0;

  protected:
    ~VoiceChatSdkMgr() = default;
    inline static VoiceChatSdkMgr* instance_ = nullptr;
};

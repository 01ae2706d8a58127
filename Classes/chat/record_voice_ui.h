#pragma once

/// What lies over the screen while a voice message is recorded.
class RecordVoiceUI {
  public:
    /// Null when there is none and none is to be made.
    [[nodiscard]] static RecordVoiceUI* getInstance(bool /*create*/) { return instance_; }
    /// Its animation and its hint; (0, 0) at rest.
    virtual void changeYuYinState(int state, int extra) = 0;
    virtual void releaseVoiceUI() = 0;

  protected:
    ~RecordVoiceUI() = default;
    inline static RecordVoiceUI* instance_ = nullptr;
};

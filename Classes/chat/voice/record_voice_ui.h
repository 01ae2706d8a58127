#pragma once

#include <optional>

#include "Classes/chat/chat_message.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

class FrameEffectNode;
struct RecordData;

/// What lies over the screen while a voice message is recorded. It lives as long as the game's scene, and its frames
/// also send finished recordings and play the voices that wait.
class RecordVoiceUI : public PanelPart {
  public:
    enum State { kIdle, kRecording, kReleaseToCancel, kTooShort, kTimeUp };

    /// Null when there is none and none is to be made, and outside the game.
    [[nodiscard]] static RecordVoiceUI* getInstance(bool create);
    /// Takes the overlay away; a recording that runs goes nowhere.
    static void cancelRecording();
    ~RecordVoiceUI() override;

    /// The two hints go away by themselves.
    void changeYuYinState(State state);
    void showVolumeEffect();
    /// From 9 to 0, while a recording runs.
    void showCountdown(int seconds);
    void countDownHide();
    void releaseVoiceUI();

    void setSendChannel(int channel) { sendChannel_ = channel; }

    // These show with the next frame.
    void setYuyinState(State state) { yuyinState_ = state; }
    void setCountDownTime(int seconds) { countDownTime_ = seconds; }
    void setVolumeLevel(int level) { volumeLevel_ = level; }

    bool init() override;
    void update(float dt) override;

    // Only kept: nothing in the game calls this.
    /// The index of the channel that the rooms' button records for.
    [[nodiscard]] int getSendChannel() const { return sendChannel_; }

  private:
    enum Row { kMicrophoneRow, kVolumeRow, kCancelRow, kTooShortRow, kTimeUpRow };

    RecordVoiceUI() = default;
    void createVolumeEffect();
    void play(Row row);
    void doSendChat(const RecordData& record);

    inline static RecordVoiceUI* instance_ = nullptr;

    FrameEffectNode* animation_ = nullptr;  // a child of the holder, once it was needed
    Row row_ = kMicrophoneRow;
    Timer hintEnd_;
    Timer countdownEnd_;
    int sendChannel_ = kWorldChannel;
    std::optional<State> yuyinState_;
    std::optional<int> countDownTime_;
    std::optional<int> volumeLevel_;
};

/*
 * Shows the state of a voice recording as one looping animation plus a countdown digit, and does
 * the per-frame work around it. Wishes left by the setters wait in optionals until update() takes
 * them, while direct calls to changeYuYinState() show at once. update() also ends a recording
 * whose time is up and sends the finished ones. Closing goes through releaseVoiceUI(), which
 * resets picture, digit and timers.
 */
#include "Classes/chat/voice/record_voice_ui.h"

#include "Classes/chat/chat_data.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/helper/scene_layers.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/nodes/digit_label.h"

namespace {

const PanelLayout kRecordingOverlayLayout{"pelk_mainui/ui_liaotian_yuyin_2.gui.xml", {"lkdi", "yuyin4"}};
constexpr char kOverlayHolder[] = "yuyin4";
constexpr float kOverlayLift = 100;
constexpr float kHintSeconds = 1.2f;
constexpr float kOverlayFrameSeconds = 0.05f;
enum OverlayTag { kOverlayAnimationTag = 1, kOverlayDigitTag };

}  // namespace

RecordVoiceUI* RecordVoiceUI::getInstance(bool create) {
    if (!instance_ && create && running::panels()) {
        instance_ = initPanel(new RecordVoiceUI);
        if (instance_) running::panels()->getManageNode()->addChild(instance_, kStripLayer);
    }
    if (instance_) instance_->setVisible(true);
    return instance_;
}

RecordVoiceUI::~RecordVoiceUI() {
    if (instance_ == this) instance_ = nullptr;
}

void RecordVoiceUI::cancelRecording() {
    if (instance_) instance_->releaseVoiceUI();
    // Asked first so that cancelling does not create the manager, whose constructor starts the
    // SDK.
    if (VoiceChatSdkMgr::isDelegateWork()) VoiceChatSdkMgr::getInstance()->cancelSend();
}

bool RecordVoiceUI::init() {
    if (!openPart(kRecordingOverlayLayout)) return false;
    getSurface()->setforceDisableAllTouch(true);
    ui["lkdi"].disable().show();
    ui.moveTo(ui.position().x, ui.position().y - kOverlayLift);
    scheduleUpdate();
    return true;
}

void RecordVoiceUI::update(float dt) {
    ChatData::getInstance()->playList(dt);
    VoiceChatSdkMgr& voice = *VoiceChatSdkMgr::getInstance();
    if (voice.getIsTimeUp()) {
        voice.releaseSend();
        if (VoiceChatDelegate* const delegate = voice.getDelegate()) delegate->setOnTimeUp();
        voice.setIsTimeUp(false);
    }
    // One recording is sent per frame, the oldest first. It is deleted afterwards, or the next
    // frame would send it again.
    if (const RecordData* const record = voice.getAvaliableVoice()) {
        doSendChat(*record);
        voice.deleteRecordDataById(record->labelId);
    }
    // Each wish is emptied as it is taken, so it shows once, and the last of several set between
    // two frames wins. The countdown goes before the state so that a too-short hint of the same
    // frame removes its digit.
    if (const auto seconds = std::exchange(countDownTime_, {})) showCountdown(*seconds);
    if (const auto state = std::exchange(yuyinState_, {})) changeYuYinState(*state);
    if (std::exchange(volumeLevel_, {})) showVolumeEffect();
}

void RecordVoiceUI::doSendChat(const RecordData& record) {
    if (record.channelIndex == kPrivateChannel)
        KXSenderHandler::sendSecreteChatMessage(0, record.partner, record.content, 0, nullptr, 0, /*push=*/true);
    else
        KXSenderHandler::sendChatMessage(channelCode(record.channelIndex), record.content, 0, nullptr, 0);
    // The overlay may be busy with the next recording, or with a hint that is still to be read.
    if (!VoiceChatSdkMgr::getInstance()->getRecordState() && !hintEnd_.isRunning()) releaseVoiceUI();
}

// ---- What it shows ----

void RecordVoiceUI::createVolumeEffect() {
    setVisible(true);
    const Widget holder = ui[kOverlayHolder].show();
    if (!holder) return;
    if (!animation_) {
        animation_ = FrameEffectNode::spriteWithNULL(nullptr);
        animation_->loadAnimation("pelkui/res/picture/liaotian1/luyin/output/luyin.xml", "luyin", /*pinned=*/true, 100);
        // Uses the row that play() noted while there was no animation yet.
        animation_->setAction(row_, /*loop=*/true);
        animation_->setPosition(holder.middle());
        holder.node()->addChild(animation_, 0, kOverlayAnimationTag);
        animation_->schedule(&FrameEffectNode::updateFrame, kOverlayFrameSeconds);
    }
    animation_->setVisible(true);
}

void RecordVoiceUI::play(Row row) {
    if (row != row_ && animation_) animation_->setAction(row, true);
    row_ = row;
}

void RecordVoiceUI::changeYuYinState(State state) {
    if (state == kIdle) {
        play(kMicrophoneRow);
        ui[kOverlayHolder].hide();
        return;
    }
    createVolumeEffect();
    // The microphone must not replace a volume picture that already runs. A hint left from the
    // recording before must not hide the overlay during this one, so its timer stops.
    if (state == kRecording) {
        if (row_ != kVolumeRow) play(kMicrophoneRow);
        return hintEnd_.stop();
    }
    if (state == kReleaseToCancel) return play(kCancelRow);
    // A repeated time-up would otherwise start the hint's seconds anew.
    if (state == kTimeUp && row_ == kTimeUpRow) return;
    countDownHide();
    play(state == kTimeUp ? kTimeUpRow : kTooShortRow);
    if (state == kTimeUp) VoiceChatSdkMgr::getInstance()->cancelSend();
    hintEnd_.after(kHintSeconds, [this] { releaseVoiceUI(); });
}

void RecordVoiceUI::showVolumeEffect() {
    createVolumeEffect();
    // Volume reports must not cover the cancel picture while the finger is away, nor the too-short
    // hint.
    if (row_ != kCancelRow && row_ != kTooShortRow) play(kVolumeRow);
}

void RecordVoiceUI::showCountdown(int seconds) {
    // countdownEnd_ runs while the 1 is on show, and until it ends no other digit replaces it.
    if (seconds < 0 || seconds > 9 || countdownEnd_.isRunning() || !VoiceChatSdkMgr::getInstance()->getRecordState())
        return;
    countDownHide();
    const Widget holder = ui[kOverlayHolder].show();
    auto* const digit = engine::DigitLabel::create(std::to_string(seconds), "num/daojishi.png", 81, 115, '0');
    if (!digit || !holder) return;
    digit->setScaleY(-1);
    digit->setAnchorPoint({0.5f, 0.5f});
    digit->setPosition(holder.middle());
    holder.node()->addChild(digit, 1, kOverlayDigitTag);
    if (seconds == 1) countdownEnd_.after(1, [this] { countDownHide(); });
}

void RecordVoiceUI::countDownHide() {
    countdownEnd_.stop();
    if (const Widget holder = ui[kOverlayHolder]) holder.node()->removeChildByTag(kOverlayDigitTag);
}

void RecordVoiceUI::releaseVoiceUI() {
    hintEnd_.stop();
    // Also puts the microphone row back, with which the next recording begins.
    changeYuYinState(kIdle);
    countDownHide();
    setVisible(false);
}

/*
 * Turns touches on the attached buttons into one voice recording at a time. held_ names the button
 * whose press began it, and taps and outside touches count only for that name, so whichever ends
 * the recording first makes later ones do nothing. The overlay shows the state, and
 * VoiceChatSdkMgr does the recording.
 */
#include "Classes/chat/voice/hold_to_talk.h"

#include "Classes/chat/chat_data.h"
#include "Classes/chat/voice/record_voice_ui.h"

namespace {

constexpr TextId kRecordsAlready{6, 2001};

void showRecordingState(RecordVoiceUI::State state) {
    if (!VoiceChatSdkMgr::getInstance()->getRecordState()) return;
    if (RecordVoiceUI* const overlay = RecordVoiceUI::getInstance(/*create=*/true)) overlay->changeYuYinState(state);
}

}  // namespace

HoldToTalk::~HoldToTalk() {
    // The nodes may outlive this object, so they must not keep a pointer to it as their listener.
    for (const auto& [name, button] : buttons_) button.node->setButtonOutEndListener(nullptr);
}

void HoldToTalk::attach(Widget button, std::function<int()> channel) {
    KXUIButton* const node = button.as<KXUIButton>();
    if (!node) return;
    node->setCancelOpen(false);
    node->setButtonOutEndListener(this);
    buttons_[button.name()] = {node, std::move(channel)};
    button.onTap([this, name = button.name()] {
        if (name == held_) send();
    });
}

void HoldToTalk::buttonBeginInside(const std::string& name, const UETouchEvent*) {
    // A finger that slides back onto the held button comes here again: the recording goes on, and
    // only the picture changes back.
    if (name != held_) {
        const Button& button = buttons_.at(name);
        if (!begin(button.channel())) return;
        held_ = name;
        // Catches a press that ended without a tap or an outside release. The reference to button
        // holds because map entries keep their place.
        watch_.every(0, [this, &button] {
            if (!button.node->isTouchPressed()) cancel();
        });
    }
    showRecordingState(RecordVoiceUI::kRecording);
}

void HoldToTalk::buttonBeginOutside(const std::string& name, const UETouchEvent*) {
    if (name == held_) showRecordingState(RecordVoiceUI::kReleaseToCancel);
}

void HoldToTalk::buttonEndOutside(const std::string& name, const UETouchEvent*) {
    if (name == held_) cancel();
}

bool HoldToTalk::begin(int channel) {
    RecordVoiceUI* const overlay = RecordVoiceUI::getInstance(/*create=*/true);
    if (!overlay) return false;
    const std::string& partner = ChatData::getInstance()->getSavePrivateName();
    VoiceChatSdkMgr& voice = *VoiceChatSdkMgr::getInstance();
    if (voice.getRecordState() || (channel == kPrivateChannel && partner.empty())) {
        warn(voice.getRecordState() ? kRecordsAlready : kNoPartnerNamed);
        return false;
    }
    overlay->setSendChannel(channel);
    voice.pressRecording(channel, partner);
    return true;
}

bool HoldToTalk::letGo() {
    watch_.stop();
    return !std::exchange(held_, {}).empty();
}

void HoldToTalk::send() {
    letGo();
    if (RecordVoiceUI* const overlay = RecordVoiceUI::getInstance(/*create=*/false)) overlay->releaseVoiceUI();
    VoiceChatSdkMgr::getInstance()->releaseSend();
}

void HoldToTalk::cancel() {
    if (letGo()) RecordVoiceUI::cancelRecording();
}

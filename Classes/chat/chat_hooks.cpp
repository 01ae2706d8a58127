#include "Classes/chat/chat_data.h"
#include "Classes/chat/record_voice_ui.h"
#include "Classes/chat/voice_chat_sdk_mgr.h"
#include "Classes/store/store_hooks.h"

namespace {

void keepPrivateMessage(int ownRoleId, const std::string& targetName, const std::string& text, u8 profession,
                        u8 nation) {
    if (ChatData* const chat = ChatData::getInstance())
        chat->addSendSecreteMessage(ownRoleId, targetName, text, profession, nation);
}

void forgetMessages() {
    if (ChatData* const chat = ChatData::getInstance()) chat->removeAllMessage();
}

void cancelRecording() {
    if (RecordVoiceUI* const overlay = RecordVoiceUI::getInstance(false)) {
        overlay->changeYuYinState(0, 0);
        overlay->releaseVoiceUI();
    }
    VoiceChatSdkMgr* const voice = VoiceChatSdkMgr::getInstance();
    if (voice && voice->getRecordState()) voice->cancelSend();
}

const HookFilling kPrivateMessageHook{hooks::privateMessageSent, keepPrivateMessage};
const HookFilling kForgetChatHook{hooks::forgetChat, forgetMessages};
const HookFilling kCancelRecordingHook{hooks::cancelVoiceRecording, cancelRecording};

}  // namespace

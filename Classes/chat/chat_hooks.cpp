// What others tell the chat.

#include "Classes/chat/chat_data.h"
#include "Classes/chat/room/chat_room.h"
#include "Classes/chat/strip/mini_chat.h"
#include "Classes/chat/voice/mini_voice_btns.h"
#include "Classes/chat/voice/record_voice_ui.h"
#include "Classes/hud/main_ui.h"
#include "Classes/social/social_hooks.h"
#include "Classes/store/hud_requests.h"
#include "Classes/store/store_hooks.h"
#include "Classes/ui/helper/running.h"

namespace {

// Having a line to keep, this goes through getInstance and so makes the model if there is none
// yet; the unnamed byte is dropped.
void keepPrivateMessage(int targetId, const std::string& targetName, const std::string& text, u8, u8 nation) {
    ChatData::getInstance()->addSendSecreteMessage(static_cast<u32>(targetId), targetName, text, nation);
}

// Asks existing(), since getInstance would create a model just to empty it.
void forgetMessages() {
    if (ChatData* const chat = ChatData::existing()) chat->removeAllMessage();
}

void forgetTeamVoices() {
    if (ChatData* const chat = ChatData::existing()) chat->cleanTeamVoice();
}

void forgetGuildVoices() {
    if (ChatData* const chat = ChatData::existing()) chat->cleanCorpVoice();
}

// Each step may come up empty: no HUD, no panel, a panel that isn't a MiniChat (the cast then
// yields null), or no voice buttons. In each of these cases nothing is refreshed.
void updateVoiceButtons() {
    const auto* const strip = dynamic_cast<MiniChat*>(running::hud() ? running::hud()->getMiniChatPanel() : nullptr);
    if (MiniVoiceBtns* const buttons = strip ? strip->getMiniVoice() : nullptr) buttons->checkUnlock();
}

// These objects stand at namespace scope, so their constructors run during static initialization,
// without a call from elsewhere. The functions above are reached through them.
const HookFilling kPrivateMessageHook{hooks::privateMessageSent, keepPrivateMessage};
const HookFilling kForgetChatHook{hooks::forgetChat, forgetMessages};
const HookFilling kCancelRecordingHook{hooks::cancelVoiceRecording, RecordVoiceUI::cancelRecording};
const HookFilling kTeamVoiceHook{cleanTeamVoice, forgetTeamVoices};
const HookFilling kGuildVoiceHook{hooks::cleanCorpVoice, forgetGuildVoices};
const HookFilling kPrivateChatHook{socialHooks::openPrivateChat,
                                   [](MenuManage*, const std::string& name) { ChatRoom::whisperTo(name); }};
const HookFilling kVoiceButtonsHook{hooks::voiceChannelsChanged, updateVoiceButtons};

}  // namespace

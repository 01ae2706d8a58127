#pragma once

#include <string>

#include "Classes/store/hook.h"
#include "kxtek/base/int_types.h"

/// What the ground floor tells and asks the features.
namespace hooks {

// The chat.
inline constinit Hook<void(int targetId, const std::string& targetName, const std::string& text, u8 profession,
                           u8 nation)>
    privateMessageSent;
inline constinit Hook<void()> forgetChat;
inline constinit Hook<void()> cancelVoiceRecording;
inline constinit Hook<void()> voiceChannelsChanged;  // team, guild or world: for the buttons to talk
inline constinit Hook<void()> cleanCorpVoice;        // the guild's voice messages that wait aren't played

inline constinit Hook<void()> forgetGuild;
/// The fingers that lie on the map mean nothing any more: something has opened over it.
inline constinit Hook<void()> forgetMapFingers;

}  // namespace hooks

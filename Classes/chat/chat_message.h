#pragma once

#include <array>
#include <string>

#include "Classes/net/records/player_name.h"
#include "Classes/settings/colours.h"
#include "kxtek/base/int_types.h"

/// The rows of CHANNEL_CONFIG.
enum ChatChannel {
    kGeneralChannel,  // what the system says
    kWorldChannel,
    kLineChannel,
    kRegionChannel,
    kTeamChannel,
    kPrivateChannel,
    kSectChannel,
    kNationChannel,
    kChannelCount
};

struct CHANNEL_DATA {
    u32 channelBit;  // its code on the wire
    int color;
    const char* tabName;  // in the rooms' layouts
};

inline constexpr int kChannelViolet = 0xAB74D2;
inline constexpr int kChannelOrange = 0xF2973F;

inline constexpr std::array<CHANNEL_DATA, kChannelCount> CHANNEL_CONFIG{{
    {0x01000000, kWarningRed, "zhonghe"},
    {0x80000000, kWarningRed, "shijie"},
    {0x00800000, kChannelViolet, "xianfu"},
    {0x40000000, kLeafGreen, "quyu"},
    {0x10000000, kGoldYellow, "duiwu"},
    {0x04000000, kSkyBlue, "siliao"},
    {0x20000000, kChannelOrange, "zongmen"},
    {0x08000000, kChannelViolet, "guojia"},
}};

[[nodiscard]] constexpr u32 channelCode(int index) {
    return CHANNEL_CONFIG[static_cast<std::size_t>(index)].channelBit;
}

/// Of several bits the nation's counts first, then the table's order. A code with none of them is general.
[[nodiscard]] constexpr int getChannelIndex(u32 code) {
    if (code & channelCode(kNationChannel)) return kNationChannel;
    for (int index = 0; index < kChannelCount; ++index)
        if (code & channelCode(index)) return index;
    return kGeneralChannel;
}

/// One line of the chat.
struct CHAT_MESSAGE {
    u32 channel = 0;        // a code
    u32 senderId = 0;       // 0: the system
    PlayerName senderName;  // the partner's, on what the player has sent in private
    u32 targetId = 0;       // that partner
    std::string content;    // markup that is safe to show; empty on a voice message
    bool ownPrivate = false;
    u8 nation = 0;
    u8 server = 0;
    bool showName = true;
    std::string voiceFile;
    std::string voiceSeconds;
    std::string voiceText;  // markup, as the content
    u64 localId = 0;        // from 1, unique in the process
    bool listened = false;
    int evaluated = 0;  // 0 not yet, 1 liked, else disliked
    u8 gender = 0;
    bool badge = false;

    [[nodiscard]] bool isVoice() const { return !voiceFile.empty() && !voiceSeconds.empty(); }
    [[nodiscard]] bool isOwn() const;
};

/// Hears each message before it is stored. Who wants to keep it copies it.
class ChatListener {
  public:
    virtual void newMessage(const CHAT_MESSAGE& message) = 0;

  protected:
    ~ChatListener() = default;
};

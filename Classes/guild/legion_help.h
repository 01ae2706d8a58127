#pragma once

#include <string>

#include "Classes/ui/kit/text.h"
#include "kxtek/base/int_types.h"

enum LegionRankRight : u8 { kMayEditAnnouncement = 4 };

/// The functions whose red points the guild shows.
enum GuildRedPoint {
    kGuildApplicantsPoint = 203,
    kGuildRedPacketPoint = 204,
    kGuildMembersPoint = 2031,
    kGuildWelfarePoint = 2041
};

inline constexpr TextId kReallyLeaveGuild{24, 102};
inline constexpr TextId kGuildWorkPaid{24, 408};  // by what, and how much

struct LegionHelp {
    [[nodiscard]] static constexpr bool LHGetRight(u8 rights, LegionRankRight right) { return (rights & right) != 0; }

    [[nodiscard]] static constexpr bool isMember(u8 position) { return position <= 6; }
    [[nodiscard]] static constexpr bool isLeading(u8 position) { return position <= 1; }

    // Only kept: nothing in the game calls these.
    [[nodiscard]] static std::string LHGetProfession(u8 profession) { return TextId{3, profession}.str(); }

    // The client has no words for these.
    [[nodiscard]] static std::string LHGetRankName(u8 /*position*/) { return "......"; }
    [[nodiscard]] static std::string LHGetText(int /*id*/) { return "......"; }
};

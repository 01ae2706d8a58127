/*
 * Gives names to the message numbers that concern the team. They lie in two ranges, 0x2401 to
 * 0x240F and 0xD0A2 to 0xD0C1. The numbers are part of the protocol, so an entry can be renamed
 * but not renumbered.
 */
#pragma once

#include "kxtek/base/int_types.h"

/// What the server says about the hero's team.
enum TeamCode : u16 {
    KXDATA_NT_TEAMMEMBER = 0x2401,
    kTeammateChanged = 0x2402,
    kSummonReply = 0x240E,
    kSummons = 0x240F,
    kTeamInviteReply = 0xD0A2,
    kTeamInvitation = 0xD0A3,
    kInvitationAnswered = 0xD0A5,
    kTeamApplication = 0xD0A6,
    kApplicationAnswered = 0xD0A8,
    kHandOverTeamReply = 0xD0AA,
    KXDATA_NT_TEAMCHANGELEADER = 0xD0AB,
    kLeaveTeamReply = 0xD0AD,
    kRemoveTeammateReply = 0xD0AF,
    kTeamReply = 0xD0B1,
    KXDATA_NT_TEAMLEAVE = 0xD0B2,
    kRemovedFromTeam = 0xD0B3,
    kTeamDisbanded = 0xD0B4,
    KXDATA_NT_TEAMMEMBEROFFLINE = 0xD0B5,
    KXDATA_NT_TEAMOFFLINE = 0xD0BE,
    kTeamRequestCount = 0xD0C0,
    kTeamRoster = 0xD0C1,
};

#pragma once

#include "kxtek/base/int_types.h"

/// What a dialog asks, for those that must know of each other. Each question has a value of its own, or one feature's
/// dialog would turn another's away. Most need none: they wait for their turn and for their answer, whatever else asks.
/// "The same" is the same question with the same data A, the player or the dungeon that it is about.
enum class DialogEvent : u8 {
    None,

    // Asked once: while one is open, the same isn't asked again.
    TeamOffer,
    FriendOffer,
    LeaveDungeon,
    GiveUpProtection,
    BuyStall,

    // Answered together: the same may be asked again, and closes with the first answer.
    EntryVote,

    // Only for closeEvent and getPopUIByEvent.
    FriendsCall,
    KickVote,
    MatchFound,
    Summons,
    DungeonEnd,
};

constexpr bool isAskedOnce(DialogEvent event) {
    return event >= DialogEvent::TeamOffer && event <= DialogEvent::BuyStall;
}

constexpr bool isAnsweredTogether(DialogEvent event) { return event == DialogEvent::EntryVote; }

#pragma once

#include "Classes/ui/kit/text.h"
#include "kxtek/base/int_types.h"

/// What both towers go by.
namespace towers {

constexpr TextId kLacksDiamonds{35, 19};

/// As the server counts them.
enum Kind : u8 { kLingLong = 0, kWarGod = 1 };

constexpr u16 kRankingReply = 0x4368;  // of a tower's climbers
constexpr u16 kBlessed = 0x436A;       // a friend has blessed the hero
constexpr u16 kSidesChosen = 0x4D06;   // the war-god tower's answer to whoever asks for a fight

/// A text that holds a number of the rules.
struct Number {
    TextId text;
    [[nodiscard]] int operator()() const;
};

// Each warns the player when it answers true.
[[nodiscard]] bool heroIsBusy();  // he meditates, or runs a stall
[[nodiscard]] bool heroIsInDungeon();

}  // namespace towers

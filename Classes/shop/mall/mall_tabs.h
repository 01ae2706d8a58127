#pragma once

#include <array>

#include "kxtek/base/int_types.h"

struct SHOPDETAIL;

/// In the order of their switches, "titlebutton1" to "titlebutton4".
enum MallTab { kFirstHotTab, kDressTab, kSecondHotTab, kExtraTab, kMallTabCount };

enum class MallCurrency { Diamonds, Money, Lollipops };

struct MallTabInfo {
    const char* pane;
    const char* cellPattern;
    MallCurrency currency;
};

inline constexpr std::array<MallTabInfo, kMallTabCount> kMallTabs{{
    {"goodsshowarea", "goods1", MallCurrency::Diamonds},
    {"goodsshowarea2", "goods2", MallCurrency::Lollipops},
    {"goodsshowarea1", "goods2", MallCurrency::Money},
    {"goodsshowarea3", "goods2", MallCurrency::Diamonds},
}};

inline constexpr u32 kLollipopTemplate = 200104;

/// What the player has of it now; crystals count as diamonds.
[[nodiscard]] s64 balanceOf(MallCurrency currency);
/// Of goods with a limit; never below 0.
[[nodiscard]] int purchasesLeft(const SHOPDETAIL& goods);

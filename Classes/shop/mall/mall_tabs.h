#pragma once

#include <array>

#include "Classes/ui/kit/widget.h"
#include "kxtek/base/int_types.h"

struct SHOPDETAIL;

/// In the order of their switches, "titlebutton1" to "titlebutton4".
enum MallTab { kFirstHotTab, kDressTab, kSecondHotTab, kExtraTab, kMallTabCount };

enum class MallCurrency { Diamonds, Money, Lollipops };

struct MallTabInfo {
    const char* pane;
    const char* cellPattern;
};

inline constexpr std::array<MallTabInfo, kMallTabCount> kMallTabs{{
    {"goodsshowarea", "goods1"},
    {"goodsshowarea2", "goods2"},
    {"goodsshowarea1", "goods2"},
    {"goodsshowarea3", "goods2"},
}};

inline constexpr u32 kLollipopTemplate = 200104;
inline constexpr u16 kMoneyArea = 2;

/// What goods of this area cost, on whatever tab they stand.
[[nodiscard]] MallCurrency currencyOf(u16 areaId, const SHOPDETAIL& goods);

/// Among the marks of a cell or a dialog.
void showCurrency(Widget marks, MallCurrency currency);
/// What the player has of it now; crystals count as diamonds.
[[nodiscard]] s64 balanceOf(MallCurrency currency);
/// Of goods with a limit; never below 0.
[[nodiscard]] int purchasesLeft(const SHOPDETAIL& goods);

#pragma once

#include <vector>

#include "Classes/store/hook.h"

class GameWorld;
struct Reward;

/// Opens KXRetailerCardTipsUI in place of the front panel, unless it is open. The item is the card whose detail was
/// shown, 0 when none was.
inline constinit Hook<void(u64 cardItemId, const std::vector<Reward>& rewards)> showGiftCardRewards;
/// Offers potions when the bag runs low.
inline constinit Hook<void(GameWorld&)> checkBuyHp;
inline constinit Hook<bool()> isMallOpen;

#pragma once

#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/store/hook.h"
#include "Classes/store/lasting.h"

class MenuController;

// What the bag asks of other features, and leaves for them.

/// The chat window makes way for the bag while an item is picked there.
inline constinit Hook<void(bool shown)> showChatWindow;
/// Whether the panel is the social window with its layout 1.
inline constinit Hook<bool(MenuController*)> isSocialWindowOnBag;

/// The item that was tapped last in the unfiltered bag. NpcMarket derives from it.
struct NpcMarketChoice {
    inline static PerMap<engine::Ref<PropItemDisplay>> display;
};

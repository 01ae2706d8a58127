#pragma once

#include "Classes/ui/kit/panel.h"

class PropItemDisplay;

/// The pop-up that tells all about an item and offers what can be done with it. Each context has its factory, which
/// asks the server; the caller hands the answer to a panel manager. They answer null until the pop-up is built.
class ItemDetail : public Panel {
  public:
    /// The one that the bag and the worn view share; null while there is none.
    [[nodiscard]] static ItemDetail* getInstance() { return nullptr; }

    /// An item of a list: the code is its slot, or one of Reward::Detail.
    static ItemDetail* itemListNode(s16 /*code*/, u64 /*id*/, u16 /*value*/) { return nullptr; }
    /// A piece of the bag beside the worn one of its part.
    static ItemDetail* compareNode(PropItemDisplay*, int /*context*/, bool /*isBag*/, bool /*isFashion*/,
                                   int /*partIndex*/) {
        return nullptr;
    }
    static ItemDetail* roleBagAndEquipNodeWithCache(PropItemDisplay*, int /*context*/, bool /*isBag*/,
                                                    bool /*isFashion*/, int /*partIndex*/) {
        return nullptr;
    }
};

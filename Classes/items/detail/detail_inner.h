#pragma once

#include <functional>
#include <set>

#include "Classes/items/detail/detail_actions.h"
#include "Classes/items/detail/detail_replies.h"
#include "Classes/items/detail/detail_views.h"
#include "Classes/items/item_codes.h"

/// The three sides of an ItemDetail and what they share, for its own sources alone.
struct ItemDetail::Inner {
    explicit Inner(ItemDetail& detail) : views(detail), replies(detail), actions(detail) {}

    DetailViews views;
    DetailReplies replies;
    DetailActions actions;
    DetailErrand errand;
    u32 templateId = 0;              // of what it shows, when no item is bound
    std::function<void()> askAgain;  // repeats the factory's request for the item that is bound then
    std::set<u16> actionReplies;     // that it has ever waited for
    Timer touchLock;
    Timer detailTimeOut;  // while the record is awaited
    Timer groundLock;
    Timer watch;  // for the end of the last action, when it has nothing more to show
    bool compareMode = false;
    bool isShown = true;
};

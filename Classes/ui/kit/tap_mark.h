#pragma once

#include <string>

#include "Classes/ui/kit/attached.h"

/// Hangs on the widget that was tapped last, for LastTap. Who lets a widget that stays mean something else, as the next
/// entry of a list, takes it away: `detach<TapMark>(button.node())`. When a list is built anew, it goes over to the
/// same widget of the new row that has the old one's id; see setRowId.
struct TapMark : Attached {
    TapMark() { latest = this; }
    ~TapMark() override {
        if (latest == this) latest = nullptr;
    }

    inline static TapMark* latest = nullptr;

    // While its list is built anew.
    std::string row;
    std::string widget;
};

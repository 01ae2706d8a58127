#pragma once

#include "VarskMobileCom/Ui/base_ui/component.h"

/// The HUD's sign of a running contest between two players.
class KXCompareIcon : public UIComponent {
  public:
    /// The one there is, or a new one in the pool.
    static KXCompareIcon* node(float /*secondsLeft*/, u64 /*contestId*/) { return nullptr; }

    inline static bool s_bIsCompare = false;  // one is running
};

#pragma once

/// The HUD's sign of a running contest between two players.
class KXCompareIcon {
  public:
    inline static bool s_bIsCompare = false;  // one is running
};

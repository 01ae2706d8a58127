#pragma once

#include <string>

/// The line of advice that each loading shows. Tips go by where the player is heading and by his level; each kind shows
/// its own in turn, also after a restart.
class LoadingTips {
  public:
    [[nodiscard]] static std::string getShowStringTip();
    /// The number of the next tip of this kind, from 0 up to `count`.
    static int loadAndSaveShowTip(const std::string& section, int count);

  private:
    inline static bool m_sIsFirstShow = true;  // the first one of a run greets the player
};

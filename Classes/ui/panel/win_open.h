#pragma once

/// What scripts take for "a window is open", a part of the world: true once one has come in, and when one goes, whether
/// a panel is left. They may write it, too. Of the game itself only the list of activities asks it.
class WinOpen {
  public:
    void setWinOpen(bool open) { open_ = open; }
    [[nodiscard]] bool getWinOpen() const { return open_; }
    static void tellOneHasGone();

  private:
    bool open_ = false;
};

#pragma once

/// What scripts take for "a window is open", a part of the world: true once a panel has come in, and when one goes,
/// whether another is left. They may write it, too. The game itself asks the panels.
class WinOpen {
  public:
    void setWinOpen(bool open) { open_ = open; }
    [[nodiscard]] bool getWinOpen() const { return open_; }

  private:
    bool open_ = false;
};

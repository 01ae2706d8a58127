#pragma once

#include <string>

class TopUIEditNode;

/// The PK mode on the hero's portrait, and the list to choose it from. The surface outlives it.
class PkSelector {
  public:
    explicit PkSelector(TopUIEditNode& surface);

    /// Shows the mode that this map gives or allows, with its warning.
    void enterMap();
    void showStoredMode();
    /// False for widgets that aren't its own.
    bool touched(const std::string& widget);

  private:
    void showMode(int mode);
    void showList(bool open);
    void choose(int mode);

    TopUIEditNode& surface_;
};

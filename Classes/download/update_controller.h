#pragma once

#include <string>

/// Newer app packages, which the Java side installs.
class UpdateController {
  public:
    /// Which dialog of the update scene asks the player: 0 or, where he may go on as he is, 1.
    [[nodiscard]] static int checkWithPlatform(bool forced) { return forced ? 0 : 1; }
    /// Fetches the package and offers to install it.
    static void doUpdate(const std::string& url);
};

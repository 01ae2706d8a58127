#pragma once

#include <string>

/// Web pages outside the game.
class ObjCalls {
  public:
    static void OpenURL(const std::string& address);
};

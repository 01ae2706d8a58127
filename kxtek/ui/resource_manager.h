#pragma once

#include "kxtek/resource/game_studio.h"

/// What the content editor exported for the UI: effects, below a root of their own.
class UIResourceManager : public GameStudio {
  public:
    /// Made on the first call.
    static UIResourceManager* getInstance();
    /// For the application's exit, while there still is a GL context.
    static void release();

  private:
    UIResourceManager() : GameStudio("pelkui/res/effect") {}
};

#pragma once

#include "Classes/units/things/interact_metiral.h"

class GameWorld;

/// A gatherable that a script has placed. When the hero takes it the script hears "single_gatherItem" with its id.
class singleInteractMetiral : public InteractMetiral {
  public:
    /// On the map, at these pixels. Models have no variants.
    static singleInteractMetiral* create(GameWorld& world, int id, int x, int y, int variant, int model, int modeId);

    [[nodiscard]] int getId() const { return scriptId_; }

  private:
    int scriptId_ = 0;
};

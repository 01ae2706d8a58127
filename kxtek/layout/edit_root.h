#pragma once

#include "kxtek/layout/component.h"

/// The root of a layout. It plays its sound whenever it enters the scene.
class KXUIEditRoot : public KXUIEComponent {
  public:
    void onEnter() override;
};

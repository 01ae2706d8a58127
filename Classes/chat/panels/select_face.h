#pragma once

#include "Classes/ui/kit/panel.h"

/// The faces, of which a tap puts one into the open room's input.
class SelectFace : public Panel {
  public:
    static SelectFace* node() { return initPanel(new SelectFace); }

  private:
    SelectFace() = default;
    bool init() override;
    void pick(Widget cell);
};

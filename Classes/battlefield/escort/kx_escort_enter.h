#pragma once

#include "Classes/ui/kit/panel.h"

/// How many escorts are left today, and the way to where they begin.
class KXEscortEnter : public Panel {
  public:
    static KXEscortEnter* create() { return initPanel(new KXEscortEnter); }

    bool init() override;

  private:
    [[nodiscard]] static bool mayGo();
    void updateUI() const;  // from the store
    void go();
};

#pragma once

#include "Classes/ui/kit/panel.h"

/// Tells what the war-god tower's two special hours bring. The words are those of its layout.
class KXWizardActivity : public Panel {
  public:
    static KXWizardActivity* node() { return initPanel(new KXWizardActivity); }
    bool init() override;
};

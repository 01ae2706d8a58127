#pragma once

#include "Classes/towers/common/entry_prompt.h"

/// Asks a hero of high level before the fight with a floor's monster.
class KXWizardGetInt : public EntryPrompt {
  public:
    static KXWizardGetInt* node(int floor, int money) { return initPanel(new KXWizardGetInt(floor, money)); }

  private:
    KXWizardGetInt(int floor, int money);
    void confirm() override;
};

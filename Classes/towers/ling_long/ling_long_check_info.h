#pragma once

#include "Classes/towers/common/entry_prompt.h"

/// Asks before a floor of the ling-long tower that costs diamonds.
class LingLongCheckInfo : public EntryPrompt {
  public:
    static LingLongCheckInfo* node(int floor, int money) { return initPanel(new LingLongCheckInfo(floor, money)); }
    void setClosedEvent() override {}  // only its own buttons close it

  private:
    LingLongCheckInfo(int floor, int money);
    void confirm() override;
};

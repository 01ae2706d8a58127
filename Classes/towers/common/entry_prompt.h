#pragma once

#include "Classes/ui/kit/panel.h"

/// What the next floor costs a hero who has to pay diamonds too. "qd" confirms, and the prompt stays open.
class EntryPrompt : public Panel {
  protected:
    struct Price {
        int floor;
        int money;
        TextId freeLevel;  // the last one that pays no diamonds
        TextId diamonds;
    };

    explicit EntryPrompt(const Price& price) : price_(price) {}
    bool init() override;
    virtual void confirm() = 0;

  private:
    const Price price_;
};

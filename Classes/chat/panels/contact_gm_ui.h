#pragma once

#include "Classes/ui/kit/panel.h"

class TextInputAreaUI;

/// A message to the game masters. Their answer isn't waited for.
class ContactGMUI : public Panel, public OneOfAKind<ContactGMUI> {
  public:
    static ContactGMUI* node() { return initPanel(new ContactGMUI); }

    void setClosedEvent() override {}  // only its own buttons close it

  private:
    ContactGMUI() = default;
    bool init() override;
    void send();

    TextInputAreaUI* input_ = nullptr;
};

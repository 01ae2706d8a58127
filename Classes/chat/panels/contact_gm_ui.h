#pragma once

#include "Classes/ui/kit/steady_panel.h"

class TextInputAreaUI;

/// A message to the game masters. Their answer isn't waited for.
class ContactGMUI : public SteadyPanel, public OneOfAKind<ContactGMUI> {
  public:
    static ContactGMUI* node() { return initPanel(new ContactGMUI); }

  private:
    ContactGMUI() = default;
    bool init() override;
    void send();

    TextInputAreaUI* input_ = nullptr;
};

#pragma once

#include "VarskMobileCom/Ui/base_ui/component.h"

/// A sender's portrait, as large as its frame.
class ChatHeadIcon : public UIComponent {
  public:
    static ChatHeadIcon* create(int gender);  // in the pool

  private:
    ChatHeadIcon() = default;
};

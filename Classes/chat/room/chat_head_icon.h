#pragma once

#include "VarskMobileCom/Ui/base_ui/component.h"

/// A sender's portrait, as large as its frame.
class ChatHeadIcon : public UIComponent {
  public:
    static ChatHeadIcon* create(int gender);  // in the pool

    [[nodiscard]] const engine::Size& getIconSize() const { return getContentSize(); }

  private:
    ChatHeadIcon() = default;
};

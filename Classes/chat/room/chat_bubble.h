#pragma once

#include "VarskMobileCom/Ui/base_ui/component.h"

/// The frame behind a player's words. Its tail points to his portrait.
class ChatBubble : public UIComponent {
  public:
    static ChatBubble* create(float width, float height, bool own);  // in the pool

  private:
    ChatBubble() = default;
};

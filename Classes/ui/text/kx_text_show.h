#pragma once

#include "Classes/ui/text/multi_text.h"

/// The rich text that panels make.
class KXTextShow : public MultiText {
  public:
    // In the pool. As MultiText::init; a block that is given its width alone grows with its text.
    static KXTextShow* node(int width, int borderWidth, const Color& borderColor);
    static KXTextShow* node(const engine::Size& size, int borderWidth, const Color& borderColor);

  protected:
    KXTextShow() = default;
};

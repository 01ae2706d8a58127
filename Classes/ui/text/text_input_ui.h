#pragma once

#include <string>

#include "engine/gl/image.h"
#include "kxtek/ui/text/simple_text_input.h"

/// The line that players type in panels.
class TextInputUI : public SimpleTextInput {
  public:
    static TextInputUI* node(const std::string& hint, const engine::Size& size);  // in the pool

    void setStyle(const engine::Color3& color, const std::string& fontName, int fontSize, engine::HAlign alignment,
                  const std::string& placeholder);
    void setTextSize(int characters) { setMaxCharCount(static_cast<u16>(characters)); }  // the most that can be typed
    void setString(const std::string& text) { getTextField()->setString(text); }
    [[nodiscard]] std::string getString() const { return getText(); }

  protected:
    explicit TextInputUI(const std::string& hint);
    void initUI(const engine::Size& size);
};

#pragma once

#include <string>

#include "engine/gl/image.h"
#include "engine/nodes/sprite.h"

namespace engine {

/// One text as one picture; anchor (0.5, 0.5). The content size is right as soon as the text is set; the picture is
/// drawn when it is first needed.
class Label : public Sprite {
  public:
    Label();
    static Label* create(const std::string& text, const std::string& font, float size);
    static Label* create(const std::string& text, const Size& dimensions, HAlign alignment, const std::string& font,
                         float size);
    /// The two-colour form, with all of a TextStyle.
    static Label* create(const std::string& text, const TextStyle& style);

    virtual void setString(const std::string& text);
    [[nodiscard]] virtual const std::string& getString() const { return text_; }
    void setStyle(const TextStyle& style);
    [[nodiscard]] const TextStyle& getStyle() const { return style_; }
    void setUnderline(std::uint32_t color);  // as in the style: 0 draws none

    /// Gives the final colour of the text, whatever the style said.
    void setColor(const Color3& color) override;
    /// The same object for the label's whole life: its sampling holds for every text.
    Texture* getTexture() const override;
    void draw() override;

  private:
    void layOut();
    [[nodiscard]] bool holdsItsColors() const { return style_.outline > 0 || style_.underline != 0; }

    std::string text_;
    TextStyle style_;
    mutable bool stale_ = true;
};

}  // namespace engine

#pragma once

#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "VarskMobileCom/Ui/base_ui/component.h"
#include "kxtek/graphics/color.h"
#include "kxtek/ui/text/text_layer.h"

class Markup;
class Text;
class TextLinkListener;
class XMLNode;

/// A range of characters, both ends included.
struct sLinkInfo {
    int first;
    int last;
};

/// A block of rich text, wrapped to a width: colours, sizes, pictures, and links that can be tapped. What is added
/// comes after what is there; its anchor holds for all lines.
///
/// A bare string is plain text and has a colour; a Text may hold markup.
class MultiText : public UIComponent {
  public:
    ~MultiText() override;

    /// Begins anew with an empty text. A width of 0 takes that of the screen; with a height of 0 the block grows with
    /// its text, else it stays as its owner sizes it. The outline is counted as labels do: four make a pixel.
    void init(const engine::Size& size, int borderWidth, const Color& borderColor);
    using UIComponent::init;

    // Plain text in one colour, 0xRRGGBB. Fields that are set in the attribute count more. setText ends the line; it
    // replaces nothing.
    void addText(const std::string& text, int color, TextAnchor anchor = TEXT_ANCHOR_LEFT,
                 const TextAttribute* attribute = nullptr);
    void setText(const std::string& text, int color, TextAnchor anchor = TEXT_ANCHOR_LEFT,
                 const TextAttribute* attribute = nullptr);
    /// Its links are underlined.
    void addText(const Text& text, TextAnchor anchor = TEXT_ANCHOR_LEFT);
    void addText(const std::string& plainOrMarkup, TextAnchor anchor) = delete;  // Text(s) or markup(s)
    void addXMLNode(const XMLNode* markup, TextAnchor anchor);                   // null adds nothing
    /// The attribute's link replaces those of the text, or comes behind them.
    void addText(AttributedString text, TextAnchor anchor, const TextAttribute* attribute, bool replaceLink);
    void addAttributedString(const AttributedString& text, TextAnchor anchor);
    void clearText();
    void keepLastLines(int count);  // those before them go

    [[nodiscard]] static std::string checkEnd(const std::string& text);  // with a line feed at the end
    [[nodiscard]] static AttributedString getAttributedString(const std::string& text, int color, float size,
                                                              const std::string& fontName);
    [[nodiscard]] static AttributedString xmlToAtext(const Markup& markup);

    // For what is added from now on.
    void setFont(int size, const std::string& fontName);
    void setFontSize(int size) { fontSize_ = static_cast<float>(size); }
    void setBorder(int width, const Color& color) { layer_->setBorder(width, color); }

    /// Lives until clearText.
    [[nodiscard]] TextLayer* getLayer() const { return layer_.get(); }
    [[nodiscard]] int getLineWidth() const;  // of the first line
    /// Makes the block as wide as its first line.
    void setLineContent();
    /// Sizes a block that grows with its text: call it after changing the layer.
    void resetLayer();

    /// Links can be tapped from now on. The listener isn't held: it outlives the block or is replaced; null for none.
    void setTouch(TextLinkListener* listener);

    void setBG(const Color& color) { background_ = color; }
    void setDrawPosition(float x, float y) { drawOrigin_ = {x, y}; }  // of the text in the block

    bool doCacheTouch(const UETouchEvent& event) override;
    void onTouchEnded(const UETouchEvent* event) override;
    void render(KXGraphics* graphics) override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] float getFontSize() const { return fontSize_; }
    [[nodiscard]] static AttributedString composeAttributedString(std::initializer_list<AttributedString> parts);
    void setResetSizeFlag(bool on) { resetSize_ = on; }
    /// Underlines the links of markup, or without any the block's first line.
    void setUnderLine(const Color& color) {
        underline_ = color;
        linkColor_ = color;
    }
    void setDrawUnderLinePosition(float /*x*/, float y) { underlineY_ = y; }  // when there are no links
    [[nodiscard]] const std::vector<sLinkInfo>& getLinkRanges() const { return linkRanges_; }

  protected:
    MultiText() = default;
    /// Plain text as addText shows it.
    [[nodiscard]] AttributedString styledText(const std::string& text, int color, const TextAttribute* attribute) const;

  private:
    void resetText(float width);
    void underlineLinks(int start);
    void drawLinkUnderlines(KXGraphics* graphics) const;
    void underline(const TextLayerLine& line, const sLinkInfo& link, KXGraphics* graphics) const;

    std::unique_ptr<TextLayer> layer_;
    TextLinkListener* linkListener_ = nullptr;
    std::vector<sLinkInfo> linkRanges_;
    std::string fontName_ = "Helvetica-Bold";
    float fontSize_ = 22;
    int borderWidth_ = 0;
    Color borderColor_;
    std::optional<Color> background_;
    std::optional<Color> underline_;
    Color linkColor_;
    float underlineY_ = 0;
    KXPoint drawOrigin_;
    KXPoint touchPoint_;
    bool resetSize_ = true;
};

#pragma once

#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/object.h"
#include "kxtek/base/int_types.h"
#include "kxtek/graphics/shapes.h"
#include "kxtek/ui/text/attributed_string.h"

class Glyph;
class KXGraphics;
class TextLayer;

/// Where each line lies within the wrap width. Without one, 0 is its left end, its middle or its right end.
enum TextAnchor { TEXT_ANCHOR_LEFT = 0, TEXT_ANCHOR_CENTER = 1, TEXT_ANCHOR_RIGHT = 2 };

/// A character that was hit.
struct TextLayerClickInfo {
    int index = 0;
    char32_t character = 0;
    engine::Size size;
    TextAttribute attribute;
};

/// One line of a layout, in the layer's space.
class TextLayerLine {
  public:
    TextLayerLine(int start, int end, float w, float h) : start_(start), end_(end), w_(w), h_(h) {}

    [[nodiscard]] float getY() const { return y_; }
    [[nodiscard]] float getW() const { return w_; }
    [[nodiscard]] float getH() const { return h_; }
    // The first and the last character.
    [[nodiscard]] int getStart() const { return start_; }
    [[nodiscard]] int getEnd() const { return end_; }

    // Only kept: nothing in the game calls this.
    [[nodiscard]] float getX() const { return 0; }

  private:
    friend class TextLayer;
    int start_;
    int end_;
    float w_;
    float h_;
    float y_ = 0;
};

/// Rich text laid out in lines. x grows to the right and y downward from the top of the first line; sizes are pixels.
/// Lines break between any two characters, unless words are kept.
///
/// Texts share the pictures of their characters. A change costs the lines it touches; drawing costs the lines that
/// show.
class TextLayer {
  public:
    /// Lines are no wider than `width`, unless one character is; 0 or less for no limit.
    TextLayer(float width, TextAnchor anchor);
    ~TextLayer();
    TextLayer(const TextLayer&) = delete;
    TextLayer& operator=(const TextLayer&) = delete;

    void setString(const AttributedString& text);
    void append(const AttributedString& text);
    // Plain text, in the attribute of the last character.
    void append(const KXString& text);
    void append(char32_t character) { append(KXString(1, character)); }
    void appendEndLine() { append(U'\n'); }
    void deleteString(int start, int count);
    void clearString();
    /// Deletes the characters of a line, its line feed too.
    void removeLine(int index);

    /// Valid until the next change, like the lines.
    [[nodiscard]] const AttributedString& getText() const { return text_; }
    [[nodiscard]] int getTextLength() const { return text_.length(); }
    [[nodiscard]] int getLineCount() const { return static_cast<int>(lines_.size()); }
    [[nodiscard]] const TextLayerLine* getLine(int index) const;  // null when there is no such line
    [[nodiscard]] float getHeight() const { return height_; }
    [[nodiscard]] float getContentWidth() const { return contentWidth_; }  // of the widest line
    [[nodiscard]] float getContentHeight() const { return height_; }

    void setWidth(float width);
    [[nodiscard]] float getWidth() const { return width_; }
    void setAnchor(TextAnchor anchor) { anchor_ = anchor; }
    /// On: a word of Latin letters that follows a space goes to the next line whole. For what is added from now on.
    void setKeepWords(bool on) { keepWords_ = on; }
    /// Off: scaled text keeps hard edges.
    void setAntialias(bool on) { antialias_ = on; }
    /// The outline of characters that are added from now on, as labels count it: four make a pixel.
    void setBorder(int width, const Color& color);
    /// Between two lines.
    void setLineSpace(u16 space);

    /// Draws the lines that meet the clip rectangle, which is in the layer's space. It cuts none of them. The text
    /// fades with the opacity of the graphics.
    void render(KXGraphics* graphics, float x, float y, float clipWidth, float clipHeight, float clipX,
                float clipY) const;
    void render(KXGraphics* graphics, float x, float y) const;  // all lines

    /// False, with `info` unchanged, when no character lies there.
    bool click(float x, float y, TextLayerClickInfo& info) const;
    /// For a line feed the start of the next line, one pixel wide; all 0 for what can't be seen.
    [[nodiscard]] KXRect getCharRect(int index) const;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] TextAnchor getAnchor() const { return anchor_; }
    /// Off: everything stands on one line, whatever the width.
    void setEnableMultiline(bool on);
    [[nodiscard]] bool isMultiline() const { return multiline_; }

  private:
    [[nodiscard]] TextLayerLine testLineBreak(int start) const;
    void resetChars(int start, int count);
    void resetLines(int start, int end, int shift);
    void placeLines();
    [[nodiscard]] float lineStart(const TextLayerLine& line) const;
    void renderLine(const TextLayerLine& line, float x, float y, float opacity) const;
    void tellWitness(int start, int end, float x, float y, float opacity) const;

    AttributedString text_;
    std::vector<engine::Ref<Glyph>> glyphs_;  // one a character; null for line feeds and lost pictures
    std::vector<TextLayerLine> lines_;
    float width_;
    float height_ = 0;
    float contentWidth_ = 0;
    TextAnchor anchor_;
    int borderWidth_ = 0;
    Color borderColor_;
    u16 lineSpace_ = 0;
    bool keepWords_ = false;
    bool multiline_ = true;
    bool antialias_ = true;
};

#pragma once

#include "Classes/ui/kit/widget.h"

class ItemShow;
class TextShowParse;
class UIComponent;

namespace itemDetail {

// Frames of the game's atlas.
enum Frame { kCoinFrame = 2, kRuleFrame = 3 };

/// A block of rich text, in the pool.
[[nodiscard]] KXTextShow* textBlock(const Text& text, float width, int size, int rgb = kParchment);
/// A frame of the game's atlas, in its own size unless another is given. In the pool.
[[nodiscard]] UIComponent* atlasPicture(int frame, engine::Size size = {});
/// The same with a number at `numberX` from its left edge.
[[nodiscard]] UIComponent* createIconAndNum(int frame, u32 number, float numberX = 35);

/// Fills an emptied scroll view with lines, from the top down.
class LineStack {
  public:
    struct Style {
        int size = 20;
        int rgb = kParchment;
        float indent = 0;
        float gapBelow = 2;
    };

    explicit LineStack(Widget list, float top = 0);
    ~LineStack();  // measures the content, and shows its top

    [[nodiscard]] int height() const { return y_; }
    [[nodiscard]] float width() const { return width_; }
    void skip(float gap) { y_ = static_cast<int>(static_cast<float>(y_) + gap); }

    void text(const Text& text, const Style& style);
    /// Behind a picture file, which is left out when there is none such.
    void textBehind(const std::string& picture, float scale, const Text& text, const Style& style);
    /// In the markup of item descriptions. The block stays the list's.
    TextShowParse* description(const std::string& source, const Style& style);
    /// Behind a caption, which may be empty.
    void coins(const Text& caption, u32 amount, const Style& style);
    /// An item's slot with a text beside it, and another at the right edge.
    ItemShow* slotRow(int icon, int quality, const Text& beside, const Text& atRight = {}, int count = 0);
    void node(engine::Node* node, float gapBelow = 2);
    void createLine();  // a separator
    /// Puts a node at `x`, with its middle at the height `middle`, and stays where it is.
    void place(engine::Node* node, float x, float middle) const;

  private:
    Widget list_;
    float width_;
    int y_;
};

}  // namespace itemDetail

#pragma once

#include <string>

#include "engine/nodes/sprite.h"

namespace engine {

/// A text in picture characters that stand side by side in one strip, cell after cell from `first` on; anchor (0, 0).
/// Every byte of the text takes a cell; those outside the strip stay blank. Content size = cells x count.
class DigitLabel : public Sprite {
  public:
    /// Cell sizes in pixels. Never null: without its picture the label shows nothing.
    static DigitLabel* create(const std::string& text, const std::string& image, int cellWidth, int cellHeight,
                              char first);

    virtual void setString(const std::string& text);
    [[nodiscard]] virtual const std::string& getString() const { return text_; }

    void draw() override;

  private:
    DigitLabel(int cellWidth, int cellHeight, char first);

    std::string text_;
    Size cell_;
    unsigned char first_;
};

}  // namespace engine

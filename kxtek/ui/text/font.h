#pragma once

#include <string>

/// Which font a widget's text is set in. `style` is a number that the widgets give a meaning.
class KXFont {
  public:
    KXFont() = default;
    KXFont(const std::string& name, int size, int style) : name_(name), size_(size), style_(style) {}
    /// As layout files write it: "name,size,style". Any other text gives "Helvetica-Bold" in size 16.
    explicit KXFont(const std::string& text);

    [[nodiscard]] const std::string& getName() const { return name_; }
    [[nodiscard]] int getSize() const { return size_; }
    friend bool operator==(const KXFont&, const KXFont&) = default;

    // Only kept: nothing in the game calls this.
    [[nodiscard]] int getStyle() const { return style_; }

  private:
    std::string name_ = "Helvetica-Bold";
    int size_ = 12;
    int style_ = 0;
};

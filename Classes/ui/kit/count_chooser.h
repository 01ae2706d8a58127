#pragma once

#include <functional>

#include "Classes/ui/kit/slider.h"

/// What the widgets of a count chooser are called; any may be missing. These are the names of most layouts.
struct CountWidgets {
    const char* label = "jszjsr";
    const char* less = "zuo";
    const char* more = "you";
    const char* track = "mpc";
    const char* bar = "jd2";
    const char* thumb = "gd2";
    const char* dragArea = "dianjiquyu";
    const char* keypad = "";  // a tap on it opens the keypad
};

/// A number between two ends, chosen by slider, steppers or keypad. It is a member of the panel whose widgets it uses.
class CountChooser {
  public:
    CountChooser() = default;
    CountChooser(const CountChooser&) = delete;
    CountChooser& operator=(const CountChooser&) = delete;

    /// `onChange` hears of every number that is shown, the first one too.
    void attach(Widget ui, const CountWidgets& names = {}, std::function<void(int)> onChange = {});
    /// A maximum below the minimum is the only number.
    void setRange(int minimum, int maximum, int count);
    void set(s64 count);  // brought between the ends

    [[nodiscard]] int count() const { return count_; }
    [[nodiscard]] s64 total(u32 unitPrice) const { return s64{unitPrice} * count_; }

    // Only kept: nothing in the game calls this.
    [[nodiscard]] int maximum() const { return maximum_; }

  private:
    void showShare(float share) const;

    Widget label_, less_, more_, bar_;
    Slider slider_;
    std::function<void(int)> onChange_;
    int minimum_ = 0;
    int maximum_ = 0;
    int count_ = 0;
};

/// Opens the keypad over all panels. `onEnter` isn't called once the owner has left the stage. With a maximum of 0
/// there is nothing to choose, and no keypad.
void openKeypad(Widget owner, int start, int maximum, std::function<void(int)> onEnter);

/// In whole percent, without overflow; 0 of a whole of 0.
[[nodiscard]] constexpr int percentOf(s64 part, s64 whole) {
    return whole > 0 ? static_cast<int>(static_cast<long double>(part) * 100 / static_cast<long double>(whole)) : 0;
}

#pragma once

#include <functional>
#include <string>

#include "Classes/ui/kit/widget.h"
#include "Classes/ui/text/text_input_ui.h"
#include "kxtek/ui/text/ime_listener.h"

class ComboxTextInputArea;
class SimpleTextInput;

// What several panels of the guild have.

inline constexpr int kGuildGrey = 0x808080;

/// Tells when the keyboard of an input opens and closes, for as long as this lives.
class KeyboardWatch final : private IMEListener {
  public:
    KeyboardWatch() = default;
    KeyboardWatch(const KeyboardWatch&) = delete;
    KeyboardWatch& operator=(const KeyboardWatch&) = delete;
    ~KeyboardWatch() {
        if (stop_) stop_();
    }

    /// Once. Null is ignored.
    template <class Input>
    void watch(Input* input, std::function<void(bool open)> onChange) {
        if (!input) return;
        onChange_ = std::move(onChange);
        input->addIMEListener(this);
        stop_ = [this, held = engine::Ref<Input>(input)] { held->removeIMEListener(this); };
    }

  private:
    bool attachWithIME(UIBaseComponent*) override { return onChange_(true), true; }
    bool detachWithIME(UIBaseComponent*) override { return onChange_(false), true; }

    std::function<void(bool)> onChange_;
    std::function<void()> stop_;
};

/// Lets an input of the layout take a name of twelve characters. Null when it is none.
SimpleTextInput* limitToName(Widget input, int rgb);
/// A line for such a name that fills the widget. Without one it is on no stage, and its text stays empty.
engine::Ref<TextInputUI> addNameInput(Widget place, int rgb, const std::string& placeholder = "");
/// An area for 200 characters that fills a scroll pane, or a canvas less these margins. Null without the widget.
ComboxTextInputArea* addTextArea(Widget place, int rgb, float top = 10, float bottom = 10);

/// Lets the toggle "xuanzhong" of a row take taps. Scripts know it as "LegionItem".
void makeSelectable(Widget row, std::function<void(Widget toggle)> onTap);
/// Checks that toggle in one row of a list, and in no other.
void selectRow(Widget list, Widget row);
/// The page that a button "More" leads to: as its layout's "userTag" says, the one before or the next.
[[nodiscard]] int pageBehind(Widget moreButton, int page);
/// The file of a picture that the server names by number: `guildPicture("zongmen1/", 3)`.
[[nodiscard]] std::string guildPicture(const std::string& prefix, u32 number, const std::string& suffix = "");

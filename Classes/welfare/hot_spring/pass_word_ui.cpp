/*
 * Takes a number from the keypad and shows either it or an error.
 */
#include "Classes/welfare/hot_spring/pass_word_ui.h"

#include "Classes/ui/kit/count_chooser.h"

namespace {

const PanelLayout kRoomPasswordLayout{"pelk_wenquan/ui_wenquanpw.gui.xml", {"bg1", "pw", "error", "btn2"}};

constexpr TextId kPasswordTooShort{30, 8};
constexpr int kLowestPassword = 99, kHighestPassword = 999999;

}  // namespace

bool PassWordUI::init() {
    onTap({
        {"btn2", &PassWordUI::closeAtOnce},
        {"bg1", [this] { openKeypad(ui["bg1"], 0, kHighestPassword, [this](int number) { getInputNum(number); }); }},
    });
    return static_cast<bool>(open(kRoomPasswordLayout));
}

void PassWordUI::getInputNum(int number) {
    // A number such as 5 is too low: it blanks the password and shows the error. A valid one
    // blanks the error again.
    const bool valid = number >= kLowestPassword;
    ui["pw"].setText(valid ? std::to_string(number) : " ");
    ui["error"].setText(valid ? Text(" ") : kPasswordTooShort);
}

#include "Classes/welfare/hot_spring/bath_house_ui.h"

#include "Classes/ui/kit/count_chooser.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

namespace {

const PanelLayout kRoomStripLayout{"pelk_wenquan/ui_wenquaninfo.gui.xml", {"bg", "bg1", "bg2", "guanli"}};
const PanelLayout kRoomManagerLayout{"pelk_wenquan/ui_wenquanmanage.gui.xml", {"pwsetting", "invite", "close"}};
const PanelLayout kRoomPasswordLayout{"pelk_wenquan/ui_wenquanpw.gui.xml", {"bg1", "pw", "error", "btn2"}};
const PanelLayout kRoomInviteLayout{"pelk_wenquan/ui_wenquaninvite.gui.xml", {"close"}};

constexpr TextId kPasswordTooShort{30, 8};
constexpr int kLowestPassword = 99, kHighestPassword = 999999;

}  // namespace

bool BathHouseUI::init() {
    if (!openPart(kRoomStripLayout)) return false;
    ui["bg"].disable();
    const auto placeAt = [left = KXUIEditDecode::getRealZeroPositon().x](Widget widget, float x) {
        widget.moveTo(left + x, widget.position().y);
    };
    placeAt(ui["bg1"], KXUIEditDecode::getRealUsedScreenSize().width - ui["bg1"].size().width);
    placeAt(ui["bg2"], 4);
    placeAt(ui["guanli"], 12);
    onTap({{"guanli", [] { showPanel(BathHouseManagerUI::node()); }}});
    return true;
}

bool BathHouseManagerUI::init() {
    onTap({
        {"pwsetting", [this] { showAbove(PassWordUI::node()); }},
        {"invite", [this] { showAbove(BathHouseInviteUI::node()); }},
    });
    return static_cast<bool>(open(kRoomManagerLayout));
}

bool PassWordUI::init() {
    onTap({
        {"btn2", &PassWordUI::leaveAtOnce},
        {"bg1", [this] { openKeypad(ui["bg1"], 0, kHighestPassword, [this](int number) { getInputNum(number); }); }},
    });
    return static_cast<bool>(open(kRoomPasswordLayout));
}

void PassWordUI::getInputNum(int number) {
    const bool valid = number >= kLowestPassword;
    if (valid) password_ = number;
    ui["pw"].setText(valid ? std::to_string(number) : " ");
    ui["error"].setText(valid ? Text(" ") : kPasswordTooShort);
}

bool BathHouseInviteUI::init() { return static_cast<bool>(open(kRoomInviteLayout)); }

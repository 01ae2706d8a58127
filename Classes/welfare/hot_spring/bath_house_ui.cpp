/*
 * Lays out the room strip against the used part of the screen and opens the room manager from its
 * button.
 */
#include "Classes/welfare/hot_spring/bath_house_ui.h"

#include "Classes/welfare/hot_spring/bath_house_manager_ui.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

namespace {

const PanelLayout kRoomStripLayout{"pelk_wenquan/ui_wenquaninfo.gui.xml", {"bg", "bg1", "bg2", "guanli"}};

}  // namespace

bool BathHouseUI::init() {
    if (!openPart(kRoomStripLayout).layFromCorner()) return false;
    ui["bg"].disable();
    const auto placeAt = [left = KXUIEditDecode::getRealZeroPositon().x](Widget widget, float x) {
        widget.moveTo(left + x, widget.position().y);
    };
    // On a screen 960 wide, a bg1 of 200 starts at 760 and so ends at the right edge.
    placeAt(ui["bg1"], KXUIEditDecode::getRealUsedScreenSize().width - ui["bg1"].size().width);
    placeAt(ui["bg2"], 4);
    placeAt(ui["guanli"], 12);
    onTap({{"guanli", [] { showPanel(BathHouseManagerUI::node()); }}});
    return true;
}

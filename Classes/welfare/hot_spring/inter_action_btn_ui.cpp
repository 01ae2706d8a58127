/*
 * Shows two buttons at the touched point; both open InterActionUI, one for interactions and one
 * for gifts. The opener takes the point from its first two arguments, as x and y.
 */
#include "Classes/welfare/hot_spring/inter_action_btn_ui.h"

#include "Classes/ui/panel/openers.h"
#include "Classes/welfare/hot_spring/inter_action_ui.h"

namespace {

const PanelLayout kBatherButtonsLayout{"pelk_wenquan/ui_wenquanbtn.gui.xml",
                                       {"di", "totalcontainers", "hudong", "songli"}};
const PanelOpener kBatherButtonsOpener{
    "InterActionBtnUI", [](const OpenerArgs& args) {
        return InterActionBtnUI::node({static_cast<float>(args[0]), static_cast<float>(args[1])});
    }};

}  // namespace

bool InterActionBtnUI::init() {
    if (!open(kBatherButtonsLayout)) return false;
    onTapBeside("totalcontainers", &InterActionBtnUI::closeAtOnce);
    onTap({
        {"hudong", [this] { showAbove(InterActionUI::node(/*gift=*/false)); }},
        {"songli", [this] { showAbove(InterActionUI::node(/*gift=*/true)); }},
    });
    return true;
}

void InterActionBtnUI::onEnter() {
    SteadyPanel::onEnter();
    // The point is kept from construction until the panel enters the stage, and the buttons move
    // there.
    ui["di"].moveToScreen(touch_);
}

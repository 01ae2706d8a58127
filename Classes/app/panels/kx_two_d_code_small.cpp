/*
 * Shows the plain invite code and shares it on the timeline, leaving the picture and the sharing
 * to the base class.
 */
#include "Classes/app/panels/kx_two_d_code_small.h"

#include "Classes/ui/panel/openers.h"

namespace {

const PanelLayout kSmallInviteLayout{"pelk_shezhi/ui_fengxaing.gui.xml", {"erweima", "fenxiang", "guanbianniu"}};
// Opening by name gives null while one is open, whereas node() would hand back the open one.
const PanelOpener kSmallInviteOpener{"KXTwoDCode_Small", [](const OpenerArgs&) {
                                         return KXTwoDCode_Small::getInstance() ? nullptr : KXTwoDCode_Small::node();
                                     }};

}  // namespace

bool KXTwoDCode_Small::init() {
    if (!openCode(kSmallInviteLayout)) return false;
    onTap({{"fenxiang", [] { share(kTimeline); }}});
    // Icon 0 with a fixed file name: the player's stored choice is not looked at here.
    requestCode(0, "pelk2dcode.png");
    return true;
}

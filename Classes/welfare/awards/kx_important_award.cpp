/*
 * Shows the rewards of one day under a title with its number. The slots are filled by the login
 * panel's static method as row 0, which works because this layout names its slots the same way.
 */
#include "Classes/welfare/awards/kx_important_award.h"

#include "Classes/welfare/awards/kx_continue_login_award.h"

namespace {

const PanelLayout kDayAwardLayout{"pelk_lxdl/ui_tankuang.gui.xml", {"biaoti", "item0", "close"}};
constexpr TextId kAwardOfDay{0, 240};

}  // namespace

bool KXImportantAward::init() { return static_cast<bool>(open(kDayAwardLayout)); }

void KXImportantAward::updateUI(u8 day, const LoginAward& list) {
    ui["biaoti"].setText(kAwardOfDay(day));
    KXContinueLoginAward::setLoginAward(list, ui, 0);
}

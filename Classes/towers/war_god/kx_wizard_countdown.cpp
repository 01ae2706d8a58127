/*
 * Shows a number in digit pictures and lowers it by one on each tick of a one-second timer.
 */
#include "Classes/towers/war_god/kx_wizard_countdown.h"

#include "Classes/towers/common/tower_art.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

namespace {

const PanelLayout kSecondsLayout{"pelk_mainui/ui_zongmenzhan_daojishi_1.gui.xml", {"wenzi", "shuzi"}};
constexpr DigitFont kSecondsDigits{"pelkui/res/picture/pata1/patanumber.png", 33, 41};

}  // namespace

bool KXWizardCountdown::init() {
    if (!openPart(kSecondsLayout)) return false;
    setPositionY(KXUIEditDecode::getRealUsedScreenSize().height);
    setScaleY(-1);
    ui.showAll({"wenzi", "shuzi"});
    numberLabel_ = addDigits(ui["shuzi"], kSecondsDigits, static_cast<int>(seconds_));
    ticks_.every(1, [this] { wizardUpdate(); });
    return true;
}

void KXWizardCountdown::wizardUpdate() {
    // Starting at 3 it shows 3, 2, 1 and 0, and goes on the fourth tick. It returns at once
    // because removal may destroy the object.
    if (--seconds_ < 0) return removeFromParent();
    if (numberLabel_) numberLabel_->setString(std::to_string(static_cast<int>(seconds_)));
}

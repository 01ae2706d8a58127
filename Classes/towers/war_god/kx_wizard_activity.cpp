/*
 * Opens a fixed layout on which both buttons do the same thing: they close the panel.
 */
#include "Classes/towers/war_god/kx_wizard_activity.h"

namespace {

const PanelLayout kSpecialHoursLayout{"pelk_pata/ui_wushentahuodongsm.gui.xml", {"guanbi1", "queren1"}};

}  // namespace

bool KXWizardActivity::init() {
    onTap({{"guanbi1", &Panel::setClosedEvent}, {"queren1", &Panel::setClosedEvent}});
    return static_cast<bool>(open(kSpecialHoursLayout));
}

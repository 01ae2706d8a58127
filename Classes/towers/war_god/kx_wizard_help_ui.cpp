/*
 * Puts the rules as rich text on a sheet inside a scrolling pane, with the panel itself as the
 * listener for links. The sheet must get its height before the pane works out its bounds.
 */
#include "Classes/towers/war_god/kx_wizard_help_ui.h"

#include "Classes/towers/common/tower_art.h"
#include "Classes/ui/text/kx_text_show.h"
#include "kxtek/platform/cc_platform_config_ext.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kRulesLayout{"pelk_pata/ui_wushentabangzhu.gui.xml", {"bangzhuguanbi"}};
constexpr TextId kTowerRules{35, 61};
constexpr float kRoomBelowRules = 30;

}  // namespace

bool KXWizardHelpUI::init() {
    if (!openWindow(kRulesLayout)) return false;
    onTap({{"bangzhuguanbi", &Panel::setClosedEvent}});
    KXUIScrollNode* const pane = ui["jieshaogundong"].scrollNode();
    const Widget sheet = ui["wenzi10001"];
    // The window stays usable, with its close button, even when the layout has no pane or sheet.
    if (!pane || !sheet) return true;
    KXTextShow* const rules = sheet.setRichText(kTowerRules, {.links = this});
    // Rules 500 high make a sheet of 530.
    sheet.node()->setContentSize({sheet.size().width, static_cast<float>(rules->getHeigh()) + kRoomBelowRules});
    ui["jieshaogundong"].enable().scrollVertically().showSideBar(false).bounce(false);
    pane->resetBounds();
    return true;
}

void KXWizardHelpUI::textLink(const std::string& link, engine::Point) { CCPlatformConfigExt::openURL(link); }

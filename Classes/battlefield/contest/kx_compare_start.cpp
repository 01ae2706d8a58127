/*
 * Shows a popup with the portrait and name of a challenger. create makes and fills it; show can be
 * called again to put a newer challenge into the open popup.
 */
#include "Classes/battlefield/contest/kx_compare_start.h"

namespace {

const PanelLayout kChallengeLayout{"pelk_biping/ui_tanchu1.gui.xml", {"touxiang", "neirong", "yingzhan"}};

}  // namespace

KXCompareStart* KXCompareStart::create(const std::string& name, int p, int q) {
    KXCompareStart* const popup = initPanel(new KXCompareStart);
    if (popup) popup->show(name, p, q);
    return popup;
}

void KXCompareStart::show(const std::string& name, int p, int q) const {
    // Factors 2 and 3 give the number 7; if either is 0, the number is 1.
    ui["touxiang"].setPicture(kxStringFormat("pelkui/res/picture/pinzhan/100{0%d}.png", p * q + 1), /*stretch=*/false);
    ui["neirong"].setRichText(Text(name), {.size = 22});
}

bool KXCompareStart::init() {
    onTap({{"yingzhan", &Panel::setClosedEvent}});
    return static_cast<bool>(open(kChallengeLayout));
}

/*
 * Shows what is left of two daily allowances and a button that sends the hero to the escort.
 * Opening the panel asks the server for the escort config; the world's handler puts the reply into
 * the store, and only then does updateUI draw from there. The panel keeps no copy of its own, so
 * drawing and tapping both judge by the store as it is at that moment.
 */
#include "Classes/battlefield/escort/kx_escort_enter.h"

#include "Classes/battlefield/escort/escort.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/escort/escort_config_list_notify.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/openers.h"

namespace {

const PanelLayout kEscortEntryLayout{"pelk_yunbiao/ui_rukou.gui.xml", {"num", "num1", "qianwang", "guanbianniu"}};
const PanelOpener kEscortEntryOpener{"KXEscortEnter", [](const OpenerArgs&) { return KXEscortEnter::create(); }};

constexpr TextId kLeftOfToday{5, 212};
constexpr int kUsedUpRed = 0xFF0000;

void showTimesLeft(Widget label, int used, int most) {
    // With 3 allowed and 4 used it reads 0 of 3 and not -1, and it turns red as soon as the two
    // numbers are equal.
    label.setText(kLeftOfToday(std::max(most - used, 0), most)).setColor(used >= most ? kUsedUpRed : kParchment);
}

}  // namespace

bool KXEscortEnter::init() {
    if (!open(kEscortEntryLayout)) return false;
    onTap({{"guanbianniu", &Panel::setClosedEvent}, {"qianwang", &KXEscortEnter::go}});
    onReply({{kEscortConfigured, &KXEscortEnter::updateUI}});  // the world has read it
    // Stays hidden until the reply, because mayGo would otherwise judge by whatever the store held
    // before.
    ui["qianwang"].hide();
    KXSenderHandler::getEscortConfig();
    return true;
}

bool KXEscortEnter::mayGo() {
    const EscortConfigListNotify& escort = *store().getEscortConfigList();
    return store().level >= escort.minLevel && escort.escortState != kEscortNotOffered;
}

void KXEscortEnter::updateUI() const {
    const EscortConfigListNotify& escort = *store().getEscortConfigList();
    showTimesLeft(ui["num"], escort.escortUsed, escort.escortMax);
    showTimesLeft(ui["num1"], escort.secondUsed, escort.secondMax);
    ui["qianwang"].show(mayGo());
}

void KXEscortEnter::go() {
    // Checked again because the store may have changed since the button was shown. The panel
    // closes either way.
    if (mayGo()) walkToEscort();
    setClosedEvent();
}

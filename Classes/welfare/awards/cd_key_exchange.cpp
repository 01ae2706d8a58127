/*
 * Sends a gift code typed in an NPC's dialogue and writes the outcome in the result line. The base
 * class provides the input window and gets its captions from the four getters here. A timer
 * started in setFather() watches the dialogue and closes this panel along with it.
 */
#include "Classes/welfare/awards/cd_key_exchange.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/welfare/awards/kx_cd_key_exchange.h"
#include "Classes/welfare/welfare_looks.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "VarskMobileCom/Ui/ui_edit/text_input.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelOpener kNpcCodeOpener{"CDKeyExchange", [](const OpenerArgs&) { return CDKeyExchange::node(); }};
constexpr TextId kCodeTitle{14, 1}, kCodePlaceHolder{14, 2}, kCodeDescription{14, 3}, kCodeButton{14, 4};

}  // namespace

CDKeyExchange* CDKeyExchange::node() { return initPanel(new CDKeyExchange); }

bool CDKeyExchange::init() {
    setCDKeyParent(true);
    if (!CommonInputComponent::init()) return false;
    Widget(childOfClass<TopUIEditNode>(this)).letTouchesThrough();
    return true;
}

void CDKeyExchange::setFather(MenuController* father) {
    CommonInputComponent::setFather(father);
    if (!father) return;
    // Holds a link to the dialogue and not a bare pointer, since the dialogue may be destroyed
    // between two ticks. The link then gives null, which counts as closed.
    dialogueWatch_.every(0, [this, dialogue = father->link()] {
        if (dialogue.get() && !dialogue.get()->isClosing()) return;
        setClosedEvent();
        // Without this the next tick would ask for the close again.
        dialogueWatch_.stop();
    });
}

void CDKeyExchange::onTouchInUE(const std::string& name, UIBaseComponent*) {
    if (name == "button1") requests_.request(kGiftCodeReply, [this] { KXSenderHandler::cdKeyExchangeRQ(typedText()); });
}

void CDKeyExchange::onReceived(NetDataPackage* package) {
    const bool redeemed = package->getResult() == 0;
    // The text is read only after a refusal. A success empties the line, so an earlier refusal
    // doesn't stay beside the celebration.
    Widget(getResultNode()).setText(redeemed ? "" : ServerText(package->popString()));
    if (redeemed) welfareLooks::celebrateClaim();
}

std::string CDKeyExchange::getTitle() { return kCodeTitle.str(); }
std::string CDKeyExchange::getPlaceHolder() { return kCodePlaceHolder.str(); }
std::string CDKeyExchange::getDescription() { return kCodeDescription.str(); }
std::string CDKeyExchange::getButtonName() { return kCodeButton.str(); }

/*
 * Drives the small windows in which a name is typed to befriend, block or declare a foe. A tap on
 * the button checks the text and passes it to the subclass's send under the reply code given at
 * construction. The answer with that code closes the window on result 0 and otherwise hands the
 * server's text to showRefusal, so the player can try again.
 */
#include "Classes/social/friends/name_inputs.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/social/social_codes.h"
#include "Classes/social/friends/player_rows.h"
#include "Classes/ui/kit/controls.h"
#include "VarskMobileCom/Ui/ui_edit/button.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "VarskMobileCom/Ui/ui_edit/text_input.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/ui/text/simple_text_input.h"

namespace {

constexpr TextId kAddFriendTitle{0, 91};
constexpr TextId kAddToBlacklistTitle{0, 92};
constexpr TextId kAddWord{0, 143};
constexpr TextId kEnterAName{0, 198};
constexpr TextId kAddFoeTitle{0, 206};
constexpr int kLongestName = 12;

}  // namespace

bool PlayerNameInput::init() {
    if (!CommonInputComponent::init()) return false;
    if (SimpleTextInput* const input = textFieldOf(getInputNode())) input->setMaxCharCount(kLongestName);
    Widget(getButtonNode()).setText(getButtonName());
    const auto onAnswer = [this](NetDataPackage* reply) {
        if (!requests_.answered()) return;  // it is about an offer that was taken meanwhile
        if (reply->getResult() == 0)
            setClosed();
        else
            showRefusal(ServerText(reply->popString()));
    };
    requests_.listen(reply_, onAnswer);
    return true;
}

std::string PlayerNameInput::getButtonName() { return kAddWord.str(); }
std::string PlayerNameInput::getPlaceHolder() { return kEnterAName.str(); }

// An empty name is answered with a warning and nothing is sent. The name is captured by reference,
// so it is good only while this call runs.
void PlayerNameInput::onTouchInUE(const std::string& name, UIBaseComponent*) {
    if (name == "close" || name == "totalcontainers") return setClosedEvent();
    if (name != "button1") return;
    const std::string typed = typedText();
    if (typed.empty()) return warn(kEnterAName);
    requests_.request(reply_, [&] { send(typed); });
}

// Every kind other than kFriendList gets the blacklist's title. Both kinds wait for the same reply
// code, and the list kind goes along with the name to tell them apart.
FriendNameInput::FriendNameInput(char listKind)
    : PlayerNameInput(listKind == kFriendList ? kAddFriendTitle : kAddToBlacklistTitle, kPlayerListed),
      listKind_(static_cast<u8>(listKind)) {}

void FriendNameInput::send(const std::string& playerName) { KXSenderHandler::addPlayerList(playerName, listKind_); }

void FriendNameInput::showRefusal(const std::string& reason) { Widget(getResultNode()).setText(reason); }

FoeNameInput::FoeNameInput() : PlayerNameInput(kAddFoeTitle, kFoeAdded) {}

void FoeNameInput::send(const std::string& playerName) { KXSenderHandler::addFoeByName(playerName); }

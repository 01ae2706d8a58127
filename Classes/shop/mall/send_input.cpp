/*
 * Runs the dialog in which the player picks a friend and a count and sends goods to that friend.
 * pickFriend() hides the dialog behind the friend list, and setFriendName() brings it back with
 * the chosen name. send() takes the count from the chooser and the name from its label, and
 * onSent() shows the answer and closes.
 */
#include "Classes/shop/mall/send_input.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/shop/yq_shopping_detail_response.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kPresentLayout{"pelk_shangcheng/ui_zengsong.gui.xml",
                                 {"wpmz", "sxfsz", "jszjsr", "jsslsr", "insert", "bt4", "close"}};
constexpr u16 kPresentSent = 0x4E09;
constexpr int kMostPresents = 999;

}  // namespace

SendInput::SendInput(const SHOPDETAIL& goods) : goodsId_(goods.goodsId), unitPrice_(goods.price), name_(goods.name) {}

bool SendInput::init() {
    if (!open(kPresentLayout).holdTouches()) return false;
    onTap({{"insert", &SendInput::pickFriend}, {"bt4", &SendInput::send}});
    onReply({{kPresentSent, &SendInput::onSent}});
    ui["wpmz"].setText(name_);
    count_.attach(ui, {.keypad = "jszjsr"}, [this](int count) {
        ui["sl"].setText(count);
        ui["sxfsz"].setText(count_.total(unitPrice_));
    });
    // The upper end of 999 also keeps the count within the u16 that send() casts it to.
    count_.setRange(1, kMostPresents, 1);
    return true;
}

void SendInput::pickFriend() {
    // Made before the dialog is hidden, so that without a picker the dialog simply stays visible.
    FriendListUI* const picker = FriendListUI::node(kFriendList, FriendListUI::kPopUpPicker, /*openNearby=*/false);
    if (!picker) return;
    setVisible(false);  // until the picker has gone
    FriendListUI::setFriendNameCallBack(this);
    showAbove(picker);
}

void SendInput::setFriendName(const std::string& name) {
    setVisible(true);
    ui["jsslsr"].setText(name);
}

void SendInput::send() {
    // The name has no field of its own: what setFriendName() wrote into the label is what gets
    // sent.
    request(kPresentSent,
            [this] { KXSenderHandler::shopSend(goodsId_, static_cast<u16>(count_.count()), ui["jsslsr"].text()); });
}

void SendInput::onSent(NetDataPackage* reply) {
    // The dialog closes whatever the text says.
    inform(markup(reply->popString()));
    setClosed();
}

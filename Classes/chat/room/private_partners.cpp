/*
 * Keeps the partner's name in step between the input field, its placeholder and the chat model.
 * The name comes from the model at the start and goes back through updateNameInput(), after typing
 * ends or a row is picked. The last partners are read from the model whenever the pop-out opens,
 * while the friends arrive with a reply from the server. Rows of both kinds end in pickWith().
 */
#include "Classes/chat/room/private_partners.h"

#include "Classes/chat/chat_data.h"
#include "Classes/net/records/social/player_list_response.h"
#include "Classes/social/friends/player_rows.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/rows.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/ui/text/simple_text_input.h"

namespace {

constexpr char kPartnerPopOut[] = "haoyoutanchu";
constexpr char kNamePlaceholder[] = "mingzi";
constexpr u16 kLongestPartnerName = 12;
constexpr u8 kFriendListKind = 0;
constexpr int kOfflineGrey = 0x808080;

}  // namespace

PrivatePartners::PrivatePartners(Widget ui) : ui_(ui), nameInput_(textFieldOf(ui["shuru"])) {
    if (nameInput_) {
        nameInput_->setMaxCharCount(kLongestPartnerName);
        nameInput_->addIMEListener(this);
    }
    ui_["shuru"].setText(ChatData::getInstance()->getSavePrivateName());
    ui_[kNamePlaceholder].disable();  // it lies over the field
    updateNameInput();
    for (const char* const list : {"jqhuadong", "hygundong"}) ui_[list].scrollVertically();
    if (!store().isFriendUnlocked()) ui_["xuanze"].hide();
    // The button and the pop-out share the handler, so a tap on the open pop-out closes it.
    for (const char* const name : {"xuanze", kPartnerPopOut}) ui_[name].onTap([this] { togglePopOut(); });
    ui_[kPartnerPopOut].hide();
}

PrivatePartners::~PrivatePartners() {
    // The field was given a bare pointer to this object, which must not stay there after its end.
    if (nameInput_) nameInput_->removeIMEListener(this);
}

// ---- The name ----

void PrivatePartners::setFriendName(const std::string& name) {
    ui_["shuru"].setText(name);
    // The model gets what the field holds after setText(), not the name as it was passed.
    updateNameInput();
    showNameBlock(true);
}

void PrivatePartners::updateNameInput() {
    if (!nameInput_) return;
    ui_[kNamePlaceholder].show(nameInput_->getText().empty());
    ChatData::getInstance()->setSavePrivateName(nameInput_->getText());
}

void PrivatePartners::showNameBlock(bool shown) const {
    ui_["wk"].show(shown);
    ui_["suopingdi"].show(!shown);
    // Hiding the name closes the pop-out too. Showing it doesn't open the pop-out.
    if (!shown) ui_[kPartnerPopOut].hide();
}

bool PrivatePartners::attachWithIME(UIBaseComponent*) {
    // The placeholder goes even while the field is empty; updateNameInput() brings it back if
    // nothing was typed.
    ui_[kNamePlaceholder].hide();
    return true;
}

bool PrivatePartners::detachWithIME(UIBaseComponent*) {
    updateNameInput();
    return true;
}

// ---- The pop-out ----

void PrivatePartners::togglePopOut() {
    const Widget popOut = ui_[kPartnerPopOut];
    if (popOut.show(!popOut.isShown()).isShown()) setLastPrivateChat();
}

void PrivatePartners::pickWith(Widget button, const std::string& name) {
    // The handler has its own copy of the name: the ROLE_INFO of a friend ends with the reply's
    // list, before a tap can come.
    button.onTap([this, name] {
        setFriendName(name);
        ui_[kPartnerPopOut].hide();
    });
}

void PrivatePartners::setLastPrivateChat() {
    fillRows(ui_["jqhuadong"], ui_["jqname"], ChatData::getInstance()->getPrivateChatName(),
             [this](Widget row, const std::string& name) { pickWith(row.setText(name), name); });
}

void PrivatePartners::onPlayerList(NetDataPackage* reply) {
    PlayerListResponse list;
    list.read(reply);
    // A failed reply or a list of another kind leaves both the store and the rows as they were.
    if (reply->failed() || list.listKind != kFriendListKind) return;
    store().chatRoleInfos = list.simpleRoles;
    updateFriendList(list);
}

void PrivatePartners::updateFriendList(const PlayerListResponse& friends) {
    fillRows(ui_["hygundong"], ui_["hy1"], friends.roles,
             [this](Widget row, const std::unique_ptr<ROLE_INFO>& role) { setFriendInfo(row, *role); });
}

void PrivatePartners::setFriendInfo(Widget row, const ROLE_INFO& role) {
    row["1"].setText(role.name).setColor(role.online ? kParchment : kOfflineGrey);
    row["tx"].setPicture(playerPortrait(role.gender));
    // One of the two signs shows: xb2 for gender 0, xb for any other value.
    row["xb"].show(role.gender != 0);
    row["xb2"].show(role.gender == 0);
    withoutPressEffect(row["xuanzhong"]);
    pickWith(row["xuanzhong"], role.name);
}

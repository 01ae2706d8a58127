/*
 * Lets the player write a mail and sends it. The receiver is typed, given through setName or
 * picked from the friend list; sendMail gathers it with the text and the attachments into one
 * request, and the reply clears the text. The attachments live in attached_, and updateItemList
 * copies their state into the slots after a change. The friend list and the item details are laid
 * over the open mail window, so without one they don't appear.
 */
#include "Classes/social/mail/mail_input_ui.h"

#include <algorithm>
#include <cstdlib>

#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_show.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/social/send_mail_request.h"
#include "Classes/settings/colours.h"
#include "Classes/social/mail/kx_mail_ui.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/ui/text/simple_text_input.h"

namespace {

const PanelLayout kLetterLayout{"pelk_shejiao/ui_fajian-2.gui.xml", {"column1", "annex", "speak", "close"}};

constexpr u16 kMailSent = 0x4803;
constexpr TextId kNoReceiver{6, 2};
constexpr TextId kTooManyAttachments{6, 7};
constexpr TextId kMailWasSent{6, 223};

constexpr int kLongestReceiver = 12;
constexpr int kLongestLetter = 100;
constexpr std::size_t kMostAttachments = 2;
constexpr int kLetterMargin = 10;
constexpr int kLetterColour = kParchment;
constexpr int kAttachmentContext = 5;  // of the item detail
constexpr int kTakeOffMail = 12;       // its action
constexpr int kAttachmentDragTag = 3;

/// Without a mail window nothing opens.
void showOverMailWindow(MenuController* panel) {
    // The window's own menu manager takes the panel, and the window stays open below it.
    const KXMailUI* const window = KXMailUI::getInstance();
    if (MenuManage* const manage = window ? window->getControllerMenuManage() : nullptr)
        manage->setMenuController(panel, /*closeCurrent=*/false, /*toFront=*/true);
}

void backToInbox() {
    if (KXMailUI* const window = KXMailUI::getInstance()) window->initUI(KXMailUI::kInbox);
}

}  // namespace

// Undoes the registration in init, so that a text field which outlives this panel doesn't call it
// any more.
MailInputUI::~MailInputUI() {
    for (const char* const name : {"column1", "display"})
        if (SimpleTextInput* const input = textFieldOf(ui[name])) input->removeIMEListener(this);
}

bool MailInputUI::init() {
    if (!open(kLetterLayout)) return false;
    Widget(getSurface()->getMainRoot()).disable();
    if (SimpleTextInput* const receiver = textFieldOf(ui["column1"])) receiver->setMaxCharCount(kLongestReceiver);
    for (const char* const name : {"column1", "display"})
        if (SimpleTextInput* const input = textFieldOf(ui[name])) input->addIMEListener(this);
    // Has to succeed before any mail is sent, since sendMail and resetInput use textArea_ without
    // asking whether it is there.
    addTextArea();
    onTap({{"shouxin", backToInbox},
           {"speak", &MailInputUI::sendMail},
           {"insert", &MailInputUI::pickFriend},
           {"close", &MailInputUI::close}});

    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    setContentSize(screen);
    appear_ = UIAppear::createScaleAnimation(this, screen, {0.5f, 0.5f}, nullptr, 0.2f, 0.3f);
    appear_->runAppearAnimation();
    return true;
}

void MailInputUI::addTextArea() {
    const engine::Size room = ui["annex"].size();
    // The margin is taken off on both sides: an "annex" of 300 by 200 gives an area of 280 by 180,
    // which is then placed at 10, 10.
    textArea_ = TextInputAreaUI::node(static_cast<int>(room.width) - 2 * kLetterMargin,
                                      static_cast<int>(room.height) - 2 * kLetterMargin);
    textArea_->setStyle(KXUtilExt::getInstance()->getColor(kLetterColour, 255), "Helvetica-Bold", 20, TEXT_ANCHOR_LEFT);
    textArea_->setTextSize(kLongestLetter);
    ui["annex"].add(Widget(textArea_.get()).moveTo(kLetterMargin, kLetterMargin).enable().node());
}

void MailInputUI::close() {
    KXMailUI* const window = KXMailUI::getInstance();
    // The inbox adds write panels of its own that the window doesn't know, and such a panel only
    // takes itself away. The window must let go of its panel first, because leaving the parent may
    // be the end of this object.
    if (window && window->getMailInputUI() == this) window->removeMailInputUI();
    safeRemoveFromParent(/*cleanup=*/true);
}

// ---- The receiver ----

void MailInputUI::setName(const std::string& name) {
    // With the receiver given, the button to pick a friend goes. The picker itself answers through
    // setFriendName, which leaves the button there.
    setFriendName(name);
    ui["insert"].hide();
}

void MailInputUI::setFriendName(const std::string& name) {
    ui["column1"].setText(name);
    // "nnnaaa" is shown only over an empty name; attachWithIME hides it as soon as typing starts,
    // and detachWithIME brings it back if the field was left empty.
    ui["nnnaaa"].show(name.empty());
}

void MailInputUI::pickFriend() {
    if (!KXMailUI::getInstance()) return;
    // The picker hands the chosen name to setFriendName of this panel.
    FriendListUI::setFriendNameCallBack(this);
    showOverMailWindow(FriendListUI::node(kFriendList, FriendListUI::kPopUpPicker, /*openNearby=*/false));
}

bool MailInputUI::attachWithIME(UIBaseComponent* input) {
    if (input == textFieldOf(ui["column1"])) ui["nnnaaa"].hide();
    return true;
}

bool MailInputUI::detachWithIME(UIBaseComponent* input) {
    if (input == textFieldOf(ui["column1"])) ui["nnnaaa"].show(ui["column1"].text().empty());
    // What was typed is cut down to its leading number when the field is left: "12ab" becomes 12,
    // and "abc" becomes 0.
    if (input == textFieldOf(ui["display"]))
        ui["display"].setText(std::strtol(ui["display"].text().c_str(), nullptr, 10));
    return true;
}

// ---- Sending ----

void MailInputUI::sendMail() {
    SendMailRequest letter;
    letter.receiver = ui["column1"].text();
    letter.title = "mail";
    letter.text = textArea_->getString();
    for (const auto& item : attached_) letter.attachments.push_back({item->unitId, item->count});
    // A receiver is a must; of text and attachments, one is enough.
    if (letter.receiver.empty()) return warn(kNoReceiver);
    if (letter.text.empty() && attached_.empty()) return warn(kWriteFirst);
    // The listener runs later and so keeps its own copy of the text that was sent. The sending
    // lambda below holds the letter by reference instead, so it has to run before this method
    // returns.
    const auto onSent = [this, sent = letter.text](NetDataPackage*) {
        warn(kMailWasSent);
        if (textArea_->getString() == sent) resetInput();  // else he writes the next one
    };
    if (request(kMailSent, [&] { KXSenderHandler::sendMessage(&letter); })) requests.listen(kMailSent, onSent);
}

void MailInputUI::resetInput() { textArea_->setString(""); }

// ---- Attachments ----

bool MailInputUI::addItem(const PropItemDisplay& item, u16 count) {
    // More of a kind that is attached raises its count and takes no new place, so it is accepted
    // even when two kinds are attached.
    const auto same = std::ranges::find(attached_, item.unitId, [](const auto& other) { return other->unitId; });
    if (same != attached_.end()) {
        (*same)->count += count;
    } else if (attached_.size() == kMostAttachments) {
        warn(kTooManyAttachments);
        return false;
    } else {
        // An own copy, so that its count can differ from that of the bag's item. The count is set
        // after the copy, which would otherwise write over it.
        const auto& copy = attached_.emplace_back(engine::Ref<PropItemDisplay>::adopt(new PropItemDisplay));
        copy->copy(&item);
        copy->count = count;
    }
    updateItemList();
    return true;
}

bool MailInputUI::delItem(const PropItemDisplay* attached) {
    // Compared by address: the pointer has to be one of those in attached_, not an equal item from
    // the bag. It may point to nothing afterwards and isn't used again.
    const bool found = std::erase_if(attached_, [attached](const auto& item) { return item.get() == attached; }) > 0;
    updateItemList();
    return found;
}

void MailInputUI::updateItemList() const {
    // Slots beyond the attachments are given null: with one attachment and two slots, the second
    // is emptied.
    for (std::size_t i = 0; i < itemSlots.size(); ++i)
        itemSlots[i]->updateItem(i < attached_.size() ? attached_[i].get() : nullptr);
}

void MailInputUI::removeItem(std::size_t index) const {
    // A slot without an attachment can report its index too, and then nothing opens.
    if (index < attached_.size())
        showOverMailWindow(ItemDetail::roleBagAndEquipNode(attached_[index].get(), kAttachmentContext, /*isBag=*/true,
                                                           /*isFashion=*/false));
}

void MailInputUI::itemAction(UIComponent*, ActionEvent* event) {
    if (!event || !event->action) return;
    // The number is stored in the pointer itself and must not be read through: an index for
    // "item", a role id for "chourenok". A negative index turns into a huge one, which removeItem
    // ignores.
    const auto number = reinterpret_cast<std::intptr_t>(event->action->getActionData());
    if (event->action->toString() == "item") removeItem(static_cast<std::size_t>(number));
    if (event->action->toString() == "chourenok") KXSenderHandler::addFoeByID(static_cast<s32>(number));
}

/// An attachment that is dragged away is taken off.
void MailInputUI::onStopDragDropInUE(UIBaseComponent* receiver, UIBaseComponent* dragged) {
    if (!receiver || !dynamic_cast<ItemShow*>(dragged) || dragged->getDragDropTag() != kAttachmentDragTag) return;
    const auto index = static_cast<std::size_t>(dragged->getTag());
    // Dropped on a place that accepts the same tag, it has only moved among the attachments and
    // stays. The second check covers the drag of an empty slot.
    if (receiver->getAcceptDragDropTag() == kAttachmentDragTag || index >= attached_.size()) return;
    ItemDetail* const detail = ItemDetail::detailNode(attached_[index].get(), kAttachmentContext);
    // Any answer but 0 leaves the attachment where it is.
    if (!detail || detail->checkMenu(kTakeOffMail) != 0) return;
    showOverMailWindow(detail);
    detail->doFunction(kTakeOffMail);
}

/*
 * Runs the inbox: its rows, the one open mail, and taking and deleting. A list reply rewrites the
 * rows and selects one; selecting asks for the detail, whose reply fills the right-hand side
 * through setMailInfo. Takes and deletes end by asking the server for the list again, so the rows
 * follow its state. While deleteAll_ is set, the same replies drive a chain instead that empties
 * and deletes the queued mails one after the other.
 */
#include "Classes/social/mail/mail_list_ui.h"

#include <algorithm>

#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_slots.h"
#include "Classes/items/item_texts.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/colours.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/settings/text_parse.h"
#include "Classes/social/friends/player_rows.h"
#include "Classes/social/mail/kx_mail_ui.h"
#include "Classes/social/mail/mail_input_ui.h"
#include "Classes/social/mail/mail_links.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/text/scroll_message.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kInboxLayout{"pelk_shejiao/youjianzhuye.gui.xml", {"nrk", "xinjian", "yjgd", "nk2"}, {"nrk"}};

enum MailReply : u16 {
    kMailList = 0x4805,
    kMailDetail = 0x4807,
    kAttachmentsTaken = 0x4809,
    kMailDeleted = 0x480B,
    kAllAttachmentsTaken = 0x480E,
};

constexpr TextId kMailWasDeleted{6, 22};
constexpr TextId kReallyDeleteMail{6, 3060};
constexpr TextId kNoMailMarked{7, 6};
constexpr TextId kNoMailToMark{7, 7};

// The member pointers let one table serve both showing an amount and setting it to zero once it
// has been taken.
constexpr struct {
    s32 MailInfoReponse::*amount;
    const char* icon;
    const char* label;
    TextId name;
} kMailAmounts[] = {
    {&MailInfoReponse::amount1, "huobi", "shuliang", {29, 17}},
    {&MailInfoReponse::amount3, "huobi2", "shuliang2", {29, 18}},
    {&MailInfoReponse::amount2, "huobi1", "shuliang1", {29, 19}},
};

// Page numbers count in this size, so each request must use the same one: page index 2 starts
// after 50 mails.
constexpr int kMailsPerPage = 25;
// The number of pages is sent as a u8, and a higher one would wrap.
constexpr int kMostPagesAtOnce = 255;
constexpr int kLowerEdge = 1;  // of a scroll node
constexpr float kListInset = 2;
constexpr std::size_t kAttachmentSlots = 5;
constexpr u8 kOffersReply = 1;  // a detail state: a player wrote it
constexpr int kMailTextColour = kParchment;
constexpr int kGainFontSize = 24;
constexpr int kGainColour = kLeafGreen;

void getPropGotMessage(const std::string& name, int count) {
    // Amounts of 0 are passed in as well and give no line.
    if (count <= 0) return;
    const Text line = markup("{0%s} {1%s}X{2%d}", kReceivedWord, name, count);
    if (ScrollMessage* const notices = ScrollMessage::getInstance())
        notices->addInfo(line, kGainFontSize, kGainColour, 0);
}

bool hasSomethingToTake(const MailInfoReponse& mail) {
    // What a player wrote offers nothing to take, whatever else the detail holds.
    return mail.detailState != kOffersReply &&
           (!mail.attachments.empty() || mail.amount1 > 0 || mail.amount2 > 0 || mail.amount3 > 0);
}

void closeMailWindow() {
    // Goes through the window's own closing, so that a social window around it closes too.
    if (KXMailUI* const window = KXMailUI::getInstance()) window->setClosedEvent();
}

}  // namespace

bool MailListUI::init() {
    // The scroll node is used without a check later on, so the panel doesn't start without it.
    if (!openPart(kInboxLayout) || !ui["nrk"].scrollNode()) return false;
    KXUtilExt::getInstance()->handleUIPanelAction(getSurface());
    // "xinjian" is the pattern that each row is copied from and isn't shown itself.
    ui.hideAll({"xinjian", "annex1", "zwyj"});
    ui["yijian"].show();
    ui["yjgd"].scrollVertically().showSideBar(false).bounce(false).clip();
    Widget(ui["yjgd"].scrollNode()).enable();
    ui["nrk"].moveTo(ui["nrk"].position().x + kListInset, ui["nrk"].position().y + kListInset);
    ui["nrk"].scrollVertically().scrollNode()->setDelegate(this);
    showBalances();
    // No mail is open yet, so this puts the right-hand side into its empty state.
    updateContent();

    // The mail is looked up when the button is tapped, not now; without an open mail the tap does
    // nothing.
    const auto withOpenMail = [this](void (MailListUI::*action)(u64)) {
        return [this, action] {
            if (openMail_) (this->*action)(openMail_->mailId);
        };
    };
    const auto reply = [this] {
        if (openMail_) write(openMail_->senderName);
    };
    onTap({{"yijian", [this] { request(kAllAttachmentsTaken, KXSenderHandler::getAllMails); }},
           {"xiexin", [this] { write({}); }},
           {"backBtn", closeMailWindow},
           {"extraction", withOpenMail(&MailListUI::take)},
           {"bt2", withOpenMail(&MailListUI::askToDelete)},
           {"reply", reply},
           {"huifu", reply},
           {"bt1", &MailListUI::doSelectAll}});

    const auto onDetail = [this](NetDataPackage* package) {
        auto mail = engine::Ref<MailInfoReponse>::adopt(new MailInfoReponse);
        mail->read(package);
        // The player may have gone on to another mail before this reply came. It is shown only if
        // it belongs to the row selected now.
        const bool wanted = selected_ < rows_.size() && rows_[selected_].getMailItem().mailId == mail->mailId;
        if (wanted && !package->failed()) setMailInfo(std::move(mail));
    };
    onReply({{kMailList, &MailListUI::onList},
             {kMailDetail, onDetail},
             {kAttachmentsTaken, &MailListUI::onTaken},
             {kMailDeleted, &MailListUI::onDeleted},
             {kAllAttachmentsTaken, &MailListUI::onAllTaken}});
    return true;
}

// ---- The rows ----

void MailListUI::requestPage(int rowsPerPage, int pages, int firstPage) {
    request(kMailList, [=] {
        KXSenderHandler::getMailList(static_cast<u8>(rowsPerPage), static_cast<u8>(pages), static_cast<s16>(firstPage));
    });
}

// Only the first page; the rows of further pages go when it arrives.
void MailListUI::reload() { requestPage(kMailsPerPage, 1, 0); }

// Asks for all the pages held in one reply, so that the list keeps its length: with 3 pages held,
// up to 75 mails come back. Before the first list it asks for one page.
void MailListUI::refreshMail() { requestPage(kMailsPerPage, std::clamp(pagesHeld_, 1, kMostPagesAtOnce), 0); }

void MailListUI::checkScrollNodeBound(KXUIScrollNode*, int edge) {
    if (edge != kLowerEdge || pullAnswered_) return;
    // Set even when there is no further page; while it is set, reaching the edge again asks for
    // nothing.
    pullAnswered_ = true;
    // Pages count from 0, so the number held is also the index of the next: with 2 held, index 2
    // is asked for, provided that the server has more than 2.
    if (pagesHeld_ < pageCount_.value_or(0)) requestPage(kMailsPerPage, 1, pagesHeld_);
}

void MailListUI::onList(NetDataPackage* reply) {
    MailListReponse list;
    list.read(reply);
    if (isNoList(reply)) return;
    // An empty list goes on to setMailList all the same, so that the old rows disappear.
    if (list.items.empty()) warnOf(reply);
    setMailList(list);
}

void MailListUI::setMailList(MailListReponse& list) {
    // Remembered by its id before the rows are written over, since the mail may come back at
    // another index.
    const u64 selectedMail = selected_ < rows_.size() ? rows_[selected_].getMailItem().mailId : 0;
    // A reply that starts at page 0 replaces all rows; a later page is added below those held.
    const std::size_t kept = list.pageIndex == 0 ? 0 : rows_.size();
    pageCount_ = list.pageCount;
    // A reply from page 0 with 75 mails gives 3 pages held, and so does one from page 2 with 25.
    pagesHeld_ = list.pageIndex + pagesFor(list.items.size(), kMailsPerPage);
    std::vector<YQ_MAIL_ITEM> entries;
    // A mail that came meanwhile has pushed one that is held onto the next page.
    for (const auto& item : list.items)
        if (kept == 0 || !getMListItem(item->mailId)) entries.push_back(std::move(*item));
    updateListUI(std::move(entries), kept);
    if (kept > 0) return;  // the player has only looked down the list, and reads on
    // New mails have pushed it down. One that has gone leaves the selection to the next.
    const MListItem* const stillThere = getMListItem(selectedMail);
    // With 5 rows left and row 7 selected before, row 4 is next. With no rows the subtraction
    // wraps to the largest number, and select copes with whatever index comes out.
    const std::size_t next = std::min(selected_, rows_.size() - 1);
    select(stillThere ? static_cast<std::size_t>(stillThere - rows_.data()) : next);
    scrollToSelected();
}

/// From the row `first` on. The rows that are there are written over, as a take or a delete changes few of hundreds.
void MailListUI::updateListUI(std::vector<YQ_MAIL_ITEM> entries, std::size_t first) {
    KXUIScrollNode* const list = ui["nrk"].scrollNode();
    const std::size_t count = first + entries.size();
    // Surplus rows go from the end only, so the others keep their index and place. Going from 50
    // mails to 48 removes two rows and refills the rest.
    for (; rows_.size() > count; rows_.pop_back())
        list->removeComponent(rows_.back().widget().node(), /*cleanup=*/true);
    while (rows_.size() < count) {
        const std::size_t index = rows_.size();
        const Widget row = ui["xinjian"].copy();
        if (!row) return;
        // The index can be fixed in the tap handler, because a row never moves to another one.
        // Tapping the selected row asks again only while its mail hasn't opened.
        row.moveTo(0, row.size().height * static_cast<float>(index)).onTap([this, index] {
            if (index != selected_ || !openMail_) select(index, /*byTap=*/true);
        });
        list->addComponent(row.node());
        rows_.emplace_back(row);
    }
    for (YQ_MAIL_ITEM& entry : entries) rows_[first++].setMailItem(std::move(entry));
    // After rows were added or removed, so that the scroll range fits the new number.
    list->resetBounds();
    ui["zwyj"].show(rows_.empty());
}

/// The former mail closes at once, so that the buttons never act on another than the marked one.
void MailListUI::select(std::size_t index, bool byTap) {
    // The old index may lie beyond the rows after the list has shrunk.
    if (selected_ < rows_.size()) rows_[selected_].setSelected(false);
    // An index out of range falls back to the first row; without rows it is 0 and no mail is open.
    selected_ = index < rows_.size() ? index : 0;
    setMailInfo(nullptr);
    if (rows_.empty()) return;
    rows_[selected_].setSelected(true);
    // The detail of the former mail is no longer waited for, as the next one is asked for right
    // below.
    requests.stopWaiting(kMailDetail);
    // A new list opens a mail by itself: if that asked for the next list, there might be no end.
    request(
        kMailDetail, [this] { KXSenderHandler::mailDetail(rows_[selected_].getMailItem().mailId); },
        [this, byTap] {
            if (byTap) refreshMail();
        });
}

/// Only when it is out of sight: a take or a delete leaves the rows under the finger.
void MailListUI::scrollToSelected() const {
    if (rows_.empty()) return;
    const Widget list = ui["nrk"], row = rows_[selected_].widget();
    const float top = row.position().y, shownFrom = list.scrollNode()->getWindowRect().y;
    // A row that is partly in sight counts as visible. With the view starting at 100 and rows 50
    // high, a row at 40 ends at 90 and is scrolled to, while one at 60 ends at 110 and stays.
    if (top + row.size().height <= shownFrom || top >= shownFrom + list.size().height) list.scrollTo(0, top);
}

// The pointer leads into rows_ and holds only until rows are added or removed.
MListItem* MailListUI::getMListItem(u64 mailId) {
    const auto row = std::ranges::find(rows_, mailId, [](const MListItem& item) { return item.getMailItem().mailId; });
    return row == rows_.end() ? nullptr : &*row;
}

const YQ_MAIL_ITEM* MailListUI::getMailItemInfo(u64 mailId) {
    const MListItem* const row = getMListItem(mailId);
    return row ? &row->getMailItem() : nullptr;
}

int MailListUI::setSelectBySendTypeAndTitle(u8 sendType, const std::string& title) {
    // 0 means that no list has come yet, -1 that no held mail fits, and 1 that the first fitting
    // one was selected.
    if (!pageCount_) return 0;
    const auto row = std::ranges::find_if(rows_, [&](const MListItem& item) {
        return item.getMailItem().sendType == sendType && item.getMailItem().title == title;
    });
    if (row == rows_.end()) return -1;
    select(static_cast<std::size_t>(row - rows_.begin()));
    return 1;
}

void MailListUI::delMail(u64 mailId) {
    if (!getMListItem(mailId)) return;
    std::vector<YQ_MAIL_ITEM> others;
    // Changes only what is shown and asks nothing of the server. The entries are copied, because
    // updateListUI writes over the very rows they come from.
    for (const MListItem& row : rows_)
        if (row.getMailItem().mailId != mailId) others.push_back(row.getMailItem());
    updateListUI(std::move(others), 0);
    // The selection stays at its index, so the mail below moves up into it; after the last row it
    // goes one up.
    select(std::min(selected_, rows_.size() - 1));
}

// ---- The open mail ----

void MailListUI::setMailInfo(engine::Ref<MailInfoReponse> mail) {
    openMail_ = std::move(mail);
    updateContent();
}

void MailListUI::updateContent() {
    const MailInfoReponse* const mail = openMail_.get();
    const bool ofPlayer = mail && mail->detailState == kOffersReply;
    ui["shoujianren"].show(mail);
    ui["huifu"].show(ofPlayer);
    ui["column1"].setText(mail ? mail->senderName : "");
    // The days left are in the row, not in the detail. onDetail has made sure that the selected
    // row is that of this mail.
    ui["shxian"].setText(
        mail ? kKeptFor.str() + std::to_string(rows_[selected_].getMailItem().daysLeft) + kDaysWord.str() : "");
    // Only mails that no player wrote have their text read as markup.
    const Text body = !mail ? Text() : ofPlayer ? PlayerWords(mail->bodyText) : markup(mail->bodyText);
    ui["yjgd"].clear().setRichText(body, {.color = kMailTextColour, .links = this});
    updateContentItem();
}

void MailListUI::updateContentItem() {
    const bool offers = openMail_ && hasSomethingToTake(*openMail_);
    ui.showAll({"nk2", "extraction"}, offers);
    // The delete button takes the place of the extraction button once nothing is left to take.
    ui["bt2"].show(openMail_ && !offers);
    for (const auto& [amount, icon, label, name] : kMailAmounts) {
        const s32 value = offers ? openMail_.get()->*amount : 0;
        ui[icon].show(value > 0);
        ui[label].show(value > 0).setText(value);
    }
    for (std::size_t i = 0; i < kAttachmentSlots; ++i) {
        // Cleared before the check, so that items of the former mail don't stay in slots that this
        // one leaves empty. The widgets count from 1: attachment 0 goes into the first.
        const Widget canvas = ui.at("fj", static_cast<int>(i) + 1).clearAll();
        if (!offers || i >= openMail_->attachments.size()) continue;
        if (ItemShow* const slot = showItem(canvas, openMail_->attachments[i].get()))
            slot->setOnTap([this, i] { itemDetail(i); }, canvas.name());
    }
}

void MailListUI::itemDetail(std::size_t index) const {
    // The tap handler of a slot holds only an index, so it is checked against the mail that is
    // open now.
    if (openMail_ && index < openMail_->attachments.size())
        showPanel(ItemDetail::mailItemNode(openMail_->mailId, openMail_->attachments[index]->unitId, 0));
}

void MailListUI::write(const std::optional<std::string>& receiver) {
    MailInputUI* const letter = MailInputUI::node();
    if (!letter) return;
    // A reply has its receiver fixed; a new letter leaves the field and the friend picker to the
    // player.
    if (receiver) letter->setName(*receiver);
    addChild(letter);
}

void MailListUI::textLink(const std::string& link, engine::Point) {
    // Following the link or closing the window may drop the last other hold on this list, which
    // has to last until the end of the call.
    const engine::Ref<MailListUI> self(this);
    if (followMailLink(link, [this](Question question) { ask(std::move(question)); })) closeMailWindow();
}

// ---- Taking ----

void MailListUI::take(u64 mailId) {
    request(
        kAttachmentsTaken, [=] { KXSenderHandler::mailGetItem(mailId); }, [this] { onRefused(); });
}

void MailListUI::onTaken(NetDataPackage* reply) {
    const u64 mailId = reply->popU64();
    if (refused(reply)) return;
    // While all are being deleted, taking is just the step before: the emptied mail is deleted
    // next, and its reply continues the chain.
    if (deleteAll_) return deleteMail(mailId);
    // The row and the open mail change at once, ahead of the new list that is asked for below.
    if (MListItem* const row = getMListItem(mailId)) row->markTaken();
    if (openMail_ && openMail_->mailId == mailId) mailRemoveItem();
    refreshMail();
}

void MailListUI::mailRemoveItem() {
    // Each amount is announced and set to zero in one go: 500 gives a line with 500 and leaves 0.
    // With the attachments emptied too, updateContentItem then finds nothing to take.
    for (const auto& row : kMailAmounts)
        getPropGotMessage(row.name.str(), std::exchange(openMail_.get()->*row.amount, 0));
    for (const auto& item : std::exchange(openMail_->attachments, {})) getPropGotMessage(item->name, item->count);
    // Decides in askToDelete which of the two settings applies.
    openMail_->taken = true;
    updateContentItem();
}

/// A full bag refuses what is left, and has the rest.
void MailListUI::onAllTaken(NetDataPackage* reply) {
    warnOf(reply);
    reload();
}

// ---- Deleting ----

/// Unless the player wants no such question, or the game's texts have none.
void MailListUI::askToDelete(u64 mailId) {
    const GameSetData& settings = *GameSetData::getInstance();
    // Needs an open mail; the button gets here through withOpenMail, which has checked that there
    // is one.
    const bool wanted = openMail_->taken ? settings.isVisibleMailAttachmentsKillUI() : settings.isVisibleMailKillUI();
    if (!wanted || !TextParse::hasString(kReallyDeleteMail.table, kReallyDeleteMail.id)) return deleteMail(mailId);
    ask({.text = kReallyDeleteMail, .yes = [this, mailId] { deleteMail(mailId); }});
}

void MailListUI::deleteMail(u64 mailId) {
    request(
        kMailDeleted, [=] { KXSenderHandler::mailDelete(mailId); }, [this] { onRefused(); });
}

void MailListUI::onDeleted() {
    // In the chain each deletion starts the next step, with no refresh or message in between.
    if (deleteAll_) return deleteMailOneByOne();
    refreshMail();
    warn(kMailWasDeleted);
}

void MailListUI::doSelectAll() {
    // Started afresh, so that a second tap doesn't queue the mails twice. Only mails held in the
    // rows are queued, and nothing is deleted before doDelete.
    deleteQueue_.clear();
    for (const MListItem& row : rows_) deleteQueue_.push_back(row.getMailItem().mailId);
    if (deleteQueue_.empty()) ask({.text = kNoMailToMark, .okOnly = true});
}

void MailListUI::doDelete() {
    if (deleteQueue_.empty()) return void(ask({.text = kNoMailMarked, .okOnly = true}));
    // Set before the first request, because the replies look at it to know that they are part of
    // the chain.
    deleteAll_ = true;
    deleteMailOneByOne();
}

void MailListUI::deleteMailOneByOne() {
    // Sends one request and returns; its reply leads back here. A mail with attachments waiting is
    // taken, then deleted, and then the next has its turn. Ids that are no longer among the rows
    // are skipped.
    while (!deleteQueue_.empty()) {
        const u64 mailId = deleteQueue_.front();
        deleteQueue_.pop_front();
        if (const YQ_MAIL_ITEM* const entry = getMailItemInfo(mailId))
            return entry->attachmentState == MListItem::kAttachmentsWait ? take(mailId) : deleteMail(mailId);
    }
    stopDeleteMail();
}

void MailListUI::stopDeleteMail() {
    // Does nothing when no chain is running, so it can be called at any time.
    if (!std::exchange(deleteAll_, false)) return;
    deleteQueue_.clear();
    reload();
}

/// Perhaps the mail has gone.
void MailListUI::onRefused() {
    // One refusal ends the whole chain, and the mails still queued are kept.
    if (deleteAll_)
        stopDeleteMail();
    else
        refreshMail();
}

void MailListUI::itemAction(UIComponent*, ActionEvent* event) {
    if (!event || !event->action) return;
    // Here the action's data is the address of a mail id, not the number itself, and it may be
    // null. The mail is deleted without a question.
    const auto* const mailId = static_cast<const u64*>(event->action->getActionData());
    if (event->action->toString() == "deletemail" && mailId) deleteMail(*mailId);
    if (event->action->toString() == "deletemailselected") doDelete();
}

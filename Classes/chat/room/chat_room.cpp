/*
 * Runs a chat room: the tabs choose a channel, the lists show its messages and the input sends
 * drafts to it. Every change of channel goes through updateChannelByBtnName, which brings tabs,
 * lists, input and badges into line. Incoming messages arrive in newMessage, and replies to sent
 * lines in onAnswered, which gives a refused draft back to the input. The lists, the input and the
 * partners must exist before initChannel, as it registers the listener and uses them all.
 */
#include "Classes/chat/room/chat_room.h"

#include "Classes/chat/chat_codes.h"
#include "Classes/chat/chat_data.h"
#include "Classes/chat/kx_debug.h"
#include "Classes/chat/panels/channel_setting.h"
#include "Classes/chat/panels/insertsomething.h"
#include "Classes/chat/panels/select_face.h"
#include "Classes/chat/panels/select_item.h"
#include "Classes/chat/room/chat_rooms.h"
#include "Classes/chat/voice/hold_to_talk.h"
#include "Classes/chat/voice/record_voice_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/social/social_codes.h"
#include "Classes/net/socket_controller.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/store/lasting.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/units/hero/user.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/net/net_data_package.h"

namespace {

constexpr int kWorldChatLevel = 20;
constexpr int kNationChatLevel = 15;
constexpr u16 kNewLevel = 0x3502;
constexpr float kTalkBand = 100;  // above and below the button, where a release still sends

constexpr TextId kUnreadLines{0, 1202};
constexpr TextId kNothingWritten{6, 19};
constexpr TextId kNoTalkInGeneral{6, 604};

// Ties a channel to its badge widget and to its counter in ChatData. Resetting and showing both
// loop over these rows, so another badge needs just a row.
constexpr struct {
    int channel;
    const char* canvas;
    u32 (ChatData::*unread)() const;
    void (ChatData::*setUnread)(u32);
} kChannelBadges[] = {
    {kTeamChannel, "duiwutishi", &ChatData::getDwTs, &ChatData::setDwTs},
    {kPrivateChannel, "siliaotishi", &ChatData::getSlTs, &ChatData::setSlTs},
    {kSectChannel, "zongmentishi", &ChatData::getZmTs, &ChatData::setZmTs},
};

/// What was being written when the room closed, unless the player has dismissed it. The next room goes on with it.
PerRole<ChatDraft> cutShort;

// The channel must be a valid index of CHANNEL_CONFIG; the -1 of getChannelByBtnName has to be
// caught before.
const char* tabOf(int channel) { return CHANNEL_CONFIG[static_cast<std::size_t>(channel)].tabName; }

}  // namespace

ChatRoom* ChatRoom::current() {
    // The touch wheel setting decides which of the two room classes counts. The result is null
    // while that one has no room.
    if (GameSetData::getInstance()->isTouchWheel()) return ChatRoomUI::getInstance();
    return KXWidgetChatRoomUI::getInstance();
}

void ChatRoom::whisperTo(const std::string& name) {
    // Each step asks current() anew. Once the first has put a room in place, the second does
    // nothing.
    if (!current() && GameSetData::getInstance()->isTouchWheel()) showPanel(ChatRoomUI::node());
    if (!current()) showPanel(KXWidgetChatRoomUI::node());
    ChatRoom* const room = current();
    if (!room) return;
    showPanel(room);  // something may cover it
    room->toPrivateChannel(name);
}

ChatRoom::~ChatRoom() {
    // ChatData would otherwise keep calling a room that is gone. This also runs for a room whose
    // init failed before it was registered.
    if (ChatData* const chat = ChatData::existing()) chat->delChatListener(this);
}

// ---- Building ----

bool ChatRoom::init() {
    // The lists are looked up in the layout, so the window has to be open first.
    if (!openWindow(kind_.layout) || !initLists()) return false;
    hideWorld();
    getSurface()->setBackBlack(KXUIEditDecode::isDirectinalViewPt());
    showBalances();
    // The callback reads partners_ only when an "@" is typed, and by then the next line has filled
    // it.
    input_.emplace(ui, kind_.mostCharacters, [this] { partners_->togglePopOut(); });
    partners_.emplace(ui);
    initTabs();
    initControls();

    // A new level can reach the limit of the world or nation channel while the room is open, so
    // the input area is judged again.
    onReply({{kPlayerListReply, [this](NetDataPackage* reply) { partners_->onPlayerList(reply); }},
             {kPrivateSent, &ChatRoom::onAnswered},
             {kChannelSent, &ChatRoom::onAnswered},
             {kNewLevel, &ChatRoom::showInputArea}});
    // Asked once the reply handlers are set and partners_ exists, as the answer goes there.
    KXSenderHandler::getPlayerList(0, 1);
    initChannel();
    input_->resume(cutShort.take());
    return true;
}

bool ChatRoom::initLists() {
    const auto attach = [this](std::optional<MessageList>& list, const char* pane, bool withChannel) {
        KXUIScrollNode* const view = ui[pane].scrollVertically().scrollNode();
        // Fails init, because visit and setChannel use the lists without asking whether they are
        // filled.
        if (!view) return false;
        view->setDelegate(this);
        list.emplace(*view, withChannel, static_cast<TextLinkListener*>(this));
        return true;
    };
    return attach(channelList_, "lk1", /*withChannel=*/true) && attach(sideList_, "lk2", /*withChannel=*/false) &&
           attach(comprehensiveList_, "lk3", /*withChannel=*/true);
}

void ChatRoom::initTabs() {
    ui.makeTabs({"zhonghe", "shijie", "xianfu", "quyu", "duiwu", "siliao", "zongmen", "guojia"}, kind_.lastSendChannel);
    for (int channel = 0; channel < kChannelCount; ++channel) {
        withoutPressEffect(ui[tabOf(channel)]);
        onTap({{tabOf(channel), [this](Widget tab) { updateChannelByBtnName(tab.name()); }}});
    }
}

void ChatRoom::initControls() {
    for (const char* const ground : {"lkdi", "lk", "totalcontainers"}) ui[ground].disable();
    ui["lk"].show();
    // setScreenLocked returns early when nothing changes, so a room that starts unlocked needs
    // these widgets set here.
    ui.hideAll({"anxia", "weiduxinx"});
    withoutPressEffect(ui["anxia"]);
    withoutPressEffect(ui["youhua"]);

    // Talking gets a callback and not the channel itself, which changes with the tabs. The
    // partner's name is taken over first, as a private line needs it.
    talk_.attach(ui["yuyinanniu"], [this] {
        partners_->updateNameInput();
        return currentChannel_;
    });
    if (auto* const button = ui["yuyinanniu"].as<KXUIButton>()) button->setJudgeOffsetY(kTalkBand);

    const auto switchToText = [this] { input_->changeChatModel(/*textMode=*/true); };
    onTap({
        {"shezhi", [this] { showAbove(ChannelSetting::node()); }},
        {"insert", &ChatRoom::openItemPicker},
        {"bqcharu", &ChatRoom::openFacePicker},
        {"charu", [this](Widget button) { openInsertMenu(button); }},
        {"speak", &ChatRoom::doSendChat},
        {"jianpandi", &ChatRoom::switchToVoice},
        {"channel1", &ChatRoom::switchToVoice},
        {"yuyindi", switchToText},
        {"yuyin", switchToText},
        {"anxia", [this] { setScreenLocked(false); }},
        {"youhua", [this] { setScreenLocked(true); }},
        {"duqu", &ChatRoom::jumpToNewest},
        {"weiduxinx", &ChatRoom::jumpToNewest},
        {"xiaoxi", &ChatRoom::jumpToNewest},
    });
}

void ChatRoom::visit() {
    // Loaded before the panel is visited, so that lines which have come near the view are there
    // when it draws.
    mainList().loadNearLines();
    sideList_->loadNearLines();
    Panel::visit();
}

void ChatRoom::onExit() {
    talk_.cancel();
    // Taken before Panel::onExit, while the field can still hand over what is being typed.
    cutShort = input_->finishedDraft();
    Panel::onExit();
}

// ---- Channels ----

void ChatRoom::initChannel() {
    ChatData::getInstance()->setChatListener(this);
    updateChannelByBtnName(tabOf(kind_.lastSendChannel));
}

int ChatRoom::getChannelByBtnName(std::string_view name) {
    for (int channel = 0; channel < kChannelCount; ++channel)
        if (name == tabOf(channel)) return channel;
    return -1;
}

void ChatRoom::toPrivateChannel(const std::string& name) {
    // An empty name leaves even the channel as it is.
    if (name.empty()) return;
    updateChannelByBtnName(tabOf(kPrivateChannel));
    partners_->setFriendName(name);
}

void ChatRoom::updateChannelByBtnName(std::string_view name) {
    const int channel = getChannelByBtnName(name);
    if (channel < 0) return;
    // Sets all tabs itself, since a change can also come from toPrivateChannel, without a tap. For
    // the channel already shown only setChannel returns early; the rest runs again.
    for (int other = 0; other < kChannelCount; ++other) ui[tabOf(other)].check(other == channel);
    kind_.lastSendChannel = channel;
    setChannel(channel);
    showInputArea();
    partners_->showNameBlock(channel == kPrivateChannel);
    input_->setAtListenerState(channel == kPrivateChannel);
    ui["lk3"].show(channel == kGeneralChannel);
    ui.showAll({"lk1", "lk2", "xttp"}, channel != kGeneralChannel);
    // Resets before the badges are refreshed, or the channel just opened would keep its badge.
    resetTiShiCount(channel);
    upTiShiCount();
}

void ChatRoom::setChannel(int channel) {
    if (channel == currentChannel_) return;
    currentChannel_ = channel;
    ChatData::getInstance()->setSaveChannel(channel);
    if (RecordVoiceUI* const overlay = RecordVoiceUI::getInstance(/*create=*/true)) overlay->setSendChannel(channel);
    // All three are emptied, whichever of them showed the old channel.
    for (auto* const list : {&comprehensiveList_, &channelList_, &sideList_}) (*list)->releaseCurrentMessage();
    prepareChannel(channel);
    // On the general channel the side list stays empty, as the main list shows those lines itself.
    if (channel != kGeneralChannel) sideList_->fliterMessage(kGeneralChannel);
    mainList().fliterMessage(channel);
    // Each channel starts by following its newest lines. If the room was locked, this also clears
    // the unread count.
    setScreenLocked(false);
}

/// The input, or the reason why the player can't write here.
void ChatRoom::showInputArea() const {
    const User* const hero = running::hero();
    // Without a hero the level counts as 0, which shuts both channels. At level 17 the nation
    // channel is open, from 15 on, and the world channel still shut, until 20.
    const int level = hero ? hero->getLevel() : 0;
    const bool general = currentChannel_ == kGeneralChannel;
    const bool worldShut = currentChannel_ == kWorldChannel && level < kWorldChatLevel;
    const bool nationShut = currentChannel_ == kNationChannel && level < kNationChatLevel;
    ui["qiehuanpindao"].show(general);
    ui["shijiekaiqi"].show(worldShut);
    ui["xianfukaiqi"].show(nationShut);
    ui["framebody1"].show(!general && !worldShut && !nationShut);
}

void ChatRoom::resetTiShiCount(int channel) {
    for (const auto& badge : kChannelBadges)
        if (badge.channel == channel) (ChatData::getInstance()->*badge.setUnread)(0);
    channelRead(channel);
}

void ChatRoom::upTiShiCount() const {
    for (const auto& badge : kChannelBadges) ui[badge.canvas].show((ChatData::getInstance()->*badge.unread)() > 0);
}

// ---- Messages ----

void ChatRoom::newMessage(const CHAT_MESSAGE& message) {
    // An own line that arrives was accepted, so a waiting draft is let go. onAnswered does the
    // same for each refusal, which keeps the two in step.
    if (message.isOwn()) unanswered_.take();
    const bool general = getChannelIndex(message.channel) == kGeneralChannel;
    // While another channel is shown, general lines go to the side list and touch no badge. A
    // locked room adds lines without following them.
    if (general && currentChannel_ != kGeneralChannel) return sideList_->append(message, /*follow=*/!screenLocked_);
    if (general || message.channel == channelCode(currentChannel_)) {
        mainList().append(message, /*follow=*/!screenLocked_);
        // As long as everything fits into the view, the player misses nothing, even when locked.
        if (screenLocked_ && mainList().overflows()) setUnreadCount(unreadCount_ + 1);
        // A line that shows at once must not raise the badge of its own channel. Lines of channels
        // not on show skip this and only refresh the badges.
        resetTiShiCount(currentChannel_);
    }
    upTiShiCount();
}

void ChatRoom::textLink(const std::string& link, engine::Point point) {
    if (followChatLink(link, point, kind_.friendOffer)) setClosed();
}

void ChatRoom::setScreenLocked(bool locked) {
    // Scrolling calls this again and again with the same state.
    if (locked == screenLocked_) return;
    screenLocked_ = locked;
    ui["anxia"].show(locked);
    ui["youhua"].show(!locked);
    // The count grows only while locked, so clearing it here keeps it at 0 in an unlocked room.
    if (!locked) setUnreadCount(0);
}

void ChatRoom::setUnreadCount(u32 count) {
    unreadCount_ = count;
    ui["weiduxinx"].show(count > 0);
    ui["xiaoxi"].setText(kUnreadLines(count));
}

void ChatRoom::jumpToNewest() {
    mainList().roomToBottom();
    setScreenLocked(false);
}

void ChatRoom::checkScreenLock(KXUIScrollNode* list) {
    // Scrolling up locks the room and coming back to the bottom unlocks it. Only the main list
    // counts; the side list can be scrolled without any effect.
    if (list == &mainList().view()) setScreenLocked(!mainList().isAtBottom());
}

bool ChatRoom::scrollNodeMoving(KXUIScrollNode* list, float, float) {
    checkScreenLock(list);
    return true;
}

// ---- Writing ----

void ChatRoom::doSendChat() {
    // This refers to the input's own draft, which clear() empties, so clear() comes last on each
    // path.
    const ChatDraft& draft = input_->finishedDraft();
    if (draft.text().empty()) return warn(kNothingWritten);
    if (currentChannel_ == kGeneralChannel) {
        // Nothing is sent from the general channel. This one text, matched exactly, gets a local
        // answer, and all others a warning.
        if (draft.text() != "./hello$") return warn(kNoTalkInGeneral);
        inform("Varsk Game, Have Fun!");
        return input_->clear();
    }
    // A debug command isn't sent, and it stays in the input.
    if (KXDebug::debugCommand(draft.text())) return;

    if (currentChannel_ == kPrivateChannel) {
        // Has to precede the check, so that a name just entered counts; send() reads the saved
        // name again.
        partners_->updateNameInput();
        if (ChatData::getInstance()->getSavePrivateName().empty()) return warn(kNoPartnerNamed);
    }
    unanswered_.add(draft);  // before it goes out: a line to a friend who is offline shows at once
    // No reply will come for a line that never went out. Its draft would stay behind and be
    // matched with the reply to a later one. The text remains in the input.
    if (!send(draft)) return unanswered_.dropNewest();
    input_->clear();
}

/// False when the game itself has refused the line.
bool ChatRoom::send(const ChatDraft& draft) const {
    const u32 sentBefore = SocketController::requestCount();
    const auto [text, attachments, flag] = draft.outgoing();
    const auto count = static_cast<u8>(attachments.size());
    if (currentChannel_ == kPrivateChannel)
        KXSenderHandler::sendSecreteChatMessage(0, ChatData::getInstance()->getSavePrivateName(), text, count,
                                                attachments.data(), flag, /*push=*/false);
    else
        KXSenderHandler::sendChatMessage(channelCode(currentChannel_), text, count, attachments.data(), flag);
    // The request counter tells whether anything went out: 41 before and 42 after means sent, 41
    // both times means refused.
    return SocketController::requestCount() != sentBefore;
}

/// A line that was said shows by itself.
void ChatRoom::onAnswered(NetDataPackage* reply) {
    // Only a refusal takes a draft here. For an accepted line newMessage does so, and taking one
    // in both places would lose the draft of the next line.
    if (reply->getResult() != 0) input_->giveBack(unanswered_.take());
}

void ChatRoom::switchToVoice() {
    // Checked first because changing the mode drops the draft; without the voice service it is
    // kept.
    if (!VoiceChatSdkMgr::getInstance()->getInitedState()) return warn(kVoiceUnavailable);
    input_->changeChatModel(/*textMode=*/false);
}

void ChatRoom::itemAction(UIComponent*, ActionEvent* event) {
    // A missing event or action gives an empty name, which matches neither picker.
    const std::string name = event && event->action ? event->action->toString() : "";
    if (name == "insertItem") openItemPicker();
    if (name == "insertFace") openFacePicker();
}

void ChatRoom::openItemPicker() { showAbove(SelectItem::node(getControllerMenuManage())); }

void ChatRoom::openFacePicker() { showAbove(SelectFace::node()); }

void ChatRoom::openInsertMenu(Widget button) const {
    Insertsomething* const menu = Insertsomething::node();
    const auto* const touched = button.as<UIBaseComponent>();
    // The touch is measured from the button's own corner and the menu is placed in world space, so
    // the point is converted.
    if (menu) menu->setXY(touched->convertToWorldSpace({touched->getTouchX(), touched->getTouchY()}));
    showAbove(menu);
}

/*
 * Sets up the two chat rooms: each hands its layout, limits and static memory of the last send
 * channel to ChatRoom, and an opener makes each reachable by name. The wide room adds nothing
 * more. The side room shifts itself after the base init(), shortens a list for the private channel
 * and clears a red point once that channel is read.
 */
#include "Classes/chat/room/chat_rooms.h"

#include "Classes/items/item_hooks.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/functions.h"
#include "Classes/world/red_points.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"

namespace {

const PanelLayout kWideRoomLayout{"talking/ui_liaotian_zhuye-1-1.gui.xml",
                                  {"shuru", "speak", "yuyinanniu", "hy1", "jqname", "lkdi", "totalcontainers"},
                                  {"lk1", "lk2", "lk3", "chatbox"}};
const PanelLayout kSideRoomLayout{"talking/ui_liaotian_liaotian.gui.xml",
                                  {"shuru", "speak", "yuyinanniu", "hy1", "jqname", "lkdi", "totalcontainers"},
                                  {"lk1", "lk2", "lk3", "chatbox"}};

const PanelOpener kWideRoomOpener{"ChatRoomUI", [](const OpenerArgs&) { return ChatRoomUI::node(); }};
const PanelOpener kSideRoomOpener{"KXWidgetChatRoomUI", [](const OpenerArgs&) { return KXWidgetChatRoomUI::node(); }};
// It asks getInstance() and not node(), so the hook never makes a room. The side room isn't
// touched by it.
const HookFilling kShowChatWindowHook{showChatWindow,
                                      [](bool shown) { Widget(ChatRoomUI::getInstance()).show(shown); }};

}  // namespace

// ChatRoom keeps its copy of Kind for good, and that copy holds references: the layout and
// lastSendChannel_ have to be statics that outlive the room.
ChatRoomUI::ChatRoomUI()
    : ChatRoom({.layout = kWideRoomLayout,
                .mostCharacters = 50,
                .friendOffer = FriendOffer::OwnNation,
                .lastSendChannel = lastSendChannel_}) {}

KXWidgetChatRoomUI::KXWidgetChatRoomUI()
    : ChatRoom({.layout = kSideRoomLayout,
                .mostCharacters = 30,
                .friendOffer = FriendOffer::AnyNation,
                .lastSendChannel = lastSendChannel_}) {}

bool KXWidgetChatRoomUI::init() {
    if (!ChatRoom::init()) return false;
    // From the middle of the screen to its left edge.
    const float width = Widget(getSurface()->getMainRoot()).disable().size().width;
    // With a root 1000 wide and a used screen of 1200, x goes down by 100. Equal widths move
    // nothing.
    ui.moveTo(ui.position().x + (width - KXUIEditDecode::getRealUsedScreenSize().width) / 2, ui.position().y);
    return true;
}

void KXWidgetChatRoomUI::setUIAppearEffect() {
    appear = UIAppear::createLeftRighAnimation(this, this, 0.5f, 0.3f);
    appear->runAppearAnimation();
}

/// The partner's name takes the lowest part of the list.
void KXWidgetChatRoomUI::prepareChannel(int channel) {
    constexpr float kListHeight = 446, kPrivateListHeight = 398;
    KXUIScrollNode* const list = ui["lk1"].scrollNode();
    // Set for every channel, so that leaving the private one gives the 48 units back.
    list->setContentSize({list->getContentSize().width, channel == kPrivateChannel ? kPrivateListHeight : kListHeight});
}

void KXWidgetChatRoomUI::channelRead(int channel) {
    if (channel == kPrivateChannel) RedPoints::updateFuncRedWithDetail(kChatFunction, 0);
}

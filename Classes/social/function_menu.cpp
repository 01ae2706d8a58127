/*
 * Builds the pop-up list of actions on one player and carries out the entry that is tapped.
 * Entries are collected first, createMenu turns them into rows, and only then can the box be
 * placed, since placing reads the widgets of the opened layout. A tap goes through choose, either
 * to the listener or to doFunction, which tries the player, team and guild entries in turn.
 * Confirmed questions end in answer under an action name, and itemAction feeds the same method.
 * The target sits in id_ and name_, which are read when an entry runs, not when its row is built.
 */
#include "Classes/social/function_menu.h"

#include <algorithm>

#include "Classes/chat/chat_message.h"
#include "Classes/chat/location_data.h"
#include "Classes/combat/combat_hooks.h"
#include "Classes/dungeons/dungeon_codes.h"
#include "Classes/guild/legion_help.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/guild/member_requests.h"
#include "Classes/net/records/social/social_codes.h"
#include "Classes/net/records/social/team_codes.h"
#include "Classes/settings/colours.h"
#include "Classes/social/child_menu_ui.h"
#include "Classes/social/friends/player_rows.h"
#include "Classes/social/mail/mail_input_ui.h"
#include "Classes/social/social_hooks.h"
#include "Classes/store/hud_requests.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kPlayerMenuLayout{"talking/ui_tongyongcaidan-1.gui.xml",
                                    {"totalcontainers", "kuang", "gun", "kuang1", "pindao"}};

// The same code has to stand in onReply and in the request that waits for it, or the answer finds
// no handler here.
enum PlayerMenuReply : u16 {
    kTraced = 0x2217,
    kCalledIntoUnderCity = 0x4313,
    kInvitedToRunBusiness = 0xD086,
};

constexpr int kFirstEntryText = 10000;
constexpr TextId kMenuNotice{6, 98};
constexpr TextId kCallWasSent{6, 101};
constexpr TextId kReallyBlacklist{6, 346};
constexpr TextId kReallyKick{24, 106};
constexpr TextId kReallyHandOverGuild{24, 122};
constexpr TextId kAppointAs{24, 217};
constexpr TextId kReallyKickProtected{24, 405};

constexpr int kEntryColour = kSand;
constexpr int kBackFromMenu = 1;
constexpr int kBackFromBlacklisting = 77;
// Not a function of the menu: an entry or an action with this number is handed to the listener,
// and the menu closes afterwards.
constexpr int kListenerCloses = -100;
constexpr char kSharedPlaceColour[] = "ff00ffff";
constexpr float kBoxMargin = 5;
constexpr int kIdleEntries[] = {9, 14, 15, 16, 19};  // they don't even close the menu

bool isAmong(int id, std::initializer_list<int> ids) { return std::ranges::find(ids, id) != ids.end(); }

// The number travels in the pointer itself, so nothing is allocated and the pointer must not be
// followed. Going through intptr_t keeps the sign, so -100 comes back from numberIn as -100.
void* asActionData(int number) { return reinterpret_cast<void*>(static_cast<std::intptr_t>(number)); }
int numberIn(void* data) { return static_cast<int>(reinterpret_cast<std::intptr_t>(data)); }

/// Its coordinates then count from the corner of the screen, letter box included.
void layOverScreen(TopUIEditNode* surface) {
    Widget(surface).layFromCorner();
    surface->setPosition(KXUIEditDecode::getRealZeroPositon());
}

/// The brackets go around line and map together.
void sendLocationToTeam() {
    if (!running::hero()) return;
    LOCATION_DATA place = LOCATION_DATA::ofHero();
    place.lineName = kNameOpens.str() + place.lineName;
    place.name += kNameCloses.str();
    // Built after both names got their brackets, since the tag is made from the changed copy.
    const std::string link = place.tag(kSharedPlaceColour);
    KXSenderHandler::sendChatMessage(channelCode(kTeamChannel), "<location>", 1, &link, 0);
}

void openMenuOnMap(const PlayerMenu& wanted) {
    FunctionMenu* const menu = FunctionMenu::ofPlayer(FunctionMenu::kOfMap, wanted.entries, wanted.roleId, wanted.name,
                                                      wanted.touch.value_or(engine::Point{}));
    // ofPlayer has already placed the box at the touch point, or at 0,0 without one. A given
    // centre moves it again and so wins.
    if (wanted.centre) menu->setLayerCenter(*wanted.centre);
    showPanel(menu);
}

const HookFilling kMapMenuHook{combatHooks::openPlayerMenu, openMenuOnMap};
const HookFilling kMateMenuHook{
    openTeamMemberMenu,
    [](u32 roleId, const std::string& name, const std::vector<int>& entries, const engine::Point& at) {
        showPanel(FunctionMenu::ofPlayer(FunctionMenu::kOfMembers, entries, roleId, name, at));
    }};

}  // namespace

FunctionMenu::FunctionMenu() {
    onTap({{"totalcontainers", &FunctionMenu::setClosedEvent}, {"", &FunctionMenu::setClosedEvent}});
    const auto onCalled = [this] {
        warn(kCallWasSent);
        setClosedEvent();
    };
    const auto closeAll = [] {
        if (MenuManage* const panels = running::panels()) panels->closeAllMenu();
    };
    // The reply to the business invitation closes without setting a back flag, while onCalled goes
    // through setClosedEvent and leaves kBackFromMenu behind.
    onReply({{kTraced, &FunctionMenu::onTraced, closeAll},
             {kCalledIntoUnderCity, onCalled},
             {kInvitedToRunBusiness, [this] { setClosed(); }}});
}

FunctionMenu::~FunctionMenu() = default;

// The pool holds the only reference, so the caller has to show the menu or retain it before the
// pool is emptied.
FunctionMenu* FunctionMenu::node() { return engine::autoreleased(new FunctionMenu); }

// With a null listener, taps on these entries go to doFunction. The order counts: rows are made
// from the entries present at createMenu, and setXY needs the opened layout and the final size of
// the box.
FunctionMenu* FunctionMenu::ofPlayer(Type type, const std::vector<int>& entries, u32 roleId, const std::string& name,
                                     const engine::Point& at) {
    FunctionMenu* const menu = node();
    for (const int id : entries) menu->addMenu(id);
    menu->createMenu(type, nullptr);
    menu->setId(roleId);
    menu->setName(name);
    menu->setXY(at);
    return menu;
}

// ---- The box ----

void FunctionMenu::addMenu(int id, const std::string& actionName) { items_.push_back({id, actionName, "", -1}); }

// The value is unsigned and widened to int, so it can't turn into the -1 that stands for "send the
// id": 0 is sent as 0 and 65535 as 65535.
void FunctionMenu::addMenuCustom(int id, const std::string& caption, const std::string& actionName, u16 value) {
    items_.push_back({id, actionName, caption, value});
}

void FunctionMenu::createMenu(char type, ActionListener* listener) {
    menuType_ = type;
    listener_ = listener;
    if (!openPart(kPlayerMenuLayout)) return setClosed();
    layOverScreen(getSurface());
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    ui["totalcontainers"].enable().resize(screen.width, screen.height);  // takes the taps beside the box

    const Widget box = ui["kuang"].clip(), list = ui["gun"].scrollVertically().clip(), pattern = ui["kuang1"];
    const float rows = pattern.size().height * static_cast<float>(items_.size());
    // A list that fits sets the box to its rows plus three margins: 4 rows of 40 in a box of 300
    // make 160, the box becomes 175 and the list 165. A longer list leaves the box as the layout
    // has it and is scrolled.
    if (rows <= box.size().height) box.resize(box.size().width, rows + 3 * kBoxMargin);
    list.resize(box.size().width, box.size().height - 2 * kBoxMargin);
    if (KXUIScrollNode* const view = list.scrollNode()) view->setContentSize(list.size());
    std::size_t index = 0;
    // The running index pairs a row with its entry, so the rows have to come back in the order of
    // items_.
    for (const Widget& row : makeRows(list, pattern, items_.size(), {.origin = pattern.position()}))
        addRow(row, index++);
}

void FunctionMenu::addRow(Widget row, std::size_t index) {
    const FunctionMenuItem& item = items_[index];
    row.setRichText(TextId{0, kFirstEntryText + item.id},
                    {.color = kEntryColour, .anchor = TEXT_ANCHOR_CENTER, .middle = true});
    // The lambda holds a copy of the entry, not a reference into items_, whose elements may move
    // when more are added.
    row["pindao"].onTap([this, item] { choose(item); });
}

void FunctionMenu::setXY(const engine::Point& point) {
    const MenuManage* const panels = running::panels();
    const Widget around = ui["kuang"].parent();
    if (!panels || !around) return;
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize(), box = ui["kuang"].size();
    const engine::Point at = panels->getManageNode()->convertToNodeSpace(point) - KXUIEditDecode::getRealZeroPositon();
    // On a screen 960 wide, a box of 200 touched at x = 900 goes to 760. There is no lower bound,
    // so a point left of or above the screen's corner stays there.
    const engine::Point onScreen{std::min(at.x, screen.width - box.width), std::min(at.y, screen.height - box.height)};
    // The box's position counts from its parent, so the parent's own origin, measured in the
    // surface, is taken off the screen point.
    placeBox(onScreen - getSurface()->convertToNodeSpace(around.node()->convertToWorldSpace({})), 0);
}

void FunctionMenu::placeBox(const engine::Point& point, float anchorX) const {
    const Widget box = ui["kuang"];
    // anchorX is the share of the width that lies left of the point: with 0.5, a box of 200 placed
    // at x = 400 begins at 300.
    box.moveTo(point.x - anchorX * box.size().width, point.y);
}

void FunctionMenu::setClosedEvent() {
    // The flag goes first, before the closing it explains. A bare setClosed leaves it untouched.
    setBackFlag(kBackFromMenu);
    setClosed();
}

// ---- Entries ----

void FunctionMenu::choose(FunctionMenuItem item) {
    // An action name alone isn't enough: without a listener the entry falls back to the menu's own
    // function of that id. The entry came by value, so it can still be read after the listener has
    // acted.
    if (!listener_.get() || item.actionName.empty()) {
        doFunction(item.id);
    } else {
        tellListener(item.actionName, item.value == -1 ? item.id : item.value);
        // The entry's id decides here, even when another value was sent. 32 and 33 close the menu
        // on this path but not in itemAction.
        if (isAmong(item.id, {kListenerCloses, kDeleteFriend, kDismiss, kMakeLeader, kUnblock, 32, 33, kQuitTeam}))
            setClosed();
    }
    // Covers both branches. For menus of friends and members actOnPlayer has closed already, so
    // setClosed runs twice there.
    if (item.id == kBefriend) setClosed();
}

void FunctionMenu::tellListener(const std::string& actionName, int data) {
    // The reference drops the action when this method ends, so a listener that wants it longer
    // must retain it. The listener isn't tested here; callers do that first.
    const auto action = engine::Ref<Action>::adopt(new Action(actionName));
    action->setActionData(asActionData(data));
    ActionEvent event{nullptr, action.get()};
    listener_.get()->itemAction(nullptr, &event);
}

void FunctionMenu::doFunction(int id) {
    // These go on in closed(), which gets the id back as its data. The menu isn't removed, because
    // closed() still needs id_ and name_.
    if (isAmong(id, {kChat, kCallIntoUnderCity, kOpenFriends, kOpenSocialWindow}))
        return CloseChild::closeChild(this, asActionData(id), this, /*remove=*/false);
    if (actOnPlayer(id) || actOnTeam(id) || actOnGuild(id)) return;
    if (std::ranges::count(kIdleEntries, id) > 0) return;
    // Reached by ids that no handler took. Without a listener, kDeleteFriend (6) ends here and
    // merely closes the menu.
    setClosedEvent();
}

// True means that the id belongs to this group, not that something was sent.
bool FunctionMenu::actOnPlayer(int id) {
    const auto player = static_cast<s32>(id_);
    switch (id) {
        case kLookAt:
        case kLookAtMate:
            // The lambda refers to a local variable, so it is good only while this call runs.
            sendAndWait(kPlayerCard, [&] { KXSenderHandler::playerInfo(player); });
            setClosed();
            break;
        case kWriteMail:
            writeMail();
            break;
        case kBefriend:
            KXSenderHandler::addPlayerList(player, kFriendList);
            // Matters when the call doesn't come through choose, which closes after this entry
            // anyway: for example from itemAction.
            if (menuType_ == kOfFriends || menuType_ == kOfMembers) setClosed();
            break;
        case kBlacklist:
            blacklist();
            break;
        case kAddFoe:
            addFoe();
            break;
        case kRemoveFoe:
            KXSenderHandler::removeFoe(player);
            setClosed();
            break;
        case kTrace:
            // The menu stays open until the reply, when onTraced closes the panels.
            request(kTraced, [&] { KXSenderHandler::traceFoe(player); });
            break;
        case kInviteToRunBusiness:
            // Goes by name and not by id, so setName must have been called.
            request(kInvitedToRunBusiness, [&] { KXSenderHandler::reqRunBusinessPlayerInvite(name_); });
            break;
        default:
            return false;
    }
    return true;
}

// A case that breaks closes the menu at the end; one that returns true leaves it open.
bool FunctionMenu::actOnTeam(int id) {
    const auto mate = static_cast<s32>(id_);
    switch (id) {
        case kInvite:
            KXSenderHandler::inviteTeam(mate);
            break;
        case kDismiss:
            KXSenderHandler::kickoutTeam(mate);
            break;
        case kMakeLeader:
            KXSenderHandler::transferLeader(mate);
            break;
        case kQuitTeam:
            KXSenderHandler::quitTeam();
            break;
        case kFollowLeader:
            if (GameWorld* const world = running::world()) world->upDataFollowLeader(true);
            break;
        case kSummon:
            sendAndWait(kSummonReply, [&] { KXSenderHandler::summonTeammate(mate); });
            return true;
        case kSendLocation:
            sendLocationToTeam();
            return true;
        case kNotice:
            warn(kMenuNotice);
            return true;
        case kLeaveUnderCity:
            openPanel("LeaveUnderCityUI");
            return true;
        default:
            return false;
    }
    setClosed();
    return true;
}

// These entries send nothing yet. Three of them ask first, and the request leaves from answer once
// the player agrees.
bool FunctionMenu::actOnGuild(int id) {
    switch (id) {
        case kKickFromGuild:
            // Needs setLegionMemberData beforehand. The same flag is read again in kickFromGuild,
            // so question and request match as long as the member isn't replaced in between.
            confirm(legionMember_.kickProtected ? kReallyKickProtected(legionMember_.kickProtectValue) : kReallyKick(),
                    "legionkickoutok");
            break;
        case kHandOverGuild:
            confirm(kReallyHandOverGuild, "legiontransfer");
            break;
        case kQuitGuild:
            confirm(kReallyLeaveGuild, "legionquit");
            break;
        case kAppoint:
            appoint();
            break;
        default:
            return false;
    }
    return true;
}

void FunctionMenu::closed(void* data) {
    MenuManage* const manage = getControllerMenuManage();
    const int id = numberIn(data);
    if (id == kChat) {
        socialHooks::openPrivateChat(manage, name_);
        setClosed();
    } else if (id == kCallIntoUnderCity) {
        // The menu stays until the reply, when onCalled tells the player and closes it.
        request(kCalledIntoUnderCity, [this] { KXSenderHandler::callUCFriend(id_, name_); });
    } else if (manage) {
        const int tab = id == kOpenFriends ? ChildMenuUI::kFriendsTab : ChildMenuUI::kNoTab;
        manage->setMenuController(ChildMenuUI::node(ChildMenuUI::kSocialFrame, tab, nullptr), /*closeCurrent=*/true,
                                  /*toFront=*/true);
    }
}

void FunctionMenu::blacklist() {
    // Only the friends' menu asks before blacklisting; from elsewhere the request goes out at
    // once.
    if (menuType_ == kOfFriends) {
        YQPopComponent* const dialog = ask({.text = kReallyBlacklist,
                                            .yes = [this] { answer("blackadd_ok"); },
                                            .no = [this] { answer("blackadd_no"); }});
        if (dialog) dialog->setTouchUnable();
        return;
    }
    // Set before answer, because answer closes the menu.
    if (menuType_ == kOfFoes) setBackFlag(kBackFromBlacklisting);
    answer("blackadd_ok");
}

void FunctionMenu::addFoe() {
    // An id of 0, the default, means that only the name is known.
    if (id_ != 0)
        KXSenderHandler::addFoeByID(static_cast<s32>(id_));
    else
        KXSenderHandler::addFoeByName(name_);
    if (menuType_ != kOfMap && menuType_ != kOfStrangers) setClosed();
}

void FunctionMenu::writeMail() {
    MailInputUI* const letter = MailInputUI::node();
    if (!letter) return;
    letter->setName(name_);
    // The letter is a child of the menu and would vanish with it, which is why kWriteMail doesn't
    // close.
    addChild(letter);
}

/// The posts stand beside the box, on the side that has more room.
void FunctionMenu::appoint() {
    TopUIEditNode* const surface = socialHooks::addAppointMenu(this, id_);
    if (!surface) return;
    layOverScreen(surface);
    const Widget box = ui["kuang"], posts = Widget(surface)["kuang2"];
    // Judged by the box's left edge. On a screen 960 wide, a box of 200 at x = 500 gets posts of
    // width 150 at 350; at x = 300 they begin at 500.
    const bool toTheLeft = box.position().x >= KXUIEditDecode::getRealUsedScreenSize().width / 2;
    posts.moveTo(box.position().x + (toTheLeft ? -posts.size().width : box.size().width), box.position().y);
    Widget(surface)["btn1"].setText(kAppointAs.str() + masterMenuName_);
}

// ---- Answers ----

void FunctionMenu::confirm(const Text& question, const char* yes) {
    const auto cancel = [this] {
        if (listener_.get()) tellListener("cancel", 0);
    };
    // Only the pointer to the action name is captured, so it has to outlive the dialog, as string
    // literals do.
    ask({.text = question, .yes = [this, yes] { answer(yes); }, .no = cancel, .priority = 1});
}

void FunctionMenu::itemAction(UIComponent* source, ActionEvent* event) {
    if (!event || !event->action) return;
    const int data = numberIn(event->action->getActionData());
    if (event->action->toString() == "functionmenu") return doFunction(data);
    // The menu's own names are tried first and never reach the listener. What is passed on may
    // close the menu afterwards, judged by the action data.
    if (answer(event->action->toString()) || !listener_.get()) return;
    listener_.get()->itemAction(source, event);
    if (isAmong(data, {kListenerCloses, kDeleteFriend, kDismiss, kMakeLeader, kUnblock, kQuitTeam})) setClosed();
}

/// False for an action that isn't the menu's own.
bool FunctionMenu::answer(const std::string& actionName) {
    if (actionName == "close") {
        setClosedEvent();
    } else if (actionName == "exit") {
        sendAndWait(kLeaveDungeonReply, KXSenderHandler::leaveUnderCity);
    } else if (actionName == "legionkickoutok") {
        kickFromGuild();
    } else if (actionName == "legiontransfer") {
        LTransferRequest(id_).send();
        setClosed();
    } else if (actionName == "legionquit") {
        LQuitRequest().send();
        setClosed();
    } else if (actionName == "blackadd_ok") {
        KXSenderHandler::addPlayerList(static_cast<s32>(id_), kBlackList);
        setClosed();
    } else if (actionName == "blackadd_no") {
        setClosed();
    } else {
        // "back" counts as handled though nothing is done, which keeps it from the listener.
        return actionName == "back";
    }
    return true;
}

void FunctionMenu::kickFromGuild() {
    // A protected member is named by the record's id and its protection value, and the menu stays
    // open. Otherwise id_ is sent and the menu closes.
    if (legionMember_.kickProtected)
        return LMembersKickProtectRequest(legionMember_.id, legionMember_.kickProtectValue).send();
    LKickOutRequest(id_).send();
    setClosed();
}

void FunctionMenu::onTraced(NetDataPackage* reply) {
    u32 foe = 0, tileX = 0, tileY = 0;
    ServerText mapName;
    u16 mapId = 0;
    // The fields are read in the order they were sent. The foe and the map's name aren't used, but
    // must be read to reach the map id and the tile.
    readFields(reply, foe, mapName, mapId, tileX, tileY);
    if (!reply->failed() && running::world())
        running::world()->setAutoRun(mapId, static_cast<u16>(tileX), static_cast<u16>(tileY), 0, "", 0);
    // Runs after a failed trace too, and comes last because this menu may be among the panels that
    // close.
    if (MenuManage* const panels = running::panels()) panels->closeAllMenu();
}

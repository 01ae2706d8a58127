/*
 * Frames the social pages and swaps them as tabs are chosen. node builds the window: initMenu
 * picks the layout and collects the tabs, then setMenuType marks one and fills the frame. It shows
 * a panel handed in by the caller, or lets doFunction create one through makePage. Tapping a tab
 * takes the same path without a panel. The pages belong to pages_, the window's own manager, which
 * update drives and leave empties before the window closes.
 */
#include "Classes/social/child_menu_ui.h"

#include "Classes/items/character/role_bag.h"
#include "Classes/items/item_hooks.h"
#include "Classes/social/friends/foe_list_ui.h"
#include "Classes/social/friends/friend_list_ui.h"
#include "Classes/social/mail/kx_mail_ui.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/openers.h"
#include "VarskMobileCom/Ui/ui_edit/switch_button.h"

namespace {

const PanelLayout kPlainFrameLayout{"kuang/ui_waikuang.gui.xml", {"uimenulist"}};
const PanelLayout kSocialFrameLayout{"pelk_shejiao/ui_shejiao_kuang.gui.xml", {"uimenulist"}};
constexpr int kBagInFrame = 2;

// The widget must be a KXUISwitchButtonExt, as the cast is not checked. Those in tabs_ qualify,
// because addTab turns away others.
int numberOfTab(Widget tab) { return tab.as<KXUISwitchButtonExt>()->getEditUserTag(); }

const PanelOpener kFrameOpener{"ChildMenuUI",
                               [](const OpenerArgs& args) { return ChildMenuUI::node(args[0], args[1], nullptr); }};

/// A window that is open only turns to the tab.
const PanelOpener kFriendsOpener{"ChildMenuUI::friendList", [](const OpenerArgs& args) -> MenuController* {
                                     // The list is created up front because both branches use it,
                                     // either as the first page of a new window or as the next
                                     // page of the open one.
                                     FriendListUI* const list = FriendListUI::node(
                                         static_cast<char>(args[2]), FriendListUI::kInWindow, /*openNearby=*/false);
                                     ChildMenuUI* const window = ChildMenuUI::getInstance();
                                     // An instance that exists but is not running is not reused; a
                                     // new window is made instead.
                                     if (!window || !window->isRunning())
                                         return ChildMenuUI::node(args[0], args[1], list);
                                     window->setMenuType(args[1], list);
                                     return window;
                                 }};

const HookFilling kPlainFrameHook{isSocialWindowOnBag, [](MenuController* panel) {
                                      const auto* const window = dynamic_cast<ChildMenuUI*>(panel);
                                      return window && window->getFrame() == ChildMenuUI::kPlainFrame;
                                  }};

}  // namespace

ChildMenuUI* ChildMenuUI::node(int frame, int tab, MenuController* panel) {
    ChildMenuUI* const window = engine::autoreleased(new ChildMenuUI);
    if (!window->initMenu(frame)) return nullptr;
    window->setMenuType(tab, panel);
    return window;
}

bool ChildMenuUI::initMenu(int frame) {
    // The frame arrives as a plain number, so it is checked before the cast. Anything but 1 or 4
    // makes node return null.
    if (frame != kPlainFrame && frame != kSocialFrame) return false;
    if (!openFullScreen(frame == kPlainFrame ? kPlainFrameLayout : kSocialFrameLayout)) return false;
    frame_ = static_cast<Frame>(frame);
    setGrowing();
    onTap({{"close", &ChildMenuUI::leave}, {"backBtn", &ChildMenuUI::leave}});
    if (engine::Node* const strip = ui["uimenulist"].node())
        strip->eachChild([this](engine::Node* child) { addTab(child); });
    scheduleUpdate();
    return true;
}

void ChildMenuUI::addTab(Widget tab) {
    auto* const toggle = tab.as<KXUISwitchButtonExt>();
    if (!toggle) return;
    toggle->setSelectedTouchInvalid(true);
    tabs_.push_back(tab.onTap([this, tab] { setMenuType(numberOfTab(tab), nullptr); }));
}

void ChildMenuUI::markTab(int tab) const {
    // Besides setting the checks, this shows every tab again, so tabs may only be hidden after it
    // has run.
    for (const Widget& toggle : tabs_) toggle.check(numberOfTab(toggle) == tab).show();
}

void ChildMenuUI::setMenuType(int tab, MenuController* panel) {
    // 0 stands for whichever tab comes first in the layout and is replaced by that tab's own
    // number. Without tabs it stays 0, for which makePage has no page.
    if (tab == kFirstTab && !tabs_.empty()) tab = numberOfTab(tabs_.front());
    markTab(tab);
    // This has to follow markTab, which would otherwise bring the three tabs back.
    if (tab == kMailTab && !store().isFriendUnlocked()) ui.hideAll({"haoyou", "heimingdan", "chouren"});
    if (!panel) return doFunction(tab);
    // The old page is closed here, so setMenuController is told not to close one itself.
    if (pages_.getController()) pages_.closeAllMenu();
    if (!panel->getParent()) pages_.setMenuController(panel, /*closeCurrent=*/false, /*toFront=*/true);
}

void ChildMenuUI::doFunction(int tab) {
    MenuController* const page = makePage(tab);
    // A number without a page, such as kNoTab, also ends here. The check comes before closing, so
    // the current page then stays although the tab marks have changed.
    if (!page || page->getParent()) return;  // the one mail window may be shown elsewhere
    if (pages_.getController()) pages_.closeAllMenu();
    pages_.setMenuController(page, /*closeCurrent=*/false, /*toFront=*/true);
}

MenuController* ChildMenuUI::makePage(int tab) {
    switch (tab) {
        case kBagTab:
            return RoleBag::node(&pages_, kBagInFrame);
        case kMailTab:
            return KXMailUI::node(KXMailUI::kInbox);
        case kFriendsTab:
            return FriendListUI::node(kFriendList, FriendListUI::kInWindow, /*openNearby=*/false);
        case kBlacklistTab:
            return FriendListUI::node(kBlackList, FriendListUI::kInWindow, /*openNearby=*/false);
        case kFoesTab:
            return FoeListUI::node();
        case kNearbyTab:
            return FriendListUI::node(kNearbyList, FriendListUI::kInWindow, /*openNearby=*/false);
        default:
            return nullptr;
    }
}

void ChildMenuUI::leave() {
    pages_.closeAllMenu();
    setClosedEvent();
}

/*
 * Opens the mail window and turns it between the inbox and the write panel. Both openers go
 * through node, which reuses the one instance and hands the tab to initUI. Each child is made when
 * its tab is first shown and then kept. If a social frame holds the window, closing goes to that
 * frame.
 */
#include "Classes/social/mail/kx_mail_ui.h"

#include "Classes/social/child_menu_ui.h"
#include "Classes/social/mail/mail_input_ui.h"
#include "Classes/social/mail/mail_list_ui.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"

namespace {

const PanelOpener kMailOpener{"KXMailUI", [](const OpenerArgs& args) {
                                  KXMailUI* const window = KXMailUI::node(args[0]);
                                  // Null when the window has a parent: node has turned it to the
                                  // tab by then, so there is nothing new to show.
                                  return window->getParent() ? nullptr : window;
                              }};

/// Closes the panel that lies over this one.
void uncover(const MenuController* panel) {
    MenuController* const front = running::panels() ? running::panels()->getController() : nullptr;
    if (front && front != panel) front->setClosed();
}

/// A letter to the player of this name: in the mail or social window that is open, or else in a new social window.
MenuController* writeLetter(const OpenerArgs& args) {
    KXMailUI* const window = KXMailUI::node(KXMailUI::kWriting);
    if (MailInputUI* const letter = window->getMailInputUI()) letter->setName(args.text(0));
    ChildMenuUI* const frame = ChildMenuUI::getInstance();
    if (!window->getParent()) {
        if (!frame) return ChildMenuUI::node(ChildMenuUI::kSocialFrame, ChildMenuUI::kMailTab, window);
        frame->setMenuType(ChildMenuUI::kMailTab, window);
    }
    if (frame && frame->holds(window))
        uncover(frame);
    else
        uncover(window);
    return nullptr;
}

const PanelOpener kLetterOpener{"KXMailUI::writeTo", writeLetter};

}  // namespace

KXMailUI* KXMailUI::node(int tab) {
    KXMailUI* const window = getInstance() ? getInstance() : engine::autoreleased(new KXMailUI);
    window->initUI(tab);
    return window;
}

void KXMailUI::initUI(int tab) {
    if (tab == tab_) return;
    tab_ = tab;
    // The write panel is hidden, not removed, so a half-written letter is there again when the
    // player returns to this tab.
    Widget(input_).show(tab == kWriting);
    if (tab == kWriting && !input_ && (input_ = MailInputUI::node())) addChild(input_, 1);
    if (tab != kInbox) return;
    GameWorld::funcRedClicked(kMailFunction);
    setBackGound(true);
    if (!list_ && (list_ = MailListUI::node())) addChild(list_);
    if (list_) list_->reload();
}

void KXMailUI::refreshMail() {
    if (list_) list_->refreshMail();
}

void KXMailUI::removeMailInputUI() {
    // Forgotten before the turn to the inbox, so that initUI doesn't touch the panel that is
    // leaving and the next turn to kWriting makes a new one.
    input_ = nullptr;
    initUI(kInbox);
}

MenuController* KXMailUI::frame() const {
    ChildMenuUI* const window = ChildMenuUI::getInstance();
    return window && window->holds(this) ? window : nullptr;
}

void KXMailUI::setClosedEvent() {
    if (MenuController* const window = frame()) return window->setClosedEvent();
    Panel::setClosedEvent();
}

void KXMailUI::setUIAppearEffect() {
    // Inside a social frame this window plays no appearance of its own.
    if (!list_ || frame()) return;
    list_->widgets().holdTouches();
    if (!appear) growFromMiddle();
}

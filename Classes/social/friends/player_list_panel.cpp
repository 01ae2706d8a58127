/*
 * Gives the social lists their common ground: it opens the layout, shows the hero's portrait,
 * name, gender and age, and notes where the player tapped, so that a menu can open there.
 */
#include "Classes/social/friends/player_list_panel.h"

#include "Classes/social/friends/player_rows.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/hero/user.h"
#include "kxtek/net/net_data_package.h"

namespace {

constexpr u16 kAgeWasSet = 0x221B;

}  // namespace

bool PlayerListPanel::openList(const PanelLayout& layout) {
    if (!openPart(layout)) return false;
    setBackGound(true);
    // The age label follows a change made elsewhere while the page is open.
    onReply({{kAgeWasSet, [this](NetDataPackage* reply) { setAgeShow(reply->popAnByte()); }}});
    return true;
}

void PlayerListPanel::showHero() {
    const User* const hero = running::hero();
    // Without a hero the labels stay as the layout has them.
    if (!hero) return;
    ui["tx"].setPicture(playerPortrait(hero->getGender(), hero->getWeaponType()));
    ui["tx"].onTap([] { openPanel("setPlayerInfoUI"); }, "openSetPlayerInfo");
    showGender(ui, hero->getGender() == 1);
    setAgeShow(hero->getAge());
    ui["1"].setText(hero->getPlayerName());
}

void PlayerListPanel::onChosen(Widget row, std::function<void()> action) {
    withoutPressEffect(row["xuanzhong"]).onTap(std::move(action));
}

void PlayerListPanel::onTouchInUE(const std::string& name, UIBaseComponent* widget, const UETouchEvent* event) {
    // The position is stored before the tap is passed on, because the actions run by that call
    // read touchPoint to place their menus.
    if (widget && event) touchPoint = widget->convertToWorldSpace(event->localPoint);
    Panel::onTouchInUE(name, widget);
}

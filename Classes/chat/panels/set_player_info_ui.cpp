/*
 * Shows the hero's portrait and lets the player set his age. The keypad's choice only changes age_
 * and the label; confirm sends it to the server and closes, whereas the close button drops it.
 */
#include "Classes/chat/panels/set_player_info_ui.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/social/take_player_age_request_template.h"
#include "Classes/social/friends/player_rows.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/count_chooser.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/hero/user.h"

namespace {

const PanelLayout kProfileLayout{"pelk_shejiao/ui_shezhi_kuang.gui.xml", {"tx", "date", "gezi5", "qr", "guanbianniu"}};
const PanelOpener kProfileOpener{"setPlayerInfoUI", [](const OpenerArgs&) { return setPlayerInfoUI::node(); }};

constexpr u16 kSetAge = 0x221A;
constexpr int kHighestAge = 99;

}  // namespace

bool setPlayerInfoUI::init() {
    const User* const hero = running::hero();
    // The hero is checked before the window opens, because portrait, gender and age are all read
    // from him.
    if (!hero || !openWindow(kProfileLayout)) return false;
    ui["tx"].setPicture(playerPortrait(hero->getGender(), hero->getWeaponType()), /*stretch=*/false);
    ui["y1"].show(hero->getGender() == 0);
    ui["y2"].show(hero->getGender() != 0);
    showAge(hero->getAge());
    onTap({
        {"guanbianniu", &setPlayerInfoUI::setClosedEvent},
        {"qr", &setPlayerInfoUI::confirm},
        {"gezi5", [this] { openKeypad(ui, 0, kHighestAge, [this](int age) { showAge(age); }); }},
    });
    return true;
}

// The keypad and init both go through here, so the label always shows the number that confirm will
// send.
void setPlayerInfoUI::showAge(int age) {
    age_ = age;
    ui["date"].setText(age);
}

void setPlayerInfoUI::confirm() {
    TakePlayerAgeRequestTemplate request(kSetAge);
    request.age = age_;
    KXSenderHandler::sendMessage(&request);
    // The running hero gets the age at once, without waiting for an answer, so the panel shows it
    // when opened again.
    if (User* const hero = running::hero()) hero->setAge(age_);
    setClosedEvent();
}

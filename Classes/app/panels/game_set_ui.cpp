/*
 * Shows the player's settings and writes each change straight into GameSetData, which reaches the
 * disk when the panel is left by the back button or for another account. Most widgets are bound in
 * init(), while the two sound switches are recognised by name in onTouchInUE(). After a change
 * showSettings() draws the widgets from the stored values again, so the panel holds no copy of
 * them. The control mode is the exception: its box is locked for a few seconds while a timer
 * counts down.
 */
#include "Classes/app/panels/game_set_ui.h"

#include "Classes/app/main_controller.h"
#include "Classes/device/obj_calls.h"
#include "Classes/device/third_sdk_mgr.h"
#include "Classes/hud/main_ui.h"
#include "Classes/map/map_marks.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "engine/base/log.h"
#include "engine/run/action.h"
#include "engine/run/director.h"
#include "kxtek/files/ini.h"

namespace {

const PanelLayout kSettingsLayout{"pelk_shezhi/ui_shezhi_1.gui.xml",
                                  {"backBtn", "on1", "on2", "off1", "off2", "k1", "btn1", "moshi", "qh_di", "qh_sz"}};
const PanelOpener kSettingsOpener{"GameSetUI", [](const OpenerArgs&) { return GameSetUI::node(); }};

constexpr TextId kSwitchAccount{27, 7};
constexpr int kModeLockSeconds = 5;

/// What the boxes "btn1" to "btn4" hide when they are ticked.
constexpr struct {
    // Pointers to the getter and the setter of one setting, so neither showSettings() nor
    // toggleHidden() needs a case for each box. The order is the numbering: the first entry
    // belongs to "btn1", the fourth to "btn4". A new box needs its entry at the matching place.
    bool (GameSetData::*isVisible)() const;
    void (GameSetData::*setVisible)(bool);
} kHiddenThings[] = {
    {&GameSetData::isVisibleFriendInviteUI, &GameSetData::setVisibleFriendInviteUI},
    {&GameSetData::isVisibleOthersEffects, &GameSetData::setVisibleOthersEffects},
    {&GameSetData::isVisibleMailAttachmentsKillUI, &GameSetData::setVisibleMailAttachmentsKillUI},
    {&GameSetData::isVisibleMailKillUI, &GameSetData::setVisibleMailKillUI},
};

GameSetData& settings() { return *GameSetData::getInstance(); }

void doGouXuan(Widget box) {
    FrameEffectNode* const tick = loopingEffect("uieffect/gouxuan_01/output/effect.xml", "gouxuan_01");
    tick->setPosition(box.middle());
    // The effect loops and would not end by itself, so an action takes it off the box after half a
    // second.
    tick->runAction(engine::sequence(
        {engine::delay(0.5f), engine::callWithNode([](engine::Node* played) { played->removeFromParent(); })}));
    box.add(tick);
}

void openForum() {
    IniSimpleToolA system;
    system.LoadFile("res://system.ini");
    const std::string host = system.GetValue("FORUM", "host", "");
    if (host.empty()) return engine::logWarning("system.ini names no forum");
    ObjCalls::OpenURL("http://" + host + "/forum.php");
}

}  // namespace

bool GameSetUI::init() {
    if (!openWindow(kSettingsLayout)) return false;
    ui["qh_di"].hide();
    ui["1ceng"].show();
    showSettings();
    showChannelButtons();
    // Shared by two buttons, of which showChannelButtons() leaves exactly one visible.
    const auto showNotices = [] { openPanel("AnnouncementUI"); };
    // The "#" stands for the widget's number, which the handler receives: a tap on "k2" calls
    // toggleHidden(2). The sound switches are absent because onTouchInUE() deals with them.
    onTap({{"backBtn",
            [this] {
                settings().saveGameSetData();
                setClosedEvent();
            }},
           {"chongzhi", &showRecharge},
           {"k#", &GameSetUI::toggleHidden},
           {"moshi", &GameSetUI::changeMode},
           {"zjm", &GameSetUI::askToSwitchAccount},
           {"gg", showNotices},
           {"gg1", showNotices},
           {"lt", &openForum},
           {"jr", &ThirdSdkMgr::sdkbindAccount},
           {"jiaqun", &ThirdSdkMgr::joinQQGroup},
           {"lxgm", [] { openPanel("ContactGMUI"); }}});
    return true;
}

void GameSetUI::showSettings() {
    // The two pairs are mirrored: "on1" shows while the music is on, but "off1" shows while the
    // effects are off.
    ui["on1"].show(settings().isBgSound());
    ui["on2"].show(!settings().isBgSound());
    ui["off1"].show(!settings().isEffectSound());
    ui["off2"].show(settings().isEffectSound());
    int number = 0;
    // A tick means hidden, hence the negation. The number is raised before use, so the first entry
    // goes to "btn1".
    for (const auto& thing : kHiddenThings) ui.at("btn", ++number).check(!(settings().*thing.isVisible)());
    ui["moshi"].check(settings().isTouchWheel());
}

void GameSetUI::showChannelButtons() {
    const int channel = PublicConst::getInstance()->getCocode();
    const bool ownChannel = channel == 1 || channel == 2 || channel == 20;
    ui.showAll({"gg", "jiaqun"}, ownChannel);
    ui["gg1"].show(!ownChannel);
    ui["zjm"].show(ThirdSdkMgr::isswitchaccount());
}

/// The two sound switches are made of several widgets each, which have "on" or "off" somewhere in their names.
void GameSetUI::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    // Until the panel has appeared every touch is dropped, also those for the base class.
    if (!hasAppeared()) return;
    // "chongzhi" is excluded because it contains "on" and would otherwise switch the music. Any
    // new widget with "on" or "off" inside its name is caught here as well and never reaches the
    // handlers bound in init().
    const auto has = [&](const char* word) { return name != "chongzhi" && name.find(word) != std::string::npos; };
    if (has("on")) {
        settings().setBgSound(!settings().isBgSound(), /*temporary=*/false);
    } else if (has("off")) {
        settings().setEffectSound(!settings().isEffectSound(), /*temporary=*/false);
    } else {
        return Panel::onTouchInUE(name, widget);
    }
    showSettings();
}

void GameSetUI::toggleHidden(int number) {
    // Entries are found at number - 1, so 0 would read before the table and 5 behind it.
    if (number < 1 || number > std::ssize(kHiddenThings)) return;
    const auto& thing = kHiddenThings[number - 1];
    (settings().*thing.setVisible)(!(settings().*thing.isVisible)());
    showSettings();
    if (number == 1) engine::Director::get().touches().skipTouchEffect();
    // Plays for ticking and unticking alike, on "bb" with the same number.
    doGouXuan(ui.at("bb", number));
}

void GameSetUI::changeMode() {
    // disable() hands back the widget, so it is locked and read in one go. The lock lasts until
    // changeModeTick() opens it, which keeps an open panel from sending the server one change
    // after another.
    const bool joystick = ui["moshi"].disable().isChecked();
    settings().setIsTouchWheel(joystick);
    if (MainUI* const hud = running::hud()) hud->updateChatPanelMode(joystick);
    KXSenderHandler::sendIsUseTouchWheel(joystick);
    modeLockCount_ = kModeLockSeconds;
    ui["qh_di"].show();
    ui["qh_sz"].setText(modeLockCount_);
    // The 5 is on display at once; the ticks then show 4, 3, 2 and 1, and the fifth hides the
    // counter and unlocks the box.
    modeLock_.every(1, [this] { changeModeTick(); });
}

void GameSetUI::changeModeTick() {
    if (--modeLockCount_ > 0) return void(ui["qh_sz"].setText(modeLockCount_));
    modeLock_.stop();
    ui["qh_di"].hide();
    ui["moshi"].enable();
}

void GameSetUI::askToSwitchAccount() {
    const auto switchAccount = [] {
        // Saved here too, since this way out doesn't pass the back button.
        settings().saveGameSetData();
        // Set before the platform is asked, so it already holds when the answer arrives.
        MainController::m_bSwitchAccountFromGameSet = true;
        ThirdSdkMgr::switchaccount();
    };
    ask({.text = kSwitchAccount, .yes = switchAccount});
}

/*
 * Finds out who plays, in one of two ways chosen by system.ini. In an SDK build the buttons start
 * the SDK's login, and its outcome isn't handled here. Otherwise two inputs are laid over the
 * layout, and confirm() puts what was typed into date_ and the shared login record, then moves the
 * scene on. The input pointers are null with an SDK layout or a missing canvas, so they are tested
 * before use.
 */
#include "Classes/login/n_input_account.h"

#include <algorithm>

#include "Classes/app/main_controller.h"
#include "Classes/device/third_sdk_mgr.h"
#include "Classes/login/login_texts.h"
#include "Classes/login/n_login_scene.h"
#include "Classes/settings/public_const.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/login_data.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/ui/text/text_input_ui.h"
#include "Classes/ui/util/ui_functions.h"
#include "VarskMobileCom/Ui/container/container.h"
#include "VarskMobileCom/Ui/ui_edit/canvas.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/run/director.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/ini.h"

namespace {

const PanelLayout kMessengerLayout{"pelk_denglu/ui_denglu_tx.gui.xml", {"weixin", "qq"}};
const PanelLayout kPlatformLayout{"pelk_denglu/ui_denglu_2.gui.xml", {"but1"}};
const PanelLayout kAccountLayout{"denglu_ui/ui_denglu2.gui.xml",
                                 {"input1", "input2", "tt1", "tt2", "tt3", "tt4", "button3"}};

constexpr int kMessengerChannel = 57;
enum SdkLogin { kPlatformLogin = 2, kGuestLogin = 3, kFirstMessenger = 4, kSecondMessenger = 5 };

enum InputTag { kUserNameTag = 101, kPasswordTag = 102 };
constexpr int kMostAccountCharacters = 50;
constexpr int kMostPasswordCharacters = 13;
constexpr int kPlainKeyboard = 1;

constexpr std::size_t kShortestInput = 6;

// The file is loaded again at each call. A missing flag counts as 0, which leads to the inputs for
// account and password.
bool isSdkBuild() {
    IniSimpleToolA system;
    system.LoadFile("res://system.ini");
    return system.GetLongValue("FLAG", "flag", 0) == 1;
}

bool asksMessengers() { return PublicConst::getInstance()->getCocode() == kMessengerChannel; }

float lockSeconds() { return stringToFloat(kEnterLockSeconds.str()); }

}  // namespace

/// What belongs to an input: a hint for the empty one, a place for a mark and one for what is wrong.
struct N_InputAccount::InputMarks {
    const char* hint;
    const char* mark;
    const char* message;
    int text;  // of table 6
};

N_InputAccount* N_InputAccount::layer() {
    auto* const layer = engine::autoreleased(new N_InputAccount);
    return layer->init() ? layer : nullptr;
}

// addInput() made this layer a listener of both inputs, so they have to forget it before it is
// gone. They are looked up in their canvases, since the setters may have changed userName_ and
// password_.
N_InputAccount::~N_InputAccount() {
    for (const char* const canvas : {"input1", "input2"})
        if (auto* const input = childOfClass<TextInputUI>(ui[canvas].node())) input->removeIMEListener(this);
}

bool N_InputAccount::init() {
    // Filled before the first press, because updateTime() counts down from it: starting at 0, the
    // button would work again at the first tick.
    lockTime_ = lockSeconds();
    if (!isSdkBuild()) return initInputs();
    return open(asksMessengers() ? kMessengerLayout : kPlatformLayout);
}

// Only a missing layout makes this fail. Without one of the canvases the layer still comes up, but
// confirm() does nothing.
bool N_InputAccount::initInputs() {
    if (!open(kAccountLayout)) return false;
    ui.hideAll({"text1", "text2"});
    userName_ = addInput("input1", kMostAccountCharacters, kUserNameTag);
    password_ = addInput("input2", kMostPasswordCharacters, kPasswordTag);
    if (password_) password_->getTextField()->setMaskMode(true);
    return true;
}

// The input fills its canvas. By the tag attachWithIME() later tells which of the two hints to
// hide.
TextInputUI* N_InputAccount::addInput(const char* canvas, int characters, int tag) {
    const Widget place = ui[canvas];
    if (!place) return nullptr;
    TextInputUI* const input = TextInputUI::node("", place.size());
    input->setTextSize(characters);
    input->setEnable(true, -200, /*swallow=*/true);
    input->setTag(tag);
    input->addIMEListener(this);
    input->getTextField()->setKeyboardType(kPlainKeyboard);
    place.add(input);
    return input;
}

// With an SDK only the platform's own login starts by itself; for the messengers the player has to
// pick a button. Without an SDK the inputs are filled from the login record, and autoLogin has no
// effect.
void N_InputAccount::inputonEnter(bool autoLogin) {
    if (isSdkBuild()) {
        if (!asksMessengers()) ThirdSdkMgr::sdkLogin(kPlatformLogin, autoLogin);
        return;
    }
    if (!userName_ || !password_) return;
    userName_->setString(MainController::loginData->account);
    password_->setString(MainController::loginData->password);
}

// Serves all three layouts: button3 belongs to the one for accounts, but1 to the platform's,
// weixin and qq to the messengers'.
void N_InputAccount::onTouchInUE(const std::string& name, UIBaseComponent*) {
    if (name == "button3") return confirm();
    if (name == "but1") return loginWithButton();
    if (name == "youke") ThirdSdkMgr::sdkLogin(kGuestLogin, /*fromButton=*/true);
    if (name == "weixin") ThirdSdkMgr::sdkLogin(kFirstMessenger, /*fromButton=*/true);
    if (name == "qq") ThirdSdkMgr::sdkLogin(kSecondMessenger, /*fromButton=*/true);
}

/// The login request carries account and password in place of the platform's id and token.
void N_InputAccount::confirm() {
    if (!userName_ || !password_) return;
    date_.account = userName_->getText();
    date_.password = password_->getText();
    LoginData& login = *MainController::loginData;
    login.uid = date_.account;
    login.token = date_.password;
    // The record is complete before moveOn(), since the menu's login request takes uid and token
    // from there and not from date_.
    login.setTyped(date_.account, date_.password);
    moveOn(LOGIN_STATE_NOTICE);
}

// Further presses are dropped until updateTime() sets canLogin_ again.
void N_InputAccount::loginWithButton() {
    if (!canLogin_) return;
    canLogin_ = false;
    schedule(&N_InputAccount::updateTime, 0.1f);
    ThirdSdkMgr::sdkLogin(kPlatformLogin, /*fromButton=*/true);
}

// Runs every 0.1 seconds after a press. With a lock of 3 seconds, lockTime_ goes 3, 2.9, 2.8 and
// so on; once it is no longer above 0 it is refilled for the next press, and the timer stops
// itself.
void N_InputAccount::updateTime(float dt) {
    lockTime_ -= dt;
    if (lockTime_ > 0) return;
    lockTime_ = lockSeconds();
    canLogin_ = true;
    unschedule(&N_InputAccount::updateTime);
}

bool N_InputAccount::attachWithIME(UIBaseComponent* input) {
    ui[input->getTag() == kUserNameTag ? "text1" : "text2"].hide();
    return true;
}

void N_InputAccount::itemAction(UIComponent*, ActionEvent* event) {
    if (event->action && event->action->toString() == "exitConfirm") engine::Director::get().end();
}

// ---- What is wrong with an input ----

bool N_InputAccount::isCorrectInput(const std::string& text) {
    // Length is counted in bytes: "abc123" passes, "abc12" is too short, and "abc_123" fails for
    // its underscore. An empty text fails by its length.
    return text.size() >= kShortestInput && std::all_of(text.begin(), text.end(), [](char c) {
               return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
           });
}

void N_InputAccount::showCheckAccount() {
    if (userName_) showCheck(*userName_, {"text1", "tt1", "tt3", 151});
}

void N_InputAccount::showCheckPass() {
    if (password_) showCheck(*password_, {"text2", "tt2", "tt4", 152});
}

// An empty input shows just its hint and a correct one nothing; otherwise a cross and a red reason
// appear. Both places are cleared first, so that repeated checks don't pile up their marks.
void N_InputAccount::showCheck(const TextInputUI& input, const InputMarks& marks) {
    const Widget mark = ui[marks.mark].clearAll();
    const Widget message = ui[marks.message].clearAll();
    const std::string text = input.getText();
    ui[marks.hint].show(text.empty());
    if (text.empty() || isCorrectInput(text)) return;

    if (KXUIContainer* const cross = KXUIContainer::containerWithImage("pelkui/res/small_picture/a17.png")) {
        // LoginLayer turns y upside down, so the picture is flipped once more to stand upright;
        // the shift by its own height makes up for that flip.
        cross->setScaleY(-1);
        cross->setPosition(0, cross->getContentSize().height);
        mark.add(cross);
    }
    KXTextShow* const reason = KXTextShow::node(static_cast<int>(message.size().width), 8, {0, 0, 0, 1});
    reason->setPosition(0, 5);
    reason->getLayer()->setAntialias(true);
    reason->setText(TextParse::getString(6, marks.text), 0xFF0000, TEXT_ANCHOR_CENTER);
    message.add(reason);
}

/*
 * Builds a dialog with up to two buttons from one of two layouts, and runs it until it is answered
 * or its time is over. createUI gives the question with an optional countdown, createConsumeUI the
 * one with a check box. From then on update grows the dialog and counts the time, and touches
 * count only once it has its full size. A press goes through itemAction to the action listener and
 * then marks the dialog closed; a timeout does so if setTime was told to. closeForGood, or leaving
 * the scene while closed, sends the listener its last call, imClosed.
 */
#include "Classes/ui/popup/yq_pop_component.h"

#include <algorithm>

#include "Classes/app/main_controller.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/coloured_text.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/above_masks.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/ui/popup/pop_info.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/button.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/base/saturate.h"

namespace {

// Two pairs of buttons: the second one is for a lost connection.
const PanelLayout kDialog{"pelk_guanqiachangjing/ui_tanchu_1.gui.xml",
                          {"but1", "but2", "but3", "but4", "juanxiancishu", "xiaohao"},
                          {"neikuang"}};
const PanelLayout kConsumeDialog{"talking/ui_liaotian_xiaohao.gui.xml", {"qd", "qx", "button2"}, {"di"}};

constexpr int kCountdownColour = 0xFFFF00;
constexpr int kSecondsColour = kWarningRed;
constexpr int kPlainColour = kParchment;

/// In the dungeons of the first steps a finger shows which button to press.
bool isInFirstDungeons() {
    const UserData* const player = MainController::userData;
    return player && (player->mapInstance == 107 || player->mapInstance == 109 || player->mapInstance == 50);
}

}  // namespace

YQPopComponent* YQPopComponent::createPopUpUI(const std::string& okName, const std::string& cancelName,
                                              const Text& content, ActionListener* listener, int colour,
                                              const Text& extraText, bool finger) {
    // Already in the pool, so a dialog whose layout fails to open needs no delete here.
    auto* const dialog = engine::autoreleased(new YQPopComponent(listener, colour));
    return dialog->createUI(okName, cancelName, content, extraText, finger) ? dialog : nullptr;
}

YQPopComponent* YQPopComponent::createPopUpConsumeUI(const std::string& okName, const std::string& cancelName,
                                                     _PopInfo* info, ActionListener* listener, int colour) {
    auto* const dialog = engine::autoreleased(new YQPopComponent(listener, colour));
    return dialog->createConsumeUI(okName, cancelName, info) ? dialog : nullptr;
}

// ---- Building ----

bool YQPopComponent::openLayout(const PanelLayout& layout) {
    // Starts at nothing; update brings it to full size.
    setScale(0);
    surfaceNode_ = layout.open(this);
    if (!surfaceNode_) return false;
    const engine::Size& screen = surfaceNode_->getContentSize();
    // A surface of 960 by 640 goes to (-480, -320), which puts its middle on the dialog's origin,
    // so that it grows from there.
    surfaceNode_->setPosition(-screen.width / 2, -screen.height / 2);
    Widget(surfaceNode_).holdTouches();
    addChild(surfaceNode_);
    attach<AboveMasks>(this);
    return true;
}

bool YQPopComponent::createUI(const std::string& okName, const std::string& cancelName, const Text& content,
                              const Text& extraText, bool finger) {
    if (!openLayout(kDialog)) return false;
    // All optional parts are hidden first; the steps below show again just what this dialog uses.
    Widget(surfaceNode_).hideAll({"but1", "but2", "but3", "but4", "juanxiancishu", "xiaohao", "chushou"});
    // Each button is chosen by its own name: "netclose" with an ordinary cancel name gives but3
    // beside but2.
    okButton_ = takeButton(okName == "netclose" ? "but3" : "but1", okName);
    cancelButton_ = takeButton(cancelName == "reconnect" ? "but4" : "but2", cancelName);
    if (okButton_.widget && cancelButton_.widget && okButton_.isVisible() != cancelButton_.isVisible()) {
        // A button that stands alone goes halfway between the two places: with 200 and 440 that is
        // 320.
        const float middle = (okButton_.widget->getPositionX() + cancelButton_.widget->getPositionX()) / 2;
        (okButton_.isVisible() ? okButton_ : cancelButton_).widget->setPositionX(middle);
    }
    if (finger || isInFirstDungeons()) Widget(okButton_.widget).showFinger();

    contentText_ = addText("neikuang", content);
    if (!extraText.empty() && Widget(surfaceNode_)["juanxiancishu"].show()) {
        addText("juanxiancishu", extraText);
    }
    // Made empty and hidden, on the same canvas as the question, until setTime fills it.
    countdownText_ = addText("neikuang", "");
    countdownText_->setAnchorPoint({0.5f, 0});
    countdownText_->setPositionY(1);
    countdownText_->setVisible(false);
    tellOverMask("closeSkipUI");
    return true;
}

bool YQPopComponent::createConsumeUI(const std::string& okName, const std::string& cancelName, _PopInfo* info) {
    if (!openLayout(kConsumeDialog)) return false;
    Widget(surfaceNode_).hideAll({"1", "1a", "2", "3", "m1"});
    okButton_ = takeButton("qd", okName);
    cancelButton_ = takeButton("qx", cancelName);
    // The caller's object itself is kept, not a copy, because onTouchInUE writes the check box
    // back into it. It must not be null and has to live until closeForGood lets go of it.
    popInfo_ = info;
    contentText_ = addText("di", info->text);
    contentText_->setPositionY(contentText_->getPositionY() - 20);
    Widget(surfaceNode_)["button2"].check(info->selected);
    return true;
}

bool YQPopComponent::Button::isVisible() const { return widget && widget->isVisible(); }

YQPopComponent::Button YQPopComponent::takeButton(const char* widget, const std::string& actionName) {
    Button button{surfaceNode_->getUIButton(widget), engine::Ref<Action>::adopt(new Action(actionName))};
    // An empty name means that there is no such button: the widget is hidden, though the action
    // behind it still exists.
    Widget(button.widget).enable().show(!actionName.empty());
    return button;
}

/// In the middle of the canvas, or of whatever the layout has in its place.
KXTextShow* YQPopComponent::addText(const char* canvas, const Text& text) {
    engine::Node* const parent = surfaceNode_->getUINode(canvas);
    const engine::Size& size = parent->getContentSize();
    KXTextShow* const block = KXTextShow::node(static_cast<int>(size.width), 0, {0, 0, 0, 1});
    if (!text.empty()) addColouredText(block, text, contentColour_, 0, TEXT_ANCHOR_CENTER);
    block->setAnchorPoint({0.5f, 0.5f});
    block->setPosition(size.width / 2, size.height / 2);
    parent->addChild(block);
    return block;
}

// ---- What callers change ----

void YQPopComponent::setActionDataA(void* data) {
    actionDataA_ = data;
    // Null never replaces data that the action already has, and a hidden button's action gets
    // none.
    if (data && okButton_.isVisible()) okButton_.action->setActionData(data);
}

void YQPopComponent::setActionDataB(void* data) {
    actionDataB_ = data;
    if (data && cancelButton_.isVisible()) cancelButton_.action->setActionData(data);
}

void YQPopComponent::setTouchUnable() { setEnable(false); }

void YQPopComponent::setContentString(const Text& text) {
    contentText_->clearText();
    // A replaced text is in the plain colour, whatever colour the dialog was created with.
    addColouredText(contentText_, text, kPlainColour, 0, TEXT_ANCHOR_CENTER);
}

void YQPopComponent::setTextAnchor(TextAnchor anchor) { contentText_->getLayer()->setAnchor(anchor); }

void YQPopComponent::setTime(const CoolDown& time, PopUpTimeOverListener* listener, bool closeOnTimeOut) {
    // Only createUI makes this text, so a dialog with a check box takes no countdown.
    if (!countdownText_) return;
    time_ = time;
    // A time that was never started is shown but doesn't run: update leaves before it could end.
    countsDown_ = time.wasStarted();
    timeIsOver_ = false;
    timeOverListener_ = listener;
    closeOnTimeOut_ = closeOnTimeOut;
    // Makes refreshCountdown write the text even when the seconds equal those of an earlier
    // countdown.
    shownSeconds_ = -1;
    // Must come before the heights are read below, which need the filled text.
    refreshCountdown();
    countdownText_->setVisible(true);
    // It stands above the question, and a long one makes room for it.
    const float lowestMiddle = countdownText_->getContentSize().height + contentText_->getContentSize().height / 2;
    // With a countdown 30 high and a question 100 high the middle must be at 80 or more: 60
    // becomes 80, while 120 stays.
    contentText_->setPositionY(std::max(contentText_->getPositionY(), lowestMiddle));
}

// ---- From frame to frame ----

void YQPopComponent::update(float) {
    // From 0 this takes four frames, and none pass while the dialog is hidden.
    if (isVisible() && popScale_ < 1) setPopUIScale(std::min(popScale_ + 0.25f, 1.0f));
    if (!countsDown_ || isClosed_) return;
    refreshCountdown();
    if (getTime() > 0) return;
    // Cleared before anybody is told, so that one countdown runs out only once.
    countsDown_ = false;
    timeIsOver_ = true;
    // If the dialog isn't to close, this leaves it open and its buttons working, and the player
    // can still answer.
    setIsClosed(closeOnTimeOut_);
    if (auto* const listener = timeOverListener_.get()) listener->timeOver(uiEvent_);
}

void YQPopComponent::setPopUIScale(float scale) {
    popScale_ = scale;
    setScale(scale);
    const bool grown = scale >= 1;
    // Told once on reaching full size, not at each call; a scale below 1 makes it ready to be told
    // again.
    if (grown && !skipNotified_) tellOverMask("openSkipUI");
    skipNotified_ = grown;
}

void YQPopComponent::refreshCountdown() {
    const int seconds = saturated<int>(getTime());
    // update comes here in each frame of a countdown, but the text is built anew only when the
    // second changes.
    if (seconds == shownSeconds_) return;
    shownSeconds_ = seconds;
    countdownText_->clearText();
    countdownText_->addText(TextId{6, 113}.str(), kCountdownColour, TEXT_ANCHOR_CENTER);
    countdownText_->addText(std::to_string(seconds), kSecondsColour, TEXT_ANCHOR_CENTER);
}

/// The scripts hide their own way out of a guide or plot while a dialog asks.
void YQPopComponent::tellOverMask(const char* event) {
    const GameWorld* const world = running::world();
    if (world && world->getCurrnetMaskType() >= 0) running::tellScripts(event);
}

// ---- Touches ----

bool YQPopComponent::doCacheTouch(const UETouchEvent& event) {
    return touchEnable_ && UIComponent::doCacheTouch(event);
}

void YQPopComponent::onTouchInUE(const std::string& widget, UIBaseComponent*) {
    // One answer is enough, and a dialog that is still growing takes none.
    if (isClosed_ || popScale_ < 1) return;
    if (widget == "button2") {
        if (popInfo_) popInfo_->selected = Widget(surfaceNode_)[widget].isChecked();
    } else if (widget == "but1" || widget == "but3" || widget == "qd") {
        press(okButton_);
    } else if (widget == "but2" || widget == "but4" || widget == "qx") {
        press(cancelButton_);
    }
}

void YQPopComponent::press(const Button& button) {
    // The listener may let go of the dialog while it handles the answer. This reference keeps the
    // dialog, and the button that belongs to it, until the last line.
    const engine::Ref<YQPopComponent> self(this);
    ActionEvent event{this, button.action.get()};
    itemAction(this, &event);
    tellOverMask("closeSkipUI");
}

void YQPopComponent::itemAction(UIComponent* source, ActionEvent* event) {
    if (getActionListener()) getActionListener()->itemAction(source, event);
    // Comes after the listener, which therefore still finds the dialog open, and closes it
    // whatever the listener did.
    setIsClosed(true);
}

// ---- The end ----

void YQPopComponent::setIsClosed(bool closed) {
    surfaceNode_->setforceDisableAllTouch(closed);
    isClosed_ = closed;
}

void YQPopComponent::closeForGood() {
    setIsClosed(true);
    uiEvent_ = DialogEvent::None;  // the next one may ask the same
    timeOverListener_ = nullptr;
    popInfo_ = nullptr;
    // Last, so that a listener that opens another dialog from imClosed finds this one's question
    // already cleared.
    tellClosed();
}

void YQPopComponent::tellClosed() {
    // The member is emptied before the call, so closeForGood and onExit together send imClosed
    // once, even if the listener calls back into the dialog.
    if (ActionListener* const listener = std::exchange(actionListener_, nullptr).get()) listener->imClosed();
}

/// An open one goes on to the next map, and a closed one may still be held there. The finger's pictures go with this
/// map.
void YQPopComponent::onExit() {
    UIComponent::onExit();
    Widget(okButton_.widget).showFinger(false);
    if (isClosed_) tellClosed();
}

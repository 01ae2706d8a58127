/*
 * Does the common work of the strips: openStrip() wires the buttons and registers with the chat
 * model, createText() makes the text node, and from then on each message is written there and cut
 * to the subclass's line count. The flag expanded decides the label's place and which button
 * shows, and a subclass may take its line count from it. Unfolding and folding are animations
 * whose last step sets the final state.
 */
#include "Classes/chat/strip/mini_chat.h"

#include "Classes/app/game_scene.h"
#include "Classes/chat/chat_data.h"
#include "Classes/chat/chat_nodes.h"
#include "Classes/chat/room/chat_line.h"
#include "Classes/chat/voice/mini_voice_btns.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/world/red_points.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/run/action.h"

namespace {

constexpr int kStripFontSize = 19;
constexpr float kFoldSeconds = 0.4f;
constexpr float kSwipeWay = 10;

}  // namespace

MiniChat::~MiniChat() {
    // The model has a pointer to the strip, which must go before the strip does. With no model
    // there is no list to leave.
    if (ChatData* const chat = ChatData::existing()) chat->delChatListener(this);
}

bool MiniChat::openStrip(const PanelLayout& layout) {
    if (!openPart(layout).layFromCorner()) return false;
    getSurface()->setChildrenMultiTouch(true);  // the other thumb may lie on the joystick
    getSurface()->setScaleY(-1);
    ui.moveTo(-getPanelSize().width / 2, getPanelSize().height);
    for (const char* const ground : {"clipCan", "liaotian", "xiahua"}) ui[ground].disable();
    label = ui["label"];
    label.as<UIBaseComponent>()->addTouchListener(this);
    labelRestY = label.position().y;
    ui["ltbtn2"].showRedPoint(kStripRedPoint);
    onTap({{"ltbtn2",
            [] {
                RedPoints::funcRedClicked(kStripRedPoint);
                GameScene::getInstance()->showChatRoom();
            }},
           {"ltbtn1", &MiniChat::appearTextShow},
           {"ltbtn", &MiniChat::disappearTextShow}});
    ChatData::getInstance()->setChatListener(this);
    return true;
}

Widget MiniChat::addVoiceButtons(Widget parent) {
    if (VoiceChatSdkMgr::getInstance()->getInitedState()) voiceButtons_ = MiniVoiceBtns::create();
    parent.add(voiceButtons_);
    return voiceButtons_;
}

// ---- Lines ----

void MiniChat::createText(float width) {
    textNode_ = chatText(width);
    textNode_->setPosition({1, 1});
    textNode_->setTouch(this);
    textNode_->addTouchListener(this);
    textNode_->setCancel2ListenerEnd(true);
    label.add(textNode_);
}

void MiniChat::newMessage(const CHAT_MESSAGE& message) {
    // Messages before createText() are dropped, not kept for later.
    if (!textNode_) return;
    CHAT_MESSAGE written = message;
    // The words of a voice message follow its content. They are added to a copy, as the message
    // belongs to the caller.
    written.content += message.voiceText;
    chatLine::createMessageHead(written, *textNode_, kStripFontSize, /*mirrored=*/false, /*withChannel=*/true);
    chatLine::createMessageNode(written, *textNode_, kStripFontSize);
    checkArea();
}

void MiniChat::checkArea() {
    if (textNode_) textNode_->keepLastLines(getMiniDisplayLineCount());
}

void MiniChat::textLink(const std::string& link, engine::Point point) { followChatLink(link, point, friendOffer_); }

// ---- Long and short ----

float MiniChat::foldedHeight() const { return label.size().height - ui["xiahua"].size().height; }

void MiniChat::appearTextShow() {
    if (expanded) return;
    // Set before the animation, so that a second call meanwhile can't move the label up twice.
    // With a label 156 high and xiahua 78, the way is 78.
    expanded = true;
    ui["ltbtn1"].hide();
    label.node()->runAction(engine::sequence(
        {engine::moveBy(kFoldSeconds, {0, -foldedHeight()}), engine::callFunction([this] { updateShowButton(); })}));
}

void MiniChat::disappearTextShow() {
    if (!expanded) return;
    ui["ltbtn"].hide();
    const auto folded = [this] {
        // Cleared only when the label is down, so appearTextShow() does nothing during the fold,
        // and before checkArea(), whose line count may depend on it.
        expanded = false;
        checkArea();
        updateShowButton();
    };
    // An unfolding may still be running, with the label halfway. It is stopped along with its
    // callback, and the fold goes to an absolute place instead of by a distance.
    label.node()->stopAllActions();
    label.node()->runAction(
        engine::sequence({engine::moveTo(kFoldSeconds, {label.position().x, labelRestY + foldedHeight()}),
                          engine::callFunction(folded)}));
}

void MiniChat::updateShowButton() {
    // Sets the place outright, which ends an animation exactly and also serves for the first
    // layout, where none has run.
    label.moveTo(label.position().x, expanded ? labelRestY : ui["xiahua"].position().y);
    ui["ltbtn"].show(expanded);
    ui["ltbtn1"].show(!expanded);
}

void MiniChat::onTouchEnded(UIBaseComponent*, const UETouchEvent* event) {
    // A touch from y 200 to 211 folds the strip; one to 210, or to a smaller y, doesn't.
    if (event->screenPoint.y - touchStartY_ > kSwipeWay) disappearTextShow();
}

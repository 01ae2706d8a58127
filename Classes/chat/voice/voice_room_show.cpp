/*
 * Builds a chat bubble for one voice message and runs its playing state. The constructor widens
 * the frame by the recording's length, adds wave, length and red dot, and registers the bubble
 * with ChatData; the destructor takes it off again. A touch leads to startPlay or stopPlay, which
 * keep the playing flag, the wave animation and the box of words in step. That box hangs on the
 * parent and not on the bubble, so leaving the scene has to remove it separately.
 */
#include "Classes/chat/voice/voice_room_show.h"

#include <algorithm>
#include <cstdlib>

#include "Classes/chat/chat_data.h"
#include "Classes/chat/chat_markup.h"
#include "Classes/chat/chat_nodes.h"
#include "Classes/settings/colours.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "engine/nodes/label.h"
#include "engine/nodes/sprite.h"
#include "engine/run/director.h"
#include "engine/run/touch_dispatcher.h"
#include "kxtek/base/saturate.h"
#include "kxtek/ui/scroll_node.h"

namespace {

constexpr int kLongestVoice = 60;  // seconds
constexpr int kRestingFrame = 8;
constexpr u16 kWordsHeight = 68;
constexpr float kWordsMargin = 6;  // within the box
constexpr int kWordsOrder = 11;
constexpr int kWordsColour = kSand;
constexpr int kWordsSize = 20;
constexpr float kWordsLinger = 0.5f;
constexpr float kWaveFrameSeconds = 0.05f;

engine::Label* lengthLabel(int seconds) {
    const auto black = [](const std::string& text, float size) {
        engine::Label* const label = engine::Label::create(text, "Helvetica-Bold", size);
        label->setColor({0, 0, 0});
        return label;
    };
    engine::Label* const number = black(std::to_string(seconds), 16);
    engine::Label* const unit = black("＂", 4);
    unit->setAnchorPoint({0, 0.5f});
    unit->setPosition({number->getContentSize().width, number->getContentSize().height});
    number->addChild(unit);
    // addPart sets only the horizontal scale afterwards, so this vertical mirroring stays, and the
    // unit is mirrored along with it as a child.
    number->setScaleY(-1);
    return number;
}

}  // namespace

VoiceRoomShow* VoiceRoomShow::node(const CHAT_MESSAGE& message) {
    return engine::autoreleased(new VoiceRoomShow(message));
}

float VoiceRoomShow::scaleOf(int seconds) {
    // Up to two seconds get the bare half width. Beyond that the share of a minute is added: 3
    // seconds give 0.55, 30 give 1.0, and 60 or more give 1.5.
    return 0.5f + (seconds > 2 ? static_cast<float>(std::min(seconds, kLongestVoice)) / kLongestVoice : 0);
}

VoiceRoomShow::VoiceRoomShow(const CHAT_MESSAGE& message)
    : fileName_(message.voiceFile), text_(message.voiceText), localId_(message.localId), mine_(message.isOwn()) {
    // Text that doesn't begin with a number counts as 0 seconds, and a negative length is raised
    // to 0.
    const int seconds = std::max(saturated<int>(std::strtol(message.voiceSeconds.c_str(), nullptr, 10)), 0);
    auto frame = chatFrame(mine_ ? "liaotian1/zjyy" : "liaotian1/dfyy", UIBaseStyle::IMAGE_STYLE_BACK_4_CENTER, 30);
    setContentSize(frame->getPreferSize());
    setBaseRect(std::move(frame));
    // Must come before the parts are added, because addPart reads this scale to undo it.
    setScaleX(scaleOf(seconds));
    Widget(this).enable();

    const std::string waves = mine_ ? "bofangzj" : "bofang";
    animation_ = FrameEffectNode::spriteWithNULL(nullptr);
    animation_->loadAnimation("pelkui/res/picture/liaotian1/" + waves + "/output/" + waves + ".xml", waves,
                              /*pinned=*/true, 100);
    animation_->setAction(0, /*loop=*/true);
    redDot_ = chatSprite(chatPicture("liaotian/point"), {}, {});
    // The dot is made even when it stays hidden, as setListened uses it without a check.
    redDot_->setVisible(!message.listened && !mine_);
    const float width = getContentSize().width;
    addPart(animation_, 20, 0);
    addPart(lengthLabel(seconds), width - 5, 1);
    addPart(redDot_, width + 5, 0);
    ChatData::getInstance()->addVoice(this);
}

VoiceRoomShow::~VoiceRoomShow() {
    if (ChatData* const chat = ChatData::existing()) chat->removeVoice(this);
}

void VoiceRoomShow::addPart(engine::Node* part, float x, float anchorX) {
    const engine::Size size = getContentSize();
    // An own message mirrors everything: in a frame 200 wide, a part at 20 with anchor 0 moves to
    // 180 with anchor 1.
    part->setAnchorPoint({mine_ ? 1 - anchorX : anchorX, 0.5f});
    part->setPosition({mine_ ? size.width - x : x, size.height / 2});
    // A bubble scaled to 0.5 gives its parts 2, so they keep their shape while their places still
    // move with the width.
    part->setScaleX(1 / getScaleX());
    addChild(part);
}

void VoiceRoomShow::onTouchBegan(const UETouchEvent*) {
    if (playing_)
        stopPlay();
    else
        startPlay();
}

void VoiceRoomShow::onExit() {
    if (playing_) stopPlay();
    // stopPlay would leave the words up for another half second, so they are taken down here at
    // once.
    removeTextShow();
    UIComponent::onExit();
}

// ---- Playing ----

void VoiceRoomShow::startPlay() {
    if (playing_) return;
    ChatData& chat = *ChatData::getInstance();
    chat.voicePlay(fileName_);
    playing_ = true;
    chat.setMessageListened(localId_, true);
    chat.setAutoPlayDelay();
    animation_->schedule(&FrameEffectNode::updateFrame, kWaveFrameSeconds);
    // A box from the last playing may still linger. Its timer has to stop too, or it would take
    // down the new box.
    removeTextShow();
    if (!text_.empty() && getParent()) createTextShow();
}

void VoiceRoomShow::stopPlay() {
    playEnd();
    ChatData::getInstance()->stopPlayVoice();
}

void VoiceRoomShow::playEnd() {
    // Only the bubble comes to rest here; the sound itself is stopped by stopPlay.
    playing_ = false;
    animation_->unschedule(&FrameEffectNode::updateFrame);
    animation_->setCurrentFrame(kRestingFrame);
    if (textBox_) textEnd_.after(kWordsLinger, [this] { removeTextShow(); });
}

// ---- Its words ----

void VoiceRoomShow::createTextShow() {
    KXTextShow* const words = chatText(textWidth_ - 2 * kWordsMargin);
    words->addText(markup(chatMarkup::getContentString(text_, kWordsColour, kWordsSize)));
    words->setPosition(mine_ ? textWidth_ - kWordsMargin - words->getLayer()->getContentWidth() : kWordsMargin,
                       kWordsMargin);

    const engine::Point place = getPosition();
    const float below = place.y + getContentSize().height;
    textBox_ = engine::autoreleased(new KXUIScrollNode(static_cast<u16>(textWidth_), kWordsHeight));
    textBox_->setBaseRect(chatFrame("tongyong/wenzi_dikuang", UIBaseStyle::IMAGE_STYLE_BACK_4, 0));
    // The box goes below the bubble unless that place lies past the container's height. With a
    // height of 100, a bubble 50 high at 20 gets its box at 70; at 60 the box would start at 110,
    // so it goes to 60 - 68 = -8.
    textBox_->setPosition({mine_ ? 0 : place.x, below > containerHeight_ ? place.y - kWordsHeight : below});
    textBox_->setHorizontalScroll(false);
    textBox_->setShowSideBar(false);
    textBox_->addComponent(words);
    getParent()->addChild(textBox_.get(), kWordsOrder);
    if (textBox_->isRunning()) engine::Director::get().touches().addPriorityTouchNode(textBox_.get());
}

void VoiceRoomShow::removeTextShow() {
    textEnd_.stop();
    // The member is already null when the box leaves its parent, and the returned reference keeps
    // the box alive until the call is over.
    if (textBox_) std::exchange(textBox_, nullptr)->removeFromParent();
}

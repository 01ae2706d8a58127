/*
 * Shows one line that unrolls sideways, stays for its seconds and goes. setBossShout() fills the
 * block and sets the clock, update() widens it and counts down, and closeWarning() removes it, or
 * marks it for removal while it is still unrolling.
 */
#include "Classes/hud/notices/bottom_message.h"

#include <algorithm>

#include "Classes/hud/main_ui.h"
#include "Classes/ui/helper/coloured_text.h"
#include "Classes/ui/text/kx_text_show.h"
#include "engine/run/director.h"

BottomMessage* BottomMessage::node() {
    if (instance_) instance_->removeFromParent();
    return instance_ = engine::autoreleased(new BottomMessage);
}

BottomMessage::BottomMessage() { scheduleUpdate(); }

BottomMessage::~BottomMessage() {
    if (instance_ == this) instance_ = nullptr;
}

void BottomMessage::addBlock() {
    const engine::Rect screen = MainUI::screen();
    block_ = KXTextShow::node(static_cast<int>(screen.size.width / 2), 6, Color(0, 0, 0, 1));
    block_->setEnable(false);
    block_->setAnchorPoint({0.5f, 0});
    block_->setPosition(screen.minX() + screen.size.width / 2, engine::Director::get().getWinSize().height / 2 + 100);
    block_->setBG(Color(0, 0, 0, 200 / 255.0f));
    addChild(block_);
}

void BottomMessage::setBossShout(const Text& text, int rgb, int seconds) {
    // The old text counts only while its block exists, so the same shout can appear again later.
    if (text.empty() || (block_ && text.str() == shout_)) return;
    if (!block_) addBlock();
    block_->clearText();
    addColouredText(block_, " " + text, rgb, 20, TEXT_ANCHOR_CENTER);
    block_->setScaleX(0);
    shout_ = text.str();
    secondsLeft_ = static_cast<float>(seconds);
    // With 0 seconds the line still unrolls: the width goes 0.25, 0.5, 0.75, 1, and the fourth
    // frame removes it.
    closing_ = seconds <= 0;
    unrolled_ = 0;
}

void BottomMessage::closeWarning(const std::string& text) {
    // Another shout has taken the place of the one meant, so it stays.
    if (block_ && !text.empty() && text != shout_) return;
    secondsLeft_ = 0;
    // A half-open block is only marked; update() calls again each frame until the full width is
    // reached.
    closing_ = block_ && unrolled_ < 1;
    if (block_ && !closing_) std::exchange(block_, nullptr)->removeFromParent();
}

void BottomMessage::update(float dt) {
    if (!block_) return;
    unrolled_ = std::min(unrolled_ + 0.25f, 1.0f);
    block_->setScaleX(unrolled_);
    secondsLeft_ -= dt;
    if (closing_ || secondsLeft_ <= 0) closeWarning("");
}

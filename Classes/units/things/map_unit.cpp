/*
 * Plays one animation as the child of a map unit. Each update moves the body on by one frame until
 * it has ended, and then the play type decides what follows. The other calls are passed on to the
 * body, and each checks first that there still is one, since kDropAtEnd lets go of it.
 */
#include "Classes/units/things/map_unit.h"

#include "Classes/units/figures/frame_effect_node.h"

MapUnit* MapUnit::initMapUnit(const std::string& file, const std::string& animation) {
    MapUnit* const unit = engine::autoreleased(new MapUnit);
    unit->body_ = FrameEffectNode::spriteWithNULL(nullptr);
    unit->body_->loadAnimation(file, animation, /*pinned=*/true, 100);
    unit->addChild(unit->body_.get());
    return unit;
}

bool MapUnit::setAction(int action, bool restart) { return body_ && body_->setAction(action, restart); }

void MapUnit::setActionAndFrame(int action, int frame) {
    if (setAction(action, /*restart=*/true)) body_->setCurrentFrame(frame);
}

bool MapUnit::isEnd() const { return !body_ || body_->isEnd(); }

int MapUnit::getCurrentAction() const { return body_ ? body_->getCurrentAction() : 0; }

void MapUnit::setAlpha(float alpha) {
    if (body_) body_->setAlpha(alpha);
}

float MapUnit::getAlpha() const { return body_ ? body_->getAlpha() : 0; }

void MapUnit::update(float) {
    if (!body_ || !body_->isLoadFinish() || !body_->isDescendantOf(this) || playType_ == kPaused) return;
    if (!body_->isEnd()) return body_->changeToNextFrame();
    if (playType_ == kLoops) {
        body_->setCurrentFrame(0);
    } else if (playType_ == kHideAtEnd) {
        body_->setVisible(false);
        // Pausing makes later updates return at the first check, so the body isn't hidden again
        // each tick if somebody shows it.
        playType_ = kPaused;
    } else if (playType_ == kDropAtEnd) {
        body_->removeFromParent();
        body_ = nullptr;
    }
}

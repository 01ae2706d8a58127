/*
 * Turns a card over by swinging one face away until it is edge-on and hiding it, then showing the
 * other.
 */
#include "Classes/towers/ling_long/card.h"

#include "engine/run/action.h"

Card::Card(engine::Node* front, engine::Node* back) : back_(back) {
    addChild(back_);
    setFront(front);
}

void Card::setFront(engine::Node* front) {
    if (front_) front_->removeFromParent();
    front_ = front;
    front_->setVisible(false);
    addChild(front_);
}

void Card::opencard(bool open) {
    constexpr float kHalfTurn = 0.4f;
    engine::Node* const coming = open ? front_ : back_;
    engine::Node* const going = open ? back_ : front_;
    // A turn still under way is cut off on both faces, or its late hide or show would disturb the
    // new one.
    coming->stopAllActions();
    going->stopAllActions();
    going->runAction(engine::sequence({engine::orbitCamera(kHalfTurn, 0, 90, 1, 0), engine::hide()}));
    coming->runAction(
        engine::sequence({engine::delay(kHalfTurn), engine::show(), engine::orbitCamera(kHalfTurn, 270, 90, 1, 0)}));
}

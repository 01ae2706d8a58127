/*
 * Lays a unit's buff icons side by side and keeps the row in step with its states. On entering the
 * stage it registers with the unit, whose calls then rebuild, extend or thin it. Adding and
 * removing both end in one pass that places the icons anew, so no gap stays.
 */
#include "Classes/hud/panels/buff_row.h"

#include "Classes/units/actors/buffer_icon.h"
#include "Classes/units/actors/state.h"
#include "Classes/units/actors/unit_sprite.h"

namespace {

constexpr float kBuffPitch = 20;

}  // namespace

BuffRow* BuffRow::node(UnitSprite* unit) { return engine::autoreleased(new BuffRow(unit)); }

BuffRow::BuffRow(UnitSprite* unit) : unit_(unit) {}

BuffRow::~BuffRow() {
    // A row destroyed while still running would otherwise leave the unit with a listener that is
    // gone.
    if (isRunning()) unit_->removeBufferListner();
}

void BuffRow::onEnter() {
    Node::onEnter();
    unit_->setBufferListner(this);
}

void BuffRow::onExit() {
    unit_->removeBufferListner();
    Node::onExit();
}

void BuffRow::initBuffer(std::span<State* const> states) {
    removeAllChildren();
    for (State* const state : states) addBuffer(state);
}

void BuffRow::addBuffer(State* state) {
    BufferIcon* const icon = state->iconId != 0 ? BufferIcon::getBufferIcon(state) : nullptr;
    if (!icon) return;
    // Icons are only ever narrowed: 40 wide gives 20 / 40 = 0.5, 16 wide gives 20 / 20 = 1.
    const float scale = kBuffPitch / std::max(kBuffPitch, icon->getContentSize().width);
    icon->setAnchorPoint({0, 1});
    icon->setScaleX(scale);
    icon->setScaleY(-scale);  // the widget's y goes down
    addChild(icon);
    closeUp();
}

void BuffRow::removeBuffer(u64 stateId) {
    eachChild([&](Node* icon) {
        // The cast relies on addBuffer putting in nothing but BufferIcons.
        if (static_cast<BufferIcon*>(icon)->getStateId() == stateId) removeChild(icon);
    });
    closeUp();
}

void BuffRow::closeUp() {
    float x = 0;
    eachChild([&](Node* icon) { icon->setPosition({std::exchange(x, x + kBuffPitch), 0}); });
}

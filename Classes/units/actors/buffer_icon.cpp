/*
 * Draws a buff's picture with a layer count on it. The count is polled from the state on each
 * update, so whoever changes the stack needn't tell the icon.
 */
#include "Classes/units/actors/buffer_icon.h"

#include "Classes/units/actors/state.h"
#include "Classes/units/unit_labels.h"
#include "kxtek/base/string_format.h"

BufferIcon* BufferIcon::getBufferIcon(State* state) {
    engine::Sprite* const picture = unit_label::picture(kxStringFormat("buff_icon/{0%d}.png", state->iconId), {}, {});
    return picture ? engine::autoreleased(new BufferIcon(state, picture)) : nullptr;
}

BufferIcon::BufferIcon(State* state, engine::Sprite* picture) : state_(state), count_(unit_label::make("", 10, kSand)) {
    setContentSize(picture->getContentSize());
    addChild(picture);
    count_->setAnchorPoint({1, 0});
    count_->setPosition({42, 0});
    // Hidden from the start because showCount returns at once for a count of 0, which equals the
    // initial shownCount_.
    count_->setVisible(false);
    picture->addChild(count_.get());
    showCount();
    scheduleUpdate();
}

BufferIcon::~BufferIcon() = default;

u64 BufferIcon::getStateId() const { return state_->getUnitId(); }

void BufferIcon::update(float dt) {
    UIComponent::update(dt);
    showCount();
}

void BufferIcon::showCount() {
    // Spares the label a new text on frames where nothing changed.
    if (state_->stackCount == shownCount_) return;
    shownCount_ = state_->stackCount;
    count_->setVisible(shownCount_ > 1);
    count_->setString(std::to_string(shownCount_));
}

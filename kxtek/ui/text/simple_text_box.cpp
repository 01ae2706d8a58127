/*
 * Shows a text layer through a clipped box and moves it by viewOffset_, which is 0 at the top and
 * negative further down. Touches change that offset and render() passes it to the layer. A drag is
 * reckoned from the values kept when the touch began.
 */
#include "kxtek/ui/text/simple_text_box.h"

#include <algorithm>
#include <utility>

#include "engine/base/log.h"
#include "kxtek/base/saturate.h"
#include "kxtek/ui/base_rect.h"

// UIBaseComponent is the first base, so getWidth() already answers when TextHolder is built.
SimpleTextBox::SimpleTextBox(int width, int height)
    : UIBaseComponent(saturated<u16>(width), saturated<u16>(height)), TextHolder(getWidth()) {
    UIBaseComponent::setBaseRect(nullptr);
    setClipBounds(true);
}

SimpleTextBox* SimpleTextBox::node(int width, int height) {
    return engine::autoreleased(new SimpleTextBox(width, height));
}

void SimpleTextBox::setSize(u16 width, u16 height) {
    UIBaseComponent::setSize(width, height);
    layer_.setWidth(width);
}

float SimpleTextBox::setViewPosY(float y) {
    const float lowest = std::max(layer_.getHeight() - getHeigh(), 0.0f);
    // With a text of 300 in a box of 100, a y of 250 is held at 200 and the offset becomes -200. A
    // text that fits stays at 0.
    return viewOffset_ = -std::clamp(y, 0.0f, lowest);
}

void SimpleTextBox::onTouchBegan(const UETouchEvent* event) {
    touching_ = true;
    touchStart_ = event->localPoint.y;
    offsetAtTouch_ = viewOffset_;
    TextLayerClickInfo info;
    // From the box to the text: at an offset of -200, a touch at 30 hits the text at 230.
    if (layer_.click(event->localPoint.x, event->localPoint.y - viewOffset_, info)) onTextClicked(event, &info);
}

void SimpleTextBox::onTouchMoved(const UETouchEvent* event) {
    if (touching_) viewOffset_ = offsetAtTouch_ + event->localPoint.y - touchStart_;
}

void SimpleTextBox::onTouchEnded(const UETouchEvent*) { touching_ = false; }

/// A list that scrolls takes the touch away: the text doesn't keep the first units of that way.
void SimpleTextBox::onTouchCancelled(const UETouchEvent*) {
    engine::logDebug("onTouchCancelled");
    // Without a touch under way the kept offset is stale, so it mustn't be restored.
    if (std::exchange(touching_, false)) viewOffset_ = offsetAtTouch_;
}

void SimpleTextBox::render(KXGraphics* graphics) {
    UIBaseComponent::render(graphics);
    layer_.render(graphics, 0, viewOffset_, getWidth(), getHeigh(), 0, -viewOffset_);
}

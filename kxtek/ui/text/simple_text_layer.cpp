/*
 * Draws its text layer at the node's origin, shifted left for the anchor; the content size is
 * measured at each draw, so after a text change it is old until the next one.
 */
#include "kxtek/ui/text/simple_text_layer.h"

#include <cmath>

#include "kxtek/graphics/graphics.h"

SimpleTextLayer* SimpleTextLayer::node() { return engine::autoreleased(new SimpleTextLayer); }

void SimpleTextLayer::draw() {
    const float width = layer_.getContentWidth();
    setContentSize({width, layer_.getContentHeight()});
    const float left = anchor_ == TEXT_ANCHOR_LEFT ? 0 : anchor_ == TEXT_ANCHOR_CENTER ? -width / 2 : -width;
    layer_.render(KXGraphics::getInstance(), std::floor(left), 0);  // between two pixels it would blur
}

/*
 * Makes a layer of one colour and hands each new opacity on to the children that have a colour.
 */
#include "Classes/ui/text/cc_layer_color_ex.h"

CCLayerColorEx* CCLayerColorEx::layerWithColorWidthHeight(const engine::Color4& color, float width, float height) {
    auto* const layer = engine::autoreleased(new CCLayerColorEx);
    layer->setColor({color.r, color.g, color.b});
    layer->setOpacity(color.a);
    layer->setContentSize({width, height});
    return layer;
}

void CCLayerColorEx::setOpacity(std::uint8_t opacity) {
    ColorLayer::setOpacity(opacity);
    // Children get the same value, not a share of their own, and those added later keep theirs
    // until the next call.
    eachChild([opacity](engine::Node* child) {
        if (auto* const colored = dynamic_cast<engine::Colored*>(child)) colored->setOpacity(opacity);
    });
}

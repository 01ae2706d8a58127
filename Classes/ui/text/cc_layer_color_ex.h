#pragma once

#include "engine/nodes/layer.h"

/// A layer of one colour that fades with its children. Only kept: nothing in the game uses it.
class CCLayerColorEx : public engine::ColorLayer {
  public:
    static CCLayerColorEx* layerWithColorWidthHeight(const engine::Color4& color, float width,
                                                     float height);  // in the pool
    void setOpacity(std::uint8_t opacity) override;
};

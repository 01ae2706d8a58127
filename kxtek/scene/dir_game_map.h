#pragma once

#include "kxtek/scene/map_base.h"

class KXGraphics;

/// Draws the cells one by one, in whole pixels and without blending: what lies below the map never shows.
/// Only kept: nothing in the game uses it.
class KXDirGameMap : public KXMapBase {
  public:
    using KXMapBase::KXMapBase;
    void draw() override;
    virtual void render(KXGraphics* graphics);
};

/// Draws the cells in each update, ahead of the frame, and into the frame only the outline of its camera.
/// Only kept: nothing in the game uses it.
class KXBufferMap : public KXDirGameMap {
  public:
    KXBufferMap(const KXMapData* map, float width, float height);
    void update(float dt) override;
    void draw() override;
    void render(KXGraphics* graphics) override;
};

/*
 * Redraws the visible cells straight from the map data, either in the frame itself or from a
 * scheduled update. The base draw calls a virtual render, so the class of the object decides what
 * is added to the cells.
 */
#include "kxtek/scene/dir_game_map.h"

#include <cmath>

#include "engine/gl/state.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/graphics/map_data.h"

void KXDirGameMap::draw() {
    KXGraphics graphics;
    render(&graphics);
}

void KXDirGameMap::render(KXGraphics* graphics) {
    // Rounds up: 10.2 becomes 11. The translation rounds the same way, so that it agrees with the
    // region asked for.
    const auto whole = [](float pixels) { return static_cast<int>(std::ceil(pixels)); };
    const KXRect& camera = getMapCamera();
    engine::gl::enableBlending(false);
    graphics->pushTransform();
    graphics->setDrawColor(1, 1, 1, 1);
    graphics->translate(-std::ceil(camera.x), -std::ceil(camera.y));
    getMapData()->renderBath(graphics, whole(camera.x), whole(camera.y), whole(camera.width), whole(camera.height));
    graphics->popTransform();
    // Switched on whatever it was before, not restored.
    engine::gl::enableBlending(true);
}

KXBufferMap::KXBufferMap(const KXMapData* map, float width, float height) : KXDirGameMap(map, width, height) {
    scheduleUpdate();
}

// The qualified call passes over this class's own draw, but render inside it is still virtual, so
// the rectangle comes out on top of the cells.
void KXBufferMap::update(float) { KXDirGameMap::draw(); }

void KXBufferMap::draw() {
    KXGraphics graphics;
    graphics.setColor(0.63f, 0.94f, 0.54f, 1);
    graphics.drawRect(0, 0, getMapCamera().width, getMapCamera().height);
}

void KXBufferMap::render(KXGraphics* graphics) {
    KXDirGameMap::render(graphics);
    graphics->drawRect(0, 0, getMapCamera().width, getMapCamera().height);
}

/*
 * Draws the hero's remaining run as connected lines over a map picture, and turns taps on the
 * picture into tile numbers. Both directions need the same flip, since the map counts y from the
 * top and the picture from the bottom. No copy of the route is kept: draw() reads the running
 * hero's steps anew, and drawRoute() relies on GetSearching() having found both hero and steps.
 */
#include "Classes/map/world_map/world_map_path.h"

#include <algorithm>
#include <cmath>

#include "Classes/map/tiles.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/ui/touch_event.h"

WorldMapPath::WorldMapPath(const engine::Size& picture, const engine::Size& tiles, bool onCurrentMap, OnTile onTile)
    : mapSize_(tiles), onCurrentMap_(onCurrentMap), onTile_(std::move(onTile)) {
    setContentSize(picture);
    Widget(this).enable();
}

engine::Point WorldMapPath::getPos(const engine::Point& mapPoint) const {
    if (mapSize_.width <= 0 || mapSize_.height <= 0) return {};
    // The height is turned round: a point a quarter of the way down the map lands at 1 - 0.25,
    // three quarters of the picture's height.
    return {std::trunc(mapPoint.x) / (mapSize_.width * kTileSize) * getContentSize().width,
            (1 - std::trunc(mapPoint.y) / (mapSize_.height * kTileSize)) * getContentSize().height};
}

bool WorldMapPath::GetSearching() const {
    const User* const hero = onCurrentMap_ ? running::hero() : nullptr;
    return hero && hero->getAutoRun() && !hero->getAutoRun()->steps.empty();
}

void WorldMapPath::draw() {
    UIComponent::draw();
    if (!GetSearching()) return;
    KXGraphics graphics;
    graphics.setColor(0.1f, 0.25f, 0.1f, 1);  // an edge, or it would be lost on grass
    // The dark copies, one unit off to each side, must come first, so that the bright line covers
    // their middle.
    for (const engine::Point shift : {engine::Point{-1, 0}, {1, 0}, {0, -1}, {0, 1}}) drawRoute(graphics, shift);
    graphics.setColor(0.63f, 0.94f, 0.54f, 1);
    drawRoute(graphics, {});
}

void WorldMapPath::drawRoute(KXGraphics& graphics, const engine::Point& shift) const {
    engine::Point from = getPos(running::hero()->getPosition()) + shift;
    for (const ActPack& step : running::hero()->getAutoRun()->steps) {
        const engine::Point to = getPos(step.point) + shift;
        graphics.drawLine(from.x, from.y, to.x, to.y);
        from = to;
    }
}

void WorldMapPath::onTouchEnded(const UETouchEvent* event) {
    UIComponent::onTouchEnded(event);
    const User* const hero = running::hero();
    if (!hero || hero->inFlight) return;
    const auto [width, height] = getContentSize();
    // The share is held within 0 and 1 before scaling, and the cast drops the fraction: 0.256 of
    // 100 tiles gives 25.
    const auto tile = [](float share, float tiles) { return static_cast<int>(std::clamp(share, 0.0f, 1.0f) * tiles); };
    onTile_(tile(event->localPoint.x / width, mapSize_.width), tile(1 - event->localPoint.y / height, mapSize_.height));
}

#include "Classes/map/world_map/world_map_path.h"

#include <algorithm>
#include <cmath>

#include "Classes/map/tiles.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/units/follow_target.h"
#include "Classes/units/user.h"
#include "Classes/world/game_world.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/ui/touch_event.h"

namespace {

const User* runningHero() { return running::world() ? running::world()->getUser() : nullptr; }

}  // namespace

WorldMapPath::WorldMapPath(const engine::Size& picture, const engine::Size& tiles, bool showsHero, OnTile onTile)
    : tiles_(tiles), showsHero_(showsHero), onTile_(std::move(onTile)) {
    setContentSize(picture);
    Widget(this).enable();
}

engine::Point WorldMapPath::getPos(const engine::Point& mapPoint) const {
    if (tiles_.width <= 0 || tiles_.height <= 0) return {};
    return {std::trunc(mapPoint.x) / (tiles_.width * kTileSize) * getContentSize().width,
            (1 - std::trunc(mapPoint.y) / (tiles_.height * kTileSize)) * getContentSize().height};
}

bool WorldMapPath::GetSearching() const {
    const User* const hero = showsHero_ ? runningHero() : nullptr;
    return hero && hero->getAutoRun() && !hero->getAutoRun()->steps.empty();
}

void WorldMapPath::draw() {
    UIComponent::draw();
    if (!GetSearching()) return;
    KXGraphics graphics;
    graphics.setColor(0.1f, 0.25f, 0.1f, 1);  // an edge, or it would be lost on grass
    for (const engine::Point shift : {engine::Point{-1, 0}, {1, 0}, {0, -1}, {0, 1}}) drawRoute(graphics, shift);
    graphics.setColor(0.63f, 0.94f, 0.54f, 1);
    drawRoute(graphics, {});
}

void WorldMapPath::drawRoute(KXGraphics& graphics, const engine::Point& shift) const {
    engine::Point from = getPos(runningHero()->getPosition()) + shift;
    for (const ActPack& step : runningHero()->getAutoRun()->steps) {
        const engine::Point to = getPos(step.point) + shift;
        graphics.drawLine(from.x, from.y, to.x, to.y);
        from = to;
    }
}

void WorldMapPath::onTouchEnded(const UETouchEvent* event) {
    UIComponent::onTouchEnded(event);
    const User* const hero = runningHero();
    if (!hero || hero->inFlight) return;
    const auto [width, height] = getContentSize();
    const auto tile = [](float share, float tiles) { return static_cast<int>(std::clamp(share, 0.0f, 1.0f) * tiles); };
    onTile_(tile(event->localPoint.x / width, tiles_.width), tile(1 - event->localPoint.y / height, tiles_.height));
}

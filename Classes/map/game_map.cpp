/*
 * Holds one map world together with the path-finder built from its terrain, and turns the wishes
 * of walkers and camera into places that the map allows. The constructor shows an empty world, so
 * that world_ and pathFinder_ exist before loading() puts the real ones in their place through
 * show(). Changes to the ground have to reach both of them. The camera's methods share
 * cameraShare_, which scaleMap() keeps in step with the scale.
 */
#include "Classes/map/game_map.h"

#include <algorithm>
#include <cmath>

#include "Classes/app/main_controller.h"
#include "Classes/map/kx_a_star.h"
#include "Classes/map/kx_map_world.h"
#include "Classes/map/map_marks.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "engine/run/director.h"
#include "kxtek/base/string_format.h"
#include "kxtek/resource/resource_manager.h"

namespace {

/// One axis of a move: a tile at a time, until `isBlocked(place)`.
template <class Blocked>
float slideAlong(float from, float to, Blocked isBlocked) {
    // Steps of at most one tile, so that no blocked tile is jumped over. The last step is cut to
    // end exactly on `to`, without which the loop wouldn't end. The starting place itself isn't
    // asked.
    const bool forward = to > from;
    for (float place = from; place != to;) {
        place = forward ? std::min(place + kTileSize, to) : std::max(place - kTileSize, to);
        if (!isBlocked(place)) continue;
        // Stops just outside the blocked tile. Were tiles 20 pixels wide, a blocked tile 3 would
        // begin at 60: a move forward ends at 59, one backward at 81.
        const int edge = tileOfPixel(place) * kTileSize;
        return static_cast<float>(forward ? edge - 1 : edge + kTileSize + 1);
    }
    return to;
}

}  // namespace

GameMap* GameMap::node() { return engine::autoreleased(new GameMap); }

GameMap::GameMap() {
    // Turns the y axis over, as the map counts y downward. With a window 640 high, a map point at
    // y 100 comes to 540.
    setScaleY(-1);
    setPosition({0, engine::Director::get().getWinSize().height});
    show(engine::autoreleased(new KXMapWorld(nullptr, KXWorldConfig())));
}

GameMap::~GameMap() { engine::logInfo("release GameMap"); }

bool GameMap::loading(u32 scene, u32 world, u32 minimap) {
    const std::string folder = kxStringFormat("v2q/scene/scene_{0%06d}/", scene);
    const std::string worldName = kxStringFormat("{0%06d}", world);
    minimapPath_ = kxStringFormat("{0%s}{1%d}.png", folder, minimap);

    KXResourceUnit* const resource = YQResourceManager::getInstance()->addResource(folder + "output/scene.xml.bin");
    const KXWorldConfig* const config = resource ? resource->getSetWorld(worldName) : nullptr;
    if (!config) {
        engine::logError("no world %s in %s", worldName.c_str(), folder.c_str());
        engine::assertionFailed("Classes/GameMap", "loading", 78);
        MainController::closeConnect();  // or the server's next map would open over the login
        MainController::getInstance()->resetGame();
        return false;
    }
    YQResourceManager::setResourceInfo(resource, /*keep=*/true, 100);
    show(engine::autoreleased(new KXMapWorld(resource, *config)));
    // From here on world_ has to be the loaded world, so show() goes first.
    world_->loadParticalPosition(worldName);
    markFlyPoints(*this);
    markExits(*this);
    return true;
}

void GameMap::show(KXMapWorld* world) {
    removeChild(world_.get());
    world_ = world;
    addChild(world);
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    world->setPosition(KXUIEditDecode::getRealZeroPositon());
    world->setCameraSize(screen.width, screen.height);
    const KXWorldConfig& config = world->getConfig();
    // The new path-finder registers itself as the instance before the old one is destroyed, and
    // the old one's destructor clears the instance only if it is still its own. So getInstance()
    // goes on to the new one.
    pathFinder_ = std::make_unique<KXAStar>(config.grid_x_count, config.grid_y_count, config.terrain);
}

// ---- Measures ----

float GameMap::getMapTileWidthNum() const { return static_cast<float>(world_->getConfig().grid_x_count); }

float GameMap::getMapTileHeightNum() const { return static_cast<float>(world_->getConfig().grid_y_count); }

float GameMap::getMapWidth() const { return static_cast<float>(world_->getConfig().width); }

float GameMap::getMapHeight() const { return static_cast<float>(world_->getConfig().height); }

// With y down, the lower edge of a tile is the upper edge of the next row: tile (2, 3) gives 2 and
// 4 tile sizes.
engine::Point GameMap::getTileXY(const engine::Point& tile) { return {tile.x * kTileSize, (tile.y + 1) * kTileSize}; }

engine::Point GameMap::screenToMapCoordinate(const engine::Point& point) const {
    // The layer lies at minus the camera's corner: at (-300, -200), the point (10, 20) becomes
    // (310, 220).
    return point - world_->getCurrentLayer()->getPosition();
}

engine::Point GameMap::mapToScreenCoordinate(const engine::Point& point) const {
    return point + world_->getCurrentLayer()->getPosition();
}

// ---- Where one can walk ----

bool GameMap::isBlock(int tileX, int tileY) const { return world_->isBlock(tileX, tileY); }

void GameMap::setBlocked(int tileX, int tileY, bool blocked) {
    // The path-finder has its own copy of the ground. If only one of the two were told, routes
    // would lead through tiles that moveTo() refuses, or avoid free ones.
    const s32 cell = blocked ? kBlockedCell : 0;
    world_->setGridType(tileX, tileY, cell);
    pathFinder_->setCell(tileX, tileY, cell);
}

engine::Point GameMap::moveTo(const engine::Point& from, const engine::Point& to) const {
    // Keeps the target on the map: on a side of 1000, a place of 1000 or more becomes 999. Written
    // as !(place >= 0), the test turns NaN into 0 as well.
    const auto within = [](float place, float side) { return !(place >= 0) ? 0 : place >= side ? side - 1 : place; };
    const float x = slideAlong(from.x, within(to.x, getMapWidth()),
                               [&](float place) { return isBlock(tileOfPixel(place), tileOfPixel(from.y)); });
    // Asks in the column that the sideways move has reached, not in that of the start or the
    // target, so the two parts join without cutting a blocked corner.
    const float y = slideAlong(from.y, within(to.y, getMapHeight()),
                               [&](float place) { return isBlock(tileOfPixel(x), tileOfPixel(place)); });
    return {x, y};
}

// ---- What stands on it ----

void GameMap::addSprite(engine::Node* node, int z, int layer) {
    world_->addWorldChild(node, z, KXCellWorldLayer::kGroundGroup + layer);
}

void GameMap::addSprite(engine::Node* node, int group) {
    // The node needs its position before it is added, since its depth is taken from there.
    if (node) world_->addWorldChild(node, static_cast<int>(node->getPosition().y), group);
}

void GameMap::setSpiritPosition(engine::Node* node, const engine::Point& point) { world_->moveWorldChild(node, point); }

// ---- The camera ----

engine::Size GameMap::viewSize() const {
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    return {std::trunc(screen.width * cameraShare_.x), std::trunc(screen.height * cameraShare_.y)};
}

engine::Point GameMap::getWillCamera(const engine::Point& centre) const {
    // For a view of 400 on a side of 1000, a middle of 100 gives 0, one of 500 gives 300, and one
    // of 900 gives 600 instead of 700.
    const auto edge = [](float middle, float view, float side) {
        const float wanted = std::trunc(middle - view / 2);
        return wanted < 0 ? 0 : std::min(wanted, std::trunc(side - view));
    };
    const engine::Size view = viewSize();
    return {edge(centre.x, view.width, getMapWidth()), edge(centre.y, view.height, getMapHeight())};
}

void GameMap::setCamera(const engine::Point& centre) {
    const engine::Point corner = getWillCamera(centre);
    world_->locateCamera(corner.x, corner.y);
}

engine::Point GameMap::getCameraMiddle() const {
    const engine::Size view = viewSize();
    return world_->getCurrentLayer()->getMapCamera() + engine::Point{view.width / 2, view.height / 2};
}

void GameMap::scaleMap(float scale, const engine::Point& centre) {
    // Refuses 0, negative numbers and NaN, as the scale is divided by below. After setMapScale()
    // with the same number this returns too, because only scale_ is compared.
    if (scale == scale_ || !(scale > 0)) return;
    scale_ = scale;
    world_->doScaleFront(scale);
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    world_->setCameraSize(screen.width / scale, screen.height / scale);
    changeCameraPercentage(1 / scale, 1 / scale);
    // Comes last, since the corner is worked out from the new share: at scale 2 the view covers
    // half as many map pixels each way.
    setCamera(centre);
}

std::string GameMap::getEffectPath(int id) { return kxStringFormat("sound/mapeffect/{0%d}.mp3", id); }

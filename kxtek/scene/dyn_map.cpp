/*
 * Draws the cells under the camera from a cached list and, where bricks have textures of their
 * own, loads and frees these as the camera moves. Moves of the camera lead to followCamera, which
 * acts only when the region of visible cells has changed. Drawing renews the list if its region is
 * out of date, reloads missing textures in it and then renders cell by cell. The first draws also
 * count towards the moment from which textures may be freed.
 */
#include "kxtek/scene/dyn_map.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "kxtek/graphics/brick_forms.h"
#include "kxtek/graphics/codes.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/texture/texture_2d_ext.h"

namespace {

// Camera moves free nothing before this many draws are done; until then textures are only brought
// in.
constexpr int kDrawsWithAllTextures = 11;
// In cells. Between the two, textures stay as they are: a camera that goes to and fro loads nothing.
constexpr unsigned kInMargin = 1;
constexpr unsigned kOutMargin = 2;

/// Calls visit(layer, col, row), layer by layer.
template <class Visit>
void eachCell(const KXMapData& map, const KXMapData::Region& region, Visit visit) {
    // Both ends of the region are included, hence the - 1 in the constructor; a map without
    // columns or rows visits nothing.
    for (int layer = 0; layer < map.getLayerCount(); ++layer)
        for (int col = region.x0; col <= region.x1; ++col)
            for (int row = region.y0; row <= region.y1; ++row) visit(layer, col, row);
}

}  // namespace

// The cast leaves clips_ null for another kind of brick set or for none, and that turns off all
// loading and freeing.
KXDynMap::KXDynMap(const KXMapData* map, float width, float height)
    : KXMapBase(map, width, height), clips_(dynamic_cast<const BricksClips*>(map->getTiles())) {
    const KXBricks* const bricks = map->getTiles();
    if (!bricks) return;
    std::vector<bool> used(bricks->getCount());
    // Scans the whole map once. overlapping_ and usedTiles_ are not worked out again, so later
    // changes to the cells would not show in them.
    eachCell(*map, {0, 0, map->getWidthBlock() - 1, map->getHeighBlock() - 1}, [&](int layer, int col, int row) {
        const auto& [tile, flip, flag] = map->getCell(layer, col, row);
        if (!bricks->isActive(tile)) return;
        float brickW = bricks->getWidth(tile);
        float brickH = bricks->getHeight(tile);
        // A quarter turn swaps the sides: a brick of 32 by 64 covers 64 by 32, and that is what
        // must fit the cell.
        if (isQuarterTurn(flip)) std::swap(brickW, brickH);
        overlapping_ |= brickW > static_cast<float>(map->getCellW()) || brickH > static_cast<float>(map->getCellH());
        if (!used[tile]) usedTiles_.push_back(tile);
        used[tile] = true;
    });
}

/// From the pixel that the near edge cuts to the one that the far edge does.
KXMapData::Region KXDynMap::cellsAround(unsigned margin) const {
    const KXRect& camera = getMapCamera();
    const auto marginX = static_cast<float>(getMapData()->getCellW() * static_cast<int>(margin));
    const auto marginY = static_cast<float>(getMapData()->getCellH() * static_cast<int>(margin));
    // The size is measured from the floored corner so that the far edge stays where it is. With
    // camera.x 10.5, width 100 and no margin, left is 10 and the width passed is 100.5, which
    // still ends at 110.5.
    const float left = std::floor(camera.x) - marginX;
    const float top = std::floor(camera.y) - marginY;
    return getMapData()->getCellRegion(left, top, camera.x + camera.width + marginX - left,
                                       camera.y + camera.height + marginY - top);
}

// ---- Textures ----

void KXDynMap::locateCamera(float x, float y) {
    // Must come first: it clamps the position that the cells are worked out from.
    KXMapBase::locateCamera(x, y);
    followCamera();
}

void KXDynMap::followCamera() {
    const KXMapData::Region region = cellsAround(0);
    // An empty followed_ equals no region, so the first call goes through, as does the one after
    // draw has reset it.
    if (!dynamic_ || region == followed_) return;
    followed_ = region;
    updateInBounds(kInMargin);
    if (draws_ == kDrawsWithAllTextures) updateOutBounds(kOutMargin);
}

CCTexture2DExt* KXDynMap::getTile(int layer, int col, int row) const {
    return clips_ ? clips_->getABrick(getMapData()->getCell(layer, col, row).tile) : nullptr;
}

void KXDynMap::updateInBounds(unsigned margin) {
    if (!clips_) return;
    const KXMapData::Region sight = cellsAround(0);
    eachCell(*getMapData(), cellsAround(margin), [&](int layer, int col, int row) {
        CCTexture2DExt* const texture = getTile(layer, col, row);
        // A GL name other than 0 counts as loaded.
        if (!texture || texture->getGLName()) return;
        // Visible cells need their texture for the next drawing and load at once; those in the
        // margin can wait for the background.
        const bool inSight = col >= sight.x0 && col <= sight.x1 && row >= sight.y0 && row <= sight.y1;
        if (inSight)
            texture->reload();
        else
            texture->reloadInBackground();
    });
}

void KXDynMap::updateOutBounds(unsigned margin) {
    if (!clips_) return;
    // Collects textures, not brick numbers, so one that a far brick shares with a near one stays.
    // Duplicates and nulls do no harm, and the sorting only serves the binary search.
    std::vector<CCTexture2DExt*> near;
    eachCell(*getMapData(), cellsAround(margin),
             [&](int layer, int col, int row) { near.push_back(getTile(layer, col, row)); });
    std::sort(near.begin(), near.end());
    for (const s32 tile : usedTiles_) {
        CCTexture2DExt* const texture = clips_->getABrick(tile);
        if (texture && !std::binary_search(near.begin(), near.end(), texture)) texture->unload();
    }
}

// ---- Drawing ----

void KXDynMap::draw() {
    KXGraphics graphics;
    render(&graphics);
    // The count stops at 11. The draw that reaches it clears followed_, so that followCamera runs,
    // and frees for the first time, even if the camera has not moved.
    if (draws_ == kDrawsWithAllTextures || ++draws_ < kDrawsWithAllTextures) return;
    followed_.reset();
    followCamera();
}

void KXDynMap::render(KXGraphics* graphics) {
    // Comparing here also catches a new camera size, which does not pass through locateCamera.
    if (const KXMapData::Region region = cellsAround(0); region != listed_) listShown(region);
    // Has to stand between the renewal of the list, which it goes through, and the rendering,
    // which needs the textures.
    if (dynamic_ && clips_) bringBackShown();
    const KXRect& camera = getMapCamera();
    const KXMapData& map = *getMapData();
    graphics->pushTransform();
    const BlendMode before = graphics->getBlend();
    graphics->setBlend(kBlendNormalAlpha);
    graphics->setDrawColor(1, 1, 1, 1);
    graphics->translate(-camera.x, -camera.y);
    for (const auto& [tile, layer, col, row] : shown_)
        map.renderCell(graphics, layer, col, row, static_cast<float>(col * map.getCellW()),
                       static_cast<float>(row * map.getCellH()));
    graphics->setBlend(before);
    graphics->popTransform();
}

/// Another map may have freed textures that it shares with this one.
void KXDynMap::bringBackShown() const {
    for (const Place& place : shown_)
        if (CCTexture2DExt* const texture = clips_->getABrick(place.tile); texture && !texture->getGLName())
            texture->reload();
}

/// Where no brick covers another cell the order within a layer doesn't show: equal bricks follow each other then and
/// are one draw call.
void KXDynMap::listShown(const KXMapData::Region& region) {
    listed_ = region;
    shown_.clear();
    drawnCells_ = 0;
    eachCell(*getMapData(), region, [this](int layer, int col, int row) {
        ++drawnCells_;
        const s32 tile = getMapData()->getCell(layer, col, row).tile;
        // Cells with a negative number have nothing to draw; they count in drawnCells_ but are not
        // listed.
        if (tile >= 0) shown_.push_back({tile, layer, col, row});
    });
    // Where bricks reach into other cells, the cell order decides which one covers which, so it
    // must be kept.
    if (overlapping_) return;
    // The layer leads the key, so layers never mix. Within layer 0, tiles 7, 3, 7 become 3, 7, 7.
    std::stable_sort(shown_.begin(), shown_.end(), [](const Place& a, const Place& b) {
        return std::pair(a.layer, a.tile) < std::pair(b.layer, b.tile);
    });
}

/*
 * Shows one brick at a place on the map, with an optional drift and a parallax lag behind its
 * layer. The constructor settles size and anchor; each visit then shifts the matrix by the lag,
 * and each draw moves the picture one step. The drift therefore goes by drawn frames, not by time.
 */
#include "kxtek/scene/world_image.h"

#include <cmath>
#include <utility>

#include "engine/gl/matrix.h"
#include "kxtek/graphics/bricks.h"
#include "kxtek/graphics/codes.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/texture/texture_2d_manager.h"

namespace {

/// Where a picture begins that has this anchor at the origin.
KXRect placed(float width, float height, s32 anchor) {
    // Anchors are numbered row by row, three to a row: 5 is column 2, row 1, so a picture of 40 by
    // 20 begins at -40, -10. Unknown anchors count as top left.
    const bool known = anchor >= L_T && anchor <= R_B;
    const auto column = static_cast<float>(known ? anchor % 3 : 0);
    const auto row = static_cast<float>(known ? anchor / 3 : 0);
    return {-width * column / 2, -height * row / 2, width, height};
}

/// How far a picture stays behind a layer that has moved; 1 is the factor of those that go with it.
float lagBehind(float layerMoved, float factor) { return factor == 1 ? 0 : std::trunc(-layerMoved * factor); }

}  // namespace

KXWorldImage::KXWorldImage(const KXBricks* bricks, const KXWorldMaptImage& record) : bricks_(bricks), record_(record) {
    float width = bricks->getWidth(record.tile_id);
    float height = bricks->getHeight(record.tile_id);
    // Swapped before placing, so that the anchor applies to the turned picture.
    if (isQuarterTurn(record.trans)) std::swap(width, height);
    imageRect_ = placed(width, height, record.anchor);
    setPosition(static_cast<float>(record.x), static_cast<float>(record.y));
}

void KXWorldImage::draw() {
    if (speed_ != 0) setPositionX(getPositionX() + speed_);
    KXGraphics graphics;
    const BlendMode before = graphics.getBlend();
    graphics.setBlend(KXTexture2DManager::getOpacityBlend());
    bricks_->render(&graphics, record_.tile_id, imageRect_.x, imageRect_.y, record_.trans);
    graphics.setBlend(before);
    // Only a drift to the right wraps, to one picture width left of 0.
    if (speed_ > 0 && getPositionX() > static_cast<float>(wrapX_)) setPositionX(-imageRect_.width);
}

void KXWorldImage::beforeVisit() {
    // The layer is the parent's parent; without one there is no lag. With the layer at -100 and a
    // factor of 0.25 the lag is 25, so the picture moves by 75.
    const engine::Node* const layer = getParent() ? getParent()->getParent() : nullptr;
    const KXPoint lag = layer ? KXPoint{lagBehind(layer->getPosition().x, getParallaxFactor().x),
                                        lagBehind(layer->getPosition().y, getParallaxFactor().y)}
                              : KXPoint{};
    // Takes the lag of the first visit out of the position, so only later movement shows. While
    // both factors are 1, placed_ stays false and a factor set later still gets this correction.
    if (getParallaxFactor() != engine::Point{1, 1} && !std::exchange(placed_, true)) setPosition(getPosition() - lag);
    KXNode::beforeVisit();
    // The lag goes into the matrix alone, so it does not add up from visit to visit.
    engine::translateMatrix(lag.x, lag.y);
}

/*
 * Simulates waves on a grid of heights and draws the picture through it, each inner mesh point
 * showing a spot shifted by the slope there. A touch lowers heights and schedules updates; these
 * run fixed time steps until the waves are small, then flatten the grid and unschedule themselves.
 * Both height grids must fit the texture rectangle, so setting that rebuilds them and wipes the
 * waves.
 */
#include "engine/nodes/ripple_sprite.h"

#include <algorithm>
#include <cmath>

#include "engine/gl/witness.h"
#include "engine/nodes/texture_cache.h"

namespace engine {
namespace {

constexpr float kStepTime = 1.0f / 60;
constexpr int kMostSteps = 4;  // a frame: what a slow one misses is dropped
constexpr float kDamping = 31.0f / 32;
// A difference of 64 between the two neighbours of a point shifts the picture by 2 pixels there.
constexpr float kPixelsPerSlope = 1.0f / 32;
constexpr float kCalmHeight = 4;  // shifts the picture by less than a quarter of a pixel

}  // namespace

// At least one pixel, since the cell is a divisor for the mesh size.
RippleSprite::RippleSprite(float cell) : cell_(std::max(cell, 1.0f)) {}

RippleSprite* RippleSprite::create(const std::string& file, float cell) {
    Texture* const texture = TextureCache::shared().addImage(file);
    if (!texture) return nullptr;
    auto* const sprite = autoreleased(new RippleSprite(cell));
    sprite->setTexture(texture);
    return sprite;
}

void RippleSprite::setTextureRect(const Rect& rect) {
    Sprite::setTextureRect(rect);
    // One point more than cells, and a cell for the remainder: width 100 with cell 8 gives 13
    // cells and 14 points.
    columns_ = static_cast<int>(std::ceil(rect.size.width / cell_)) + 1;
    rows_ = static_cast<int>(std::ceil(rect.size.height / cell_)) + 1;
    heights_.assign(static_cast<std::size_t>(columns_) * rows_, 0);
    previous_ = heights_;
}

// Presses a cone into the grid, deepest at the centre. With depth 512 and radius 20, a resting
// point 10 pixels away drops to -256, and a second touch takes it to -512, where the limit holds
// it.
void RippleSprite::touch(const Point& world, float depth, float radius) {
    const Point centre = convertToNodeSpace(world);
    bool touched = false;
    // The outermost points are left out, because the mesh relies on their staying at 0.
    for (int row = 1; row < rows_ - 1; ++row) {
        for (int column = 1; column < columns_ - 1; ++column) {
            const float away = distance(centre, {cell_ * static_cast<float>(column), cell_ * static_cast<float>(row)});
            if (away >= radius) continue;
            float& height = heights_[at(column, row)];
            height = std::max(height - depth * (1 - away / radius), -depth);
            touched = true;
        }
    }
    // While waves run, the update is already scheduled and its time must go on. Only a calm
    // surface starts afresh, without time left from the last run.
    if (!touched || !calm_) return;
    calm_ = false;
    elapsed_ = 0;
    scheduleUpdate();
}

void RippleSprite::update(float dt) {
    elapsed_ = std::min(elapsed_ + dt, kMostSteps * kStepTime);
    // Time short of a whole step stays for the next frame, which keeps the waves' speed apart from
    // the frame rate.
    for (; elapsed_ >= kStepTime && !calm_; elapsed_ -= kStepTime) step();
    if (calm_) unscheduleUpdate();
}

/// Every point swings about the mean of its neighbours. The points on the edge stand still.
void RippleSprite::step() {
    float highest = 0;
    for (int row = 1; row < rows_ - 1; ++row) {
        for (int column = 1; column < columns_ - 1; ++column) {
            const std::size_t i = at(column, row);
            const float neighbours =
                heights_[i - 1] + heights_[i + 1] + heights_[i - columns_] + heights_[i + columns_];
            // `previous_` holds the state one step back and is overwritten with the next: twice
            // the neighbours' mean, less the old height, damped. Beside a lone dip of -256 in
            // still water a point gets -128 * 31/32 = -124.
            previous_[i] = (neighbours / 2 - previous_[i]) * kDamping;
            highest = std::max(highest, std::abs(previous_[i]));
        }
    }
    // The new state becomes the current one, and the current one the past that the next step
    // needs.
    heights_.swap(previous_);
    calm_ = highest < kCalmHeight;
    // Setting the same rectangle again clears both grids, so no small rest of a wave comes back
    // with the next touch.
    if (calm_) setTextureRect(getTextureRect());  // flat again
}

PieceCorner RippleSprite::corner(int column, int row) const {
    const Size size = getTextureRect().size;
    // The last row and column can lie beyond the picture and are pulled back to its edge: with
    // width 100 and cell 8, the last cell spans 96 to 100.
    const Point at{std::min(cell_ * static_cast<float>(column) / size.width, 1.0f),
                   std::min(cell_ * static_cast<float>(row) / size.height, 1.0f)};
    // Edge points show their own place. They also lack a neighbour, so the lookups below would
    // leave their row or the grid.
    if (column == 0 || row == 0 || column == columns_ - 1 || row == rows_ - 1) return {at, at};
    const std::size_t i = this->at(column, row);
    const Point slope{heights_[i - 1] - heights_[i + 1], heights_[i - columns_] - heights_[i + columns_]};
    // Only what is shown moves; the mesh stays put, so the outline keeps its shape. The clamp
    // keeps a steep wave from showing what lies outside the rectangle.
    return {at,
            {std::clamp(at.x + slope.x * kPixelsPerSlope / size.width, 0.0f, 1.0f),
             std::clamp(at.y + slope.y * kPixelsPerSlope / size.height, 0.0f, 1.0f)}};
}

void RippleSprite::draw() {
    if (calm_ || !gl::painting) return Sprite::draw();
    std::vector<PieceCorner> corners;
    corners.reserve(heights_.size() * 4);
    for (int row = 0; row + 1 < rows_; ++row)
        for (int column = 0; column + 1 < columns_; ++column)
            corners.insert(corners.end(), {corner(column, row), corner(column + 1, row), corner(column, row + 1),
                                           corner(column + 1, row + 1)});
    drawPieces(corners.data(), corners.size() / 4, getTextureRect().size, straightColor());
}

}  // namespace engine

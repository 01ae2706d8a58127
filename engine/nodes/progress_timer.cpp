/*
 * Draws part of a sprite's picture by handing the sprite a list of four-cornered pieces in
 * fractions of the picture. A radial timer builds a fan from its midpoint to the swept part of the
 * edge; the other types cut one rectangle out of the picture. Colour, opacity and flips stay in
 * the sprite, so two timers on one sprite share them. The sprite pointer is never null: creation
 * refuses null and a later null is ignored.
 */
#include "engine/nodes/progress_timer.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>
#include <vector>

#include "engine/nodes/sprite.h"

namespace engine {
namespace {

// A corner that shows what belongs at its own place, so the picture is cut but not bent.
PieceCorner same(Point point) { return {point, point}; }

/// From `middle` to the edge of the unit square, `turn` (0..1) clockwise from the top.
Point edgeAt(Point middle, float turn) {
    const float angle = turn * 2 * std::numbers::pi_v<float>;
    // Sine for x and cosine for y make turn 0 point up and 0.25 point right.
    const Point way{std::sin(angle), std::cos(angle)};
    // How far to go along `way` until one coordinate meets its side. A direction without that
    // coordinate never meets it, and infinity lets the other side win the minimum.
    const auto reach = [](float from, float step) {
        if (step == 0) return std::numeric_limits<float>::infinity();
        return ((step > 0 ? 1 : 0) - from) / step;
    };
    const Point edge = middle + way * std::min(reach(middle.x, way.x), reach(middle.y, way.y));
    // Rounding can put the point a hair outside the picture.
    return {std::clamp(edge.x, 0.0f, 1.0f), std::clamp(edge.y, 0.0f, 1.0f)};
}

/// The part of the square's edge that the sweep has passed.
std::vector<Point> sweptEdge(Point middle, float share) {
    // From the middle with share 0.25, this yields (0.5, 1), the corner (1, 1) at turn 0.125, and
    // (1, 0.5).
    std::vector<Point> edge{edgeAt(middle, 0)};
    for (const Point corner : {Point{1, 1}, Point{1, 0}, Point{0, 0}, Point{0, 1}}) {
        // With x before y, atan2 measures clockwise from the top, but gives the left half as
        // negative turns: seen from the middle, corner (0, 0) is -0.375 and becomes 0.625.
        const float turn = std::atan2(corner.x - middle.x, corner.y - middle.y) / (2 * std::numbers::pi_v<float>);
        // The small margin keeps a corner that the sweep has just reached, in spite of rounding.
        if ((turn < 0 ? turn + 1 : turn) < share + 1e-5f) edge.push_back(corner);
    }
    edge.push_back(edgeAt(middle, share));
    return edge;
}

}  // namespace

ProgressTimer::ProgressTimer(Sprite* sprite) {
    setAnchorPoint({0.5f, 0.5f});
    setSprite(sprite);
}

ProgressTimer::~ProgressTimer() = default;

ProgressTimer* ProgressTimer::create(Sprite* sprite) {
    return sprite ? autoreleased(new ProgressTimer(sprite)) : nullptr;
}

void ProgressTimer::setPercentage(float percentage) {
    percentage_ = percentage > 0 ? std::min(percentage, 100.0f) : 0;  // so that what is no number is 0
}

// The two fixed directions overwrite midpoint and change rate, and these values stay when the type
// changes back to Radial or Bar.
void ProgressTimer::setType(ProgressType type) {
    type_ = type;
    if (type != ProgressType::FromLeft && type != ProgressType::FromRight) return;
    midpoint_ = {type == ProgressType::FromLeft ? 0.0f : 1.0f, 1};
    changeRate_ = {1, 0};
}

void ProgressTimer::setMidpoint(const Point& fraction) {
    midpoint_ = {std::clamp(fraction.x, 0.0f, 1.0f), std::clamp(fraction.y, 0.0f, 1.0f)};
}

void ProgressTimer::setSprite(Sprite* sprite) {
    if (!sprite) return;
    sprite_ = sprite;
    // Later changes of the sprite's size don't reach the timer.
    setContentSize(sprite->getContentSize());
}

void ProgressTimer::setColor(const Color3& color) { sprite_->setColor(color); }
const Color3& ProgressTimer::getColor() const { return sprite_->getColor(); }
std::uint8_t ProgressTimer::getOpacity() const { return sprite_->getOpacity(); }
void ProgressTimer::setOpacity(std::uint8_t opacity) { sprite_->setOpacity(opacity); }
void ProgressTimer::setOpacityModifyRGB(bool on) { sprite_->setOpacityModifyRGB(on); }
bool ProgressTimer::isOpacityModifyRGB() const { return sprite_->isOpacityModifyRGB(); }

void ProgressTimer::draw() {
    const float share = percentage_ / 100;
    if (share <= 0) return;
    static std::vector<PieceCorner> corners;  // keeps its memory from frame to frame
    corners.clear();
    // A full circle would end where it began, so a share of 1 takes the other branch, where it
    // gives the whole rectangle.
    if (type_ == ProgressType::Radial && share < 1) {
        const std::vector<Point> edge = sweptEdge(midpoint_, share);
        // With an even number of points the last piece has no third one. It repeats the end point,
        // and its second triangle has no area.
        for (std::size_t i = 0; i + 1 < edge.size(); i += 2)  // two triangles about the midpoint in each piece
            for (const Point corner : {edge[i], midpoint_, edge[i + 1], edge[std::min(i + 2, edge.size() - 1)]})
                corners.push_back(same(corner));
    } else {
        // What is missing is cut off on both sides of the midpoint in proportion. At share 0.3 and
        // rate 1, midpoint 0 gives 0 to 0.3, midpoint 1 gives 0.7 to 1, and 0.5 gives 0.35 to
        // 0.65. Rate 0 leaves the full length.
        const auto from = [share](float middle, float rate) { return middle * rate * (1 - share); };
        const auto length = [share](float rate) { return 1 - rate * (1 - share); };
        const Point low{from(midpoint_.x, changeRate_.x), from(midpoint_.y, changeRate_.y)};
        const Point high = low + Point{length(changeRate_.x), length(changeRate_.y)};
        corners = {same(low), same({high.x, low.y}), same({low.x, high.y}), same(high)};
    }
    const Color3 color = sprite_->getColor();
    sprite_->drawPieces(corners.data(), corners.size() / 4, getContentSize(),
                        {color.r, color.g, color.b, sprite_->getOpacity()});
}

}  // namespace engine

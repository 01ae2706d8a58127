/*
 * Keeps the last points of a touch and draws them as a blade with a white spine and two coloured
 * edges. Touches add points at the back, while draw takes away the oldest one every second time.
 * So the trail disappears by itself when the finger rests or lifts, without any handling of a
 * touch's end.
 */
#include "Classes/units/effects/draw_lines.h"

#include <algorithm>
#include <cmath>

#include "engine/gl/batch.h"
#include "engine/run/director.h"

namespace {

constexpr std::size_t kMostPoints = 16;
constexpr float kShortestMove = 5;
constexpr float kPoint = 10;  // how far the blade reaches ahead of the finger

constexpr engine::Color4 kSpine{255, 255, 255, 255};
constexpr engine::Color4 kLeft{255, 200, 0, 255};
constexpr engine::Color4 kRight{255, 255, 0, 255};

float direction(engine::Point from, engine::Point to) { return std::atan2(to.y - from.y, to.x - from.x); }

engine::Vertex vertex(engine::Point point, engine::Color4 color) {
    return {point.x, point.y, 0, color.r, color.g, color.b, color.a};
}

/// One edge of the blade, from its tip to its end.
std::vector<engine::Point> edge(const std::vector<engine::Point>& points, engine::Point tip, float side) {
    std::vector<engine::Point> result{tip};
    // Runs from the newest inner point to the oldest, the same direction in which line walks the
    // spine. It needs at least two points, or the unsigned start would wrap; line makes sure of
    // three.
    for (std::size_t i = points.size() - 2; i > 0; --i) {
        // The blade narrows towards its end: point 14 gets a width of 7, point 10 gets 5, and from
        // point 6 down it stays 3.
        const float width = side * std::clamp(static_cast<float>(i) * 0.5f, 3.0f, 8.0f);
        const float angle = direction(points[i - 1], points[i]);
        // This offset is at right angles to the stretch that leads to the point. For a move along
        // x the angle is 0 and the offset (0, -width); the other side has the opposite sign.
        result.push_back(points[i] + engine::Point{std::sin(angle), -std::cos(angle)} * width);
    }
    result.push_back(points[0]);
    return result;
}

}  // namespace

DrawLines* DrawLines::createDrawLine() { return engine::autoreleased(new DrawLines); }

void DrawLines::onEnter() {
    // Paired with onExit, so that touches arrive only while the layer is on the stage.
    engine::Director::get().touches().addStandardDelegate(this, 0);
    Layer::onEnter();
}

void DrawLines::onExit() {
    engine::Director::get().touches().removeDelegate(this);
    Layer::onExit();
}

void DrawLines::ccTouchesBegan(const engine::Touches& touches) { points_ = {touches[0]->getLocation()}; }

void DrawLines::ccTouchesMoved(const engine::Touches& touches) {
    const engine::Point point = touches[0]->getLocation();
    // Neighbouring points stay at least 5 apart, so that each stretch has a clear direction for
    // the edges.
    if (!points_.empty() && distance(point, points_.back()) < kShortestMove) return;
    if (points_.size() == kMostPoints) points_.erase(points_.begin());
    points_.push_back(point);
}

void DrawLines::erasureNail() {
    // Two points may remain, which line no longer draws.
    if (points_.size() >= 3) points_.erase(points_.begin());
}

void DrawLines::draw() {
    if (shrinks_) erasureNail();
    shrinks_ = !shrinks_;
    line();
}

void DrawLines::line() const {
    const std::size_t count = points_.size();
    if (count < 3) return;
    const float angle = direction(points_[count - 2], points_[count - 1]);
    const engine::Point tip = points_[count - 1] + engine::Point{std::cos(angle), std::sin(angle)} * kPoint;
    const std::vector<engine::Point> left = edge(points_, tip, 1);
    const std::vector<engine::Point> right = edge(points_, tip, -1);

    std::vector<engine::Quad> quads;
    // Each round adds one quad on either side of the spine. Five points give three rounds and six
    // quads.
    for (std::size_t i = 0; i + 2 < count; ++i) {
        const engine::Vertex spine = vertex(points_[count - 2 - i], kSpine);
        const engine::Vertex next = vertex(points_[count - 3 - i], kSpine);
        quads.push_back({spine, next, vertex(left[i], kLeft), vertex(left[i + 1], kLeft)});
        quads.push_back({vertex(right[i], kRight), vertex(right[i + 1], kRight), spine, next});
    }
    engine::Batch::add({}, quads.data(), quads.size());
}

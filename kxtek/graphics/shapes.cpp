/*
 * Computes rectangles from text, corners or an overlap, and the points of an ellipse's fan.
 */
#include "kxtek/graphics/shapes.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "kxtek/base/strings.h"

bool KXRect::fromString(std::string_view text) {
    const std::vector<std::string> parts = stringSplit(text, ",");
    if (parts.size() < 4) return false;
    const auto number = [&parts](std::size_t i) { return static_cast<float>(stringToInt(parts[i])); };
    *this = {number(0), number(1), number(2), number(3)};
    return true;
}

KXRect KXRect::createWith2Point(float x1, float y1, float x2, float y2) {
    // Only the size is cut: 1.5 and 4.2 give x 1.5 and width 2.
    return {std::min(x1, x2), std::min(y1, y2), std::abs(std::trunc(x2 - x1)), std::abs(std::trunc(y2 - y1))};
}

KXRect KXRect::intersect(const KXRect& a, const KXRect& b) {
    const float left = std::max(a.x, b.x);
    const float top = std::max(a.y, b.y);
    // From 0..10 and 6..20 comes x 6, width 4. Apart, as 0..10 and 12..20, the difference of -2 is
    // raised to 0.
    return {left, top, std::max(0.0f, std::min(a.x + a.width, b.x + b.width) - left),
            std::max(0.0f, std::min(a.y + a.height, b.y + b.height) - top)};
}

KXOvalFanTriangle::KXOvalFanTriangle(u32 segments, float centerX, float centerY, float radius)
    : KXOvalFanTriangle(segments, centerX - radius, centerY - radius, 2 * radius, 2 * radius) {}

KXOvalFanTriangle::KXOvalFanTriangle(u32 segments, float x, float y, float width, float height)
    : bounds_(x, y, width, height) {
    // A number too large for int turns negative and so counts as 8 too.
    const int count = std::max(static_cast<int>(segments), 8);
    const KXPoint center{x + width / 2, y + height / 2};
    const auto step = static_cast<float>(2 * std::numbers::pi / count);
    points_ = {center};
    for (int i = 0; i < count; ++i) {
        const float angle = static_cast<float>(i) * step;
        points_.push_back({std::cos(angle) * width / 2 + center.x, std::sin(angle) * height / 2 + center.y});
    }
    // A copy closes the fan exactly, where computing the full turn could miss by a rounding error.
    // 8 segments make 10 points.
    points_.push_back(points_[1]);
}

#pragma once

#include <cstdint>

namespace engine {

struct Point {
    float x = 0;
    float y = 0;
    friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
    friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
    friend Point operator*(Point a, float k) { return {a.x * k, a.y * k}; }
    friend bool operator==(const Point&, const Point&) = default;
};
[[nodiscard]] float distance(Point a, Point b);

struct Size {
    float width = 0;
    float height = 0;
    friend bool operator==(const Size&, const Size&) = default;
};

struct Rect {
    Point origin;
    Size size;
    Rect() = default;
    Rect(Point o, Size s) : origin(o), size(s) {}
    Rect(float x, float y, float width, float height) : origin{x, y}, size{width, height} {}

    [[nodiscard]] float minX() const { return origin.x; }
    [[nodiscard]] float minY() const { return origin.y; }
    [[nodiscard]] float maxX() const { return origin.x + size.width; }
    [[nodiscard]] float maxY() const { return origin.y + size.height; }
    [[nodiscard]] bool empty() const { return size.width <= 0 || size.height <= 0; }
    /// All four edges belong to the rectangle.
    [[nodiscard]] bool contains(Point p) const;
    [[nodiscard]] bool intersects(const Rect& other) const;
    /// Size 0 when the two don't meet.
    [[nodiscard]] Rect intersection(const Rect& other) const;
    friend bool operator==(const Rect&, const Rect&) = default;
};

/// x' = a x + c y + tx, y' = b x + d y + ty.
struct AffineTransform {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    [[nodiscard]] Point apply(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    /// The smallest upright rectangle around the transformed one.
    [[nodiscard]] Rect apply(const Rect& rect) const;
    /// First this one, then `outer`.
    [[nodiscard]] AffineTransform then(const AffineTransform& outer) const;
    /// A transform that flattens everything has no inverse; the identity stands in for it.
    [[nodiscard]] AffineTransform inverted() const;
    friend bool operator==(const AffineTransform&, const AffineTransform&) = default;
};

/// Straight (not premultiplied) channels.
struct Color3 {
    std::uint8_t r = 255, g = 255, b = 255;
    friend bool operator==(const Color3&, const Color3&) = default;
};
struct Color4 {
    std::uint8_t r = 255, g = 255, b = 255, a = 255;
    friend bool operator==(const Color4&, const Color4&) = default;
};

}  // namespace engine

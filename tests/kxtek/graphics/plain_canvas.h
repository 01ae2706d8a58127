/*
 * Builds the expected screen in an image of its own and compares it with a real one. Each drawing
 * call finds the pixels its area may cover, asks for the colour at each centre and blends it over
 * what is there, so calls must come in the order of the real drawing. Colours are premultiplied
 * before they reach the blending.
 */
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <functional>

#include "engine/gl/image.h"
#include "kxtek/graphics/color.h"
#include "kxtek/graphics/shapes.h"

/// What the screen should show, drawn the slow and plain way: each pixel asks what a picture has under its centre. It
/// shares no code with the drawing classes. y points down.
class PlainCanvas {
  public:
    explicit PlainCanvas(const engine::Image& background) : pixels_(background) {}

    enum class Blending { Cover, Add };

    /// Draws a clip of a picture. `place` says where a point of the clip comes to lie; it keeps lines straight.
    void draw(const engine::Image& picture, const KXRect& clip, const std::function<KXPoint(KXPoint)>& place,
              const Color& tint = {}, Blending blending = Blending::Cover) {
        // Three points are enough to describe a placing that keeps lines straight: the origin and
        // one step along each axis. The placing must not squeeze the clip to nothing, or it
        // couldn't be inverted below.
        const KXPoint origin = place({0, 0});
        const KXPoint x = place({1, 0}) - origin;
        const KXPoint y = place({0, 1}) - origin;
        const engine::AffineTransform toCanvas{x.x, x.y, y.x, y.y, origin.x, origin.y};
        const engine::AffineTransform toClip = toCanvas.inverted();
        eachPixel(toCanvas.apply({0, 0, clip.width, clip.height}), [&](KXPoint center, std::uint8_t* target) {
            const KXPoint p = toClip.apply(center);
            // The near edges belong to the clip and the far ones don't, so two tiles side by side
            // never paint the same pixel twice.
            if (p.x < 0 || p.y < 0 || p.x >= clip.width || p.y >= clip.height) return;
            // Pixel centres lie at halves, so half a pixel is taken off to get whole numbers at
            // the centres. With clip.x = 7 and p.x = 0.5 this asks for exactly column 7.
            const Color seen = between(picture, clip.x + p.x - 0.5f, clip.y + p.y - 0.5f);
            // The picture's colours already contain its own alpha, so only the tint's alpha is
            // multiplied in. Alpha 0 for Add keeps the whole background under the added colour.
            const Color source(seen.r * tint.r * tint.a, seen.g * tint.g * tint.a, seen.b * tint.b * tint.a,
                               blending == Blending::Add ? 0 : seen.a * tint.a);
            blend(target, source);
        });
    }

    /// A filled rectangle; one pixel wide or high it is a line. Both corners belong to it.
    void fill(float x1, float y1, float x2, float y2, const Color& color) {
        const Color source(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
        // Both corners are inside, hence the + 1: from 10 to 19 is 10 pixels.
        eachPixel({x1, y1, x2 + 1 - x1, y2 + 1 - y1}, [&](KXPoint, std::uint8_t* target) { blend(target, source); });
    }
    void outline(float x1, float y1, float x2, float y2, const Color& color) {
        fill(x1, y1, x2, y1, color);
        fill(x1, y2, x2, y2, color);
        // The upright sides leave out the corners, which the level ones have painted already. A
        // half transparent colour would otherwise be blended there twice.
        fill(x1, y1 + 1, x1, y2 - 1, color);
        fill(x2, y1 + 1, x2, y2 - 1, color);
    }

    /// Pixel by pixel; each blending may round once.
    [[nodiscard]] testing::AssertionResult isShownBy(const engine::Image& screen, int tolerance = 3) const {
        for (int y = 0; y < pixels_.height(); ++y) {
            for (int x = 0; x < pixels_.width(); ++x) {
                // The same offset is used in both images, so the screen must have the size of the
                // canvas. Alpha is not compared.
                const std::size_t at = (std::size_t(y) * pixels_.width() + x) * 4;
                for (std::size_t channel = at; channel < at + 3; ++channel)
                    if (std::abs(screen.pixels()[channel] - pixels_.pixels()[channel]) > tolerance) {
                        // On the first wrong pixel both images are saved to be looked at side by
                        // side.
                        screen.savePng("screen.new.png");
                        pixels_.savePng("plain.new.png");
                        return testing::AssertionFailure()
                               << "pixel " << x << ", " << y << ": see screen.new.png and plain.new.png";
                    }
            }
        }
        return testing::AssertionSuccess();
    }

  private:
    /// Calls visit(centre, pixel) for each pixel that has a part in the area.
    template <class Visit>
    void eachPixel(const engine::Rect& area, Visit visit) {
        // The limits keep the loops inside the image. An area wholly outside gives equal start and
        // end, so nothing is visited. An area from 10.5 to 20.5 visits pixels 10 to 20, and the
        // visitor decides about the ones at the rim.
        const auto within = [](float value, int most) { return std::clamp(static_cast<int>(value), 0, most); };
        const int right = within(std::ceil(area.maxX()), pixels_.width());
        const int bottom = within(std::ceil(area.maxY()), pixels_.height());
        for (int y = within(std::floor(area.minY()), bottom); y < bottom; ++y)
            for (int x = within(std::floor(area.minX()), right); x < right; ++x)
                visit(KXPoint{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f},
                      pixels_.pixels() + (std::size_t(y) * pixels_.width() + x) * 4);
    }

    /// Colours are premultiplied here.
    static void blend(std::uint8_t* target, const Color& source) {
        // With red 0.5, alpha 0.5 and a target of 100 the result is 127.5 + 50, rounded to 178.
        // The limit of 255 matters for Add, where nothing is taken off the target.
        const float channels[] = {source.r, source.g, source.b};
        for (int i = 0; i < 3; ++i)
            target[i] = static_cast<std::uint8_t>(
                std::lround(std::min(255.0f, channels[i] * 255 + static_cast<float>(target[i]) * (1 - source.a))));
    }

    static Color between(const engine::Image& picture, float x, float y) {
        const float left = std::floor(x);
        const float top = std::floor(y);
        const auto at = [&](float px, float py) {
            // Left of and above the picture its first pixels are repeated, while past the right
            // and lower edge there is nothing, so those edges fade when stretched.
            const int column = std::max(0, static_cast<int>(px));
            const int row = std::max(0, static_cast<int>(py));
            if (column >= picture.width() || row >= picture.height()) return Color(0, 0, 0, 0);
            const std::uint8_t* p = picture.pixels() + (std::size_t(row) * picture.width() + column) * 4;
            return Color(p[0] / 255.0f, p[1] / 255.0f, p[2] / 255.0f, p[3] / 255.0f);
        };
        const auto mix = [](const Color& a, const Color& b, float part) {
            return Color(std::lerp(a.r, b.r, part), std::lerp(a.g, b.g, part), std::lerp(a.b, b.b, part),
                         std::lerp(a.a, b.a, part));
        };
        // Mixes four neighbours, first across and then down. At x = 6.75 column 6 counts a quarter
        // and column 7 three quarters, so a stretched clip also takes in pixels just outside it.
        return mix(mix(at(left, top), at(left + 1, top), x - left),
                   mix(at(left, top + 1), at(left + 1, top + 1), x - left), y - top);
    }

    engine::Image pixels_;
};

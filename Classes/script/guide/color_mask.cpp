/*
 * Keeps a list of holes, works out the dark pieces around them and stops touches that miss them. A
 * changed hole only sets a flag; the pieces are rebuilt when draw next asks for them. Touches are
 * tested against the holes themselves, so a hole left out of the drawing still lets them through.
 */
#include "Classes/script/guide/color_mask.h"

#include <algorithm>
#include <cmath>

#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/gl/primitives.h"

namespace {

constexpr TextId kFollowTheGuide{1, 3047};
constexpr engine::Color4F kMaskDark{0, 0, 0, 131 / 255.0f};

struct MaskEdges {
    explicit MaskEdges(const engine::Rect& rect)
        : left(rect.origin.x), top(rect.origin.y), right(left + rect.size.width), bottom(top + rect.size.height) {}
    float left, top, right, bottom;
};

/// Adds what the hole leaves of the area: above it, below it, and to both sides.
void addAround(const MaskEdges& area, const MaskEdges& hole, std::vector<engine::Rect>& pieces) {
    const auto add = [&pieces](float left, float top, float right, float bottom) {
        // Drops empty strips, such as the one above a hole that touches the upper edge.
        if (left < right && top < bottom) pieces.push_back({left, top, right - left, bottom - top});
    };
    // The hole is first cut to the area. For the area (0,0)-(100,100) and the hole (20,30)-(60,50)
    // the pieces are (0,0)-(100,30), (0,30)-(20,50), (60,30)-(100,50) and (0,50)-(100,100).
    const float top = std::clamp(hole.top, area.top, area.bottom);
    const float bottom = std::clamp(hole.bottom, top, area.bottom);
    const float left = std::clamp(hole.left, area.left, area.right);
    const float right = std::clamp(hole.right, left, area.right);
    // A hole beside the area shrinks to nothing here, and the area stays in one piece.
    if (top == bottom || left == right) return add(area.left, area.top, area.right, area.bottom);
    add(area.left, area.top, area.right, top);
    add(area.left, top, left, bottom);
    add(right, top, area.right, bottom);
    add(area.left, bottom, area.right, area.bottom);
}

// Origin and size are cut separately: x 10.7 with width 20.6 spans 10 to 30, not 31.
engine::Rect inWholeUnits(const engine::Rect& rect) {
    return {std::trunc(rect.origin.x), std::trunc(rect.origin.y), std::trunc(rect.size.width),
            std::trunc(rect.size.height)};
}

}  // namespace

ColorMask* ColorMask::node() { return engine::autoreleased(new ColorMask); }

ColorMask::ColorMask() {
    setAnchorPoint({0, 0});
    setContentSize(KXUIEditDecode::getRealUsedScreenSize());
    setPosition(KXUIEditDecode::getRealZeroPositon());
}

void ColorMask::addToTouchArea(const engine::Rect& hole) {
    if (std::ranges::find(holes_, hole) != holes_.end()) return;
    holes_.push_back(hole);
    changed_ = true;
}

// The |= keeps a change that is still waiting when nothing is erased.
void ColorMask::removeRect(const engine::Rect& hole) { changed_ |= std::erase(holes_, hole) > 0; }

void ColorMask::clearHoles() {
    holes_.clear();
    changed_ = true;
}

bool ColorMask::inTouchArea(const engine::Point& point) const {
    const GameWorld* const world = running::world();
    if (!world || world->getEventFlag() == 0) return true;
    if (std::ranges::any_of(holes_, [&point](const engine::Rect& hole) { return hole.contains(point); })) return true;
    // Each refused query warns, so ask only for a real touch.
    warn(kFollowTheGuide);
    return false;
}

const std::vector<engine::Rect>& ColorMask::darkAreas() {
    if (std::exchange(changed_, false)) makeMask();
    return dark_;
}

void ColorMask::makeMask() {
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    setContentSize(screen);
    dark_ = {{{}, screen}};
    for (const engine::Rect& rect : holes_) {
        const MaskEdges hole(inWholeUnits(rect));
        // Written as a negation so that a NaN edge is skipped too.
        if (!(hole.left >= 0 && hole.top >= 0 && hole.right <= screen.width && hole.bottom <= screen.height)) continue;
        // Each hole cuts the pieces that the holes before it left, so overlapping holes work.
        for (const engine::Rect& area : std::exchange(dark_, {})) addAround(MaskEdges(area), hole, dark_);
    }
}

void ColorMask::draw() {
    for (const engine::Rect& area : darkAreas()) engine::drawSolidRect(area, kMaskDark);
}

// Visibility is tested first, so a hidden mask neither takes the touch nor warns.
engine::Node* ColorMask::on_ccTouchBegan(engine::Touch* touch) {
    return isVisible() && !inTouchArea(convertTouchToNodeSpace(*touch)) ? this : nullptr;
}

/*
 * Lets a group of nodes be coloured and faded as if it were one. Setters pass the value to the
 * direct children that have a colour; getters work it out from the children on each call. The rest
 * measures the box around the children and shifts them to it, and reads the clock for the animated
 * texts.
 */
#include "Classes/ui/text/cc_node_rgb.h"

#include <algorithm>

#include "engine/base/clock.h"

namespace {

/// `use` gets the children that have a colour.
void eachColored(const engine::Node& group, auto use) {
    group.eachChild([&](engine::Node* child) {
        if (auto* const colored = dynamic_cast<engine::Colored*>(child)) use(*colored);
    });
}

}  // namespace

CCNodeRGB* CCNodeRGB::node() { return engine::autoreleased(new CCNodeRGB); }

// ---- Colour and opacity ----

void CCNodeRGB::setColor(const engine::Color3& color) {
    eachColored(*this, [&](engine::Colored& child) { child.setColor(color); });
    color_ = color;
}

const engine::Color3& CCNodeRGB::getColor() const {
    // The answer is written into color_, so the returned reference changes with the next call.
    // Without children it is white.
    color_ = {255, 255, 255};
    const auto count = static_cast<unsigned>(getChildrenCount());
    if (count == 0) return color_;
    unsigned r = 0, g = 0, b = 0;
    eachColored(*this, [&](const engine::Colored& child) {
        const engine::Color3& color = child.getColor();
        r += color.r;
        g += color.g;
        b += color.b;
    });
    // Fractions are cut off: reds of 100 and 201 give 150.
    const auto mean = [count](unsigned sum) { return static_cast<std::uint8_t>(sum / count); };
    return color_ = {mean(r), mean(g), mean(b)};
}

void CCNodeRGB::setOpacity(std::uint8_t opacity) {
    eachColored(*this, [opacity](engine::Colored& child) { child.setOpacity(opacity); });
}

std::uint8_t CCNodeRGB::getOpacity() const {
    const auto count = static_cast<unsigned>(getChildrenCount());
    if (count == 0) return 255;
    unsigned sum = 0;
    eachColored(*this, [&sum](const engine::Colored& child) { sum += child.getOpacity(); });
    return static_cast<std::uint8_t>(sum / count);
}

void CCNodeRGB::setOpacityModifyRGB(bool on) {
    eachColored(*this, [on](engine::Colored& child) { child.setOpacityModifyRGB(on); });
}

bool CCNodeRGB::isOpacityModifyRGB() const {
    if (getChildrenCount() == 0) return false;
    // The first child speaks for all, as the setter gives them the same value; one without a
    // colour means false.
    const auto* const first = dynamic_cast<const engine::Colored*>(getChildren().front().get());
    return first && first->isOpacityModifyRGB();
}

// ---- Boxes ----

engine::Rect CCNodeRGB::unionBBoxOfChildren() const {
    engine::Rect all;
    for (const engine::Ref<engine::Node>& child : getChildren()) all = CCRectUnion(all, child->boundingBox());
    return all;
}

void CCNodeRGB::arrangeChildrenPositionAccordingToSelfOrigin() {
    // Taken before any child moves, since moving them changes the box. A corner at (-3, -4) shifts
    // each child by (3, 4), and their distances stay.
    const engine::Point corner = unionBBoxOfChildren().origin;
    eachChild([corner](engine::Node* child) { child->setPosition(child->getPosition() - corner); });
}

engine::Rect CCNodeRGB::CCRectUnion(const engine::Rect& a, const engine::Rect& b) {
    // For {0, 0, 10, 5} and {8, -2, 4, 4} the result is {0, -2, 12, 7}.
    const float x = std::min(a.minX(), b.minX());
    const float y = std::min(a.minY(), b.minY());
    return {x, y, std::max(a.maxX(), b.maxX()) - x, std::max(a.maxY(), b.maxY()) - y};
}

// Made a double before the division, so the milliseconds survive: 1500 gives 1.5.
double CCNodeRGB::getSystemTimeInSeconds() { return static_cast<double>(engine::clock::wallMilliseconds()) / 1000; }

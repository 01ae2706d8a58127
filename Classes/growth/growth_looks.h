#pragma once

#include <functional>
#include <string>

#include "Classes/ui/kit/widget.h"

class ItemShow;

/// What the panels of growth show alike. An empty widget does no harm.
namespace growthLooks {

/// Green when the amount suffices, else red.
[[nodiscard]] constexpr int colourOfAmount(s64 owned, s64 needed) { return owned < needed ? kWarningRed : kLeafGreen; }
/// "3/5".
[[nodiscard]] std::string fraction(s64 value, s64 of);

/// An item's icon in the canvas's slot, which leaves the taps to the canvas.
ItemShow* showIcon(Widget canvas, u32 iconId, u32 quality, int count = 0, int refineLevel = 0);

/// Plays an effect over and over for so long. Then `atEnd` is called, or without one the effect leaves.
Widget playFor(Widget widget, const std::string& name, float seconds, std::function<void()> atEnd = {});

/// A line of words and numbers, each a child: it hops, drifts that way, fades and leaves. It is hidden until then.
void floatAway(engine::Node* line, const engine::Point& way, float delay = 0);

/// The widget's middle in the layer's space; the origin when either is missing.
[[nodiscard]] engine::Point middleIn(Widget layer, Widget widget);

/// Sparks that fly from the middle of one widget to that of another, in a bow that bends sideways.
struct SparkFlight {
    const char* particles;
    float bend;  // to the right of the target, half way there

    /// `onLanded` isn't called when the surface is gone by then.
    void fly(Widget surface, Widget from, Widget to, std::function<void()> onLanded) const;
};

}  // namespace growthLooks

/*
 * Turns a drag into a share of the track and reports it; the thumb itself moves only when show()
 * is called.
 */
#include "Classes/ui/kit/slider.h"

#include <algorithm>

namespace {

/// On the stage, as the layout has it: while the panel grows, its scale may be 0.
float leftEdgeOf(Widget widget) {
    float x = 0;
    for (; widget; widget = widget.parent()) x += widget.position().x;
    return x;
}

}  // namespace

void Slider::attach(Widget track, Widget thumb, Widget dragArea, std::function<void(float)> onDrag) {
    track_ = track.disable();
    thumb_ = thumb;
    dragArea_ = dragArea.onDrag([this](engine::Point at) { dragTo(at); });
    onDrag_ = std::move(onDrag);
}

// At least 1, since dragTo() divides by it, also when thumb and track are equally wide.
float Slider::way() const { return std::max(track_.size().width - thumb_.size().width, 1.0f); }

void Slider::show(float share) const {
    const float start = leftEdgeOf(track_) - leftEdgeOf(thumb_.parent());
    thumb_.moveTo(start + share * way(), thumb_.position().y);
}

void Slider::dragTo(const engine::Point& inArea) const {
    if (!track_) return;
    const float x = track_.node()->convertToNodeSpace(dragArea_.node()->convertToWorldSpace(inArea)).x;
    // With middle 10 and way 180, x = 100 gives 0.5; touches past the ends give 0 or 1.
    onDrag_(std::clamp((x - thumb_.middle().x) / way(), 0.0f, 1.0f));
}

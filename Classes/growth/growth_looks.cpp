/*
 * Small helpers for icons, texts and effects. The timed ones build a sequence of actions whose
 * last step removes the node or calls back, so nothing has to be updated by the caller.
 */
#include "Classes/growth/growth_looks.h"

#include "Classes/items/item_slots.h"
#include "Classes/ui/helper/leave_parent.h"
#include "engine/nodes/particle_node.h"
#include "engine/run/action.h"

namespace growthLooks {

std::string fraction(s64 value, s64 of) { return std::to_string(value) + '/' + std::to_string(of); }

ItemShow* showIcon(Widget canvas, u32 iconId, u32 quality, int count, int refineLevel) {
    ItemShow* const slot = slotIn(canvas);
    if (slot)
        slot->updateItem(static_cast<s16>(iconId), count, static_cast<s8>(quality), static_cast<s16>(refineLevel), 0);
    return slot;
}

Widget playFor(Widget widget, const std::string& name, float seconds, std::function<void()> atEnd) {
    const Widget effect = widget.playUiEffect(name, /*loop=*/true);
    if (!effect) return {};
    // Given an `atEnd`, the effect is not removed here; that is left to the callback or to the
    // holder of the returned widget.
    const auto end = [atEnd = std::move(atEnd)](engine::Node* node) {
        if (atEnd)
            atEnd();
        else
            node->removeFromParent();
    };
    effect.node()->runAction(engine::sequence({engine::delay(seconds), engine::callWithNode(end)}));
    return effect;
}

void floatAway(engine::Node* line, const engine::Point& way, float delay) {
    constexpr float kHopSeconds = 0.2f;
    constexpr float kFadeSeconds = 2;
    line->setVisible(false);
    line->eachChild([delay](engine::Node* piece) {
        // The pieces fade while the line drifts, after its hop. With a delay of 1 second, both the
        // fading and the drifting run from 1.2 to 3.2 seconds, and then the line leaves.
        piece->runAction(engine::sequence({engine::delay(delay + kHopSeconds), engine::fadeOut(kFadeSeconds)}));
    });
    line->runAction(engine::sequence({engine::delay(delay), engine::show(), engine::jumpBy(kHopSeconds, {0, 10}, 20, 1),
                                      engine::moveBy(kFadeSeconds, way), leaveParent()}));
}

engine::Point middleIn(Widget layer, Widget widget) {
    if (!layer || !widget) return {};
    // Goes by way of world space, since the two needn't share a parent.
    return layer.node()->convertToNodeSpace(widget.node()->convertToWorldSpace(widget.middle()));
}

void SparkFlight::fly(Widget surface, Widget from, Widget to, std::function<void()> onLanded) const {
    constexpr float kSeconds = 1.2f;
    engine::Node* const sparks = surface && from && to ? engine::ParticleNode::create(particles) : nullptr;
    // Without sparks the landing is reported at once, so what the caller does next isn't lost.
    if (!sparks) return onLanded();
    const engine::Point start = middleIn(surface, from);
    const engine::Point end = middleIn(surface, to);
    const auto land = [onLanded = std::move(onLanded)](engine::Node* node) {
        onLanded();
        node->removeFromParent();
    };
    sparks->setScaleY(-1);
    sparks->setPosition(start);
    surface.node()->addChild(sparks, 1);
    // The bow is pulled toward a point beside the target at half the height: from y 100 to (300,
    // 200) with a bend of 60, that is (360, 150).
    sparks->runAction(engine::sequence(
        {engine::bezierTo(kSeconds, {start, {end.x + bend, (start.y + end.y) / 2}, end}), engine::callWithNode(land)}));
}

}  // namespace growthLooks

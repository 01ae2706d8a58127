/*
 * Finds out whether a new touch lies on a widget that is already held, or whether a widget
 * elsewhere is held. It walks down the tree, skips branches without a held touch and joins the
 * answers of the rest.
 */
#include "kxtek/ui/held_widgets.h"

#include "engine/run/director.h"
#include "kxtek/ui/scroll_node.h"

namespace {

/// On the widget or on what it consists of: some have no size of their own.
bool liesOn(const engine::Node& node, const KXPoint& viewPoint) {
    if (const auto* const widget = dynamic_cast<const UIBaseComponent*>(&node); widget && !widget->isBareGround()) {
        const KXPoint local = widget->screenToLocal(viewPoint);
        if (widget->includeBounds(local.x, local.y) && widget->isScreenPointInClipBounds(viewPoint)) return true;
    }
    // The children are searched even when the widget itself was missed; hidden ones are left out
    // with all they contain.
    bool found = false;
    node.eachChild(
        [&](const engine::Node* child) { found = found || (child->isVisible() && liesOn(*child, viewPoint)); });
    return found;
}

/// A finger that scrolls presses nothing.
bool isScrolling(const engine::Node& node) {
    const auto* const list = dynamic_cast<const KXUIScrollNode*>(&node);
    return list && list->getMoving();
}

}  // namespace

HeldWidgets HeldWidgets::in(const engine::Node& node, const engine::Touch& touch) {
    const engine::TouchDispatcher& touches = engine::Director::get().touches();
    HeldWidgets held;
    node.eachChild([&](const engine::Node* child) {
        if (!touches.isTouchHeldWithin(child)) return;
        if (touches.isHoldingTouch(child) && dynamic_cast<const UIBaseComponent*>(child)) {
            const bool isUnder = liesOn(*child, touch.getLocationInView());
            held.under |= isUnder;
            // A scrolling list counts as held under the finger, but not as held beside it.
            held.beside |= !isUnder && !isScrolling(*child);
        }
        // A held widget can contain further held ones, so the walk goes on below it.
        const HeldWidgets within = in(*child, touch);
        held = {held.under || within.under, held.beside || within.beside};
    });
    return held;
}

/*
 * Builds a component's view of a touch: the screen points are copied, the local ones mapped
 * through the inverse of its world transform.
 */
#include "kxtek/ui/touch_event.h"

#include "engine/run/director.h"
#include "kxtek/ui/base_component.h"

UETouchEvent UETouchEvent::fromTouchEvent(const UIBaseComponent* component, const engine::Touch* touch) {
    const engine::AffineTransform toLocal = component->nodeToWorldTransform().inverted();
    return {touch->getLocationInView(), touch->getPreviousLocationInView(), toLocal.apply(touch->getLocation()),
            toLocal.apply(touch->getPreviousLocation())};
}

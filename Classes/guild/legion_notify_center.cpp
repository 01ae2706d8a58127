/*
 * Hands the guild's news to the registered listeners, and ties a listener's place to the life of
 * its subscription.
 */
#include "Classes/guild/legion_notify_center.h"

#include <algorithm>

void LegionNotifyCenter::Notify(_LegionUIType type, int value) {
    // The loop walks a copy because a listener may come or go while it is told. The search in the
    // live list skips one that has left, whose pointer may already dangle.
    for (ILegionUIHandler* const listener : std::vector(listeners_))
        if (std::find(listeners_.begin(), listeners_.end(), listener) != listeners_.end())
            listener->onUIHandler(type, value);
}

void LegionNotifyCenter::LNCaddListener(ILegionUIHandler* listener) {
    if (listener) listeners_.push_back(listener);
}

void LegionNotifyCenter::LNCremoveListener(ILegionUIHandler* listener) {
    const auto place = std::find(listeners_.begin(), listeners_.end(), listener);
    if (place != listeners_.end()) listeners_.erase(place);
}

LegionSubscription::LegionSubscription(LegionNotifyCenter* center, ILegionUIHandler* listener) : listener_(listener) {
    if (!center) return;
    center_ = center->links_.link();
    center->LNCaddListener(listener);
}

LegionSubscription::~LegionSubscription() {
    if (center()) center()->LNCremoveListener(listener_);
}

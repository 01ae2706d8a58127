#pragma once

#include <algorithm>
#include <set>
#include <vector>

/// Calls `tell(listener)` for each one, in the order of the list. A listener that is taken out by a call before its own
/// hears nothing. Whoever owns the list lives through all of this.
template <class Listener, class Tell>
void eachListener(const std::set<Listener*>& listeners, Tell&& tell) {
    const std::vector<Listener*> all(listeners.begin(), listeners.end());
    for (Listener* const listener : all)
        if (listeners.count(listener)) tell(listener);
}

template <class Listener, class Tell>
void eachListener(const std::vector<Listener*>& listeners, Tell&& tell) {
    const std::vector<Listener*> all = listeners;
    for (Listener* const listener : all)
        if (std::find(listeners.begin(), listeners.end(), listener) != listeners.end()) tell(listener);
}

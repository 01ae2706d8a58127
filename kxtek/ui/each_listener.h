#pragma once

#include <set>
#include <vector>

/// Calls `tell(listener)` for each one. A listener that is taken out by a call before its own hears nothing. Whoever
/// owns the set lives through all of this.
template <class Listener, class Tell>
void eachListener(const std::set<Listener*>& listeners, Tell&& tell) {
    const std::vector<Listener*> all(listeners.begin(), listeners.end());
    for (Listener* const listener : all)
        if (listeners.count(listener)) tell(listener);
}

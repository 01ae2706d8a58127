#pragma once

#include <map>
#include <set>

#include "kxtek/base/int_types.h"

/// Who wants to hear of which code. Listeners are called in the order of their addresses, and a call may add, remove
/// and delete any of them. None is owned.
template <class Listener>
class ListenersByCode {
  public:
    void add(u16 code, Listener* listener) { sets_[code].insert(listener); }
    void remove(u16 code, Listener* listener) {
        if (const auto entry = sets_.find(code); entry != sets_.end()) entry->second.erase(listener);
    }
    [[nodiscard]] bool knows(u16 code) const { return sets_.count(code) > 0; }
    [[nodiscard]] std::size_t size() const {
        std::size_t count = 0;
        for (const auto& [code, listeners] : sets_) count += listeners.size();
        return count;
    }

    template <class Call>
    void tell(u16 code, const Call& call) const {
        const auto entry = sets_.find(code);  // stays, even when its set becomes empty
        if (entry == sets_.end()) return;
        const std::set<Listener*>& listeners = entry->second;
        for (auto next = listeners.begin(); next != listeners.end();) {
            Listener* const listener = *next;
            call(listener);
            next = listeners.upper_bound(listener);
        }
    }

  private:
    std::map<u16, std::set<Listener*>> sets_;
};

/// Registrations with KXSenderHandler, of both kinds: for whoever looks for leaks.
[[nodiscard]] std::size_t countPackageListeners();

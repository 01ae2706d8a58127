#pragma once

#include <set>

#include "kxtek/ui/each_listener.h"

class UIBaseComponent;

/// Hears of the keyboard of a text input. Any of its operations may close the input's panel. The answers aren't used.
class IMEListener {
  public:
    virtual bool attachWithIME(UIBaseComponent* input) = 0;
    virtual bool detachWithIME(UIBaseComponent* input) = 0;
    /// The player typed an at sign into the empty input, while that is listened for.
    virtual bool callAtListenerWithIME(UIBaseComponent* /*input*/) { return true; }

  protected:
    ~IMEListener() = default;
};

/// The listeners of one input. They aren't owned; one that dies takes itself out.
class IMEListenerDispatcher {
  public:
    void addIMEListener(IMEListener* listener) { listeners_.insert(listener); }
    void removeIMEListener(IMEListener* listener) { listeners_.erase(listener); }

    // The input, which holds this object, lives on until all have been told.
    void attachWithIME(UIBaseComponent* input) const { tell(&IMEListener::attachWithIME, input); }
    void detachWithIME(UIBaseComponent* input) const { tell(&IMEListener::detachWithIME, input); }
    void callAtListenerWithIME(UIBaseComponent* input) const { tell(&IMEListener::callAtListenerWithIME, input); }

  private:
    void tell(bool (IMEListener::*what)(UIBaseComponent*), UIBaseComponent* input) const {
        eachListener(listeners_, [=](IMEListener* listener) { (listener->*what)(input); });
    }

    std::set<IMEListener*> listeners_;
};

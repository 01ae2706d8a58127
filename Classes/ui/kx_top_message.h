#pragma once

#include <string>

class WaitingListener;

/// The node above all panels: warnings, notices and the waiting sign.
class KXTopMessage {
  public:
    /// Null while no scene has one.
    [[nodiscard]] static KXTopMessage* getInstance() { return instance_; }

    /// A line that drops in under the top edge. The colour is 0xRRGGBB, the delay whole seconds.
    virtual void setWarning(const std::string& text, int rgb, int extraDelay, int fontSize) = 0;
    /// Takes all touches until the answer is there. A time-out of 0 seconds means the usual one.
    virtual void setNetWaiting(WaitingListener* listener, int timeout, int msgId, bool showIconNow) = 0;

  protected:
    ~KXTopMessage() = default;
    inline static KXTopMessage* instance_ = nullptr;
};

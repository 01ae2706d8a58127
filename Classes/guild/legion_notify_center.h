#pragma once

#include <vector>

#include "Classes/ui/panel/weak_link.h"

/// What has happened to the player and his guild. The server tells the three ways of leaving apart.
enum _LegionUIType : int {
    kLegionJoined,
    kLegionLeft,
    kLegionDismissed,
    kLegionDisbanded,
    kLegionChanged,
    kLegionValueChanged,  // the only one with a value
    kLegionPostChanged,
    kLegionNotice3,
    kLegionNotice4,
    kLegionNotice5,
};

[[nodiscard]] constexpr bool endsMembership(_LegionUIType type) {
    return type >= kLegionLeft && type <= kLegionDisbanded;
}

class ILegionUIHandler {
  public:
    virtual void onUIHandler(_LegionUIType type, int value) = 0;

  protected:
    ~ILegionUIHandler() = default;
};

/// Passes the guild's news on to its open panels. It holds none of them.
class LegionNotifyCenter {
  public:
    /// In the order of their coming. One that leaves meanwhile isn't told.
    void Notify(_LegionUIType type, int value = -1);
    void LNCaddListener(ILegionUIHandler* listener);  // null is ignored
    void LNCremoveListener(ILegionUIHandler* listener);

  private:
    friend class LegionSubscription;
    std::vector<ILegionUIHandler*> listeners_;
    LinkTarget<LegionNotifyCenter> links_{this};
};

/// A listener's place in a centre, for as long as this lives. The centre may be null, and may go first.
class LegionSubscription {
  public:
    LegionSubscription(LegionNotifyCenter* center, ILegionUIHandler* listener);
    ~LegionSubscription();
    LegionSubscription(const LegionSubscription&) = delete;
    LegionSubscription& operator=(const LegionSubscription&) = delete;

    [[nodiscard]] LegionNotifyCenter* center() const { return center_.get(); }

  private:
    WeakLink<LegionNotifyCenter> center_;
    ILegionUIHandler* listener_;
};

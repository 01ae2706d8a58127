#pragma once

#include "engine/base/object.h"

namespace engine {
class Node;
}  // namespace engine
class ChargeUI;
class User;

/// Shows how far the hero is with a charge, a channel or a gathering. A bar that has ended fades by itself, while the
/// next one may begin.
class CastBars {
  public:
    /// The host hangs in the top left corner of the screen, y down, and outlives this.
    explicit CastBars(engine::Node& host);
    ~CastBars();

    void update(const User& hero);

  private:
    void updateCharge(const User& hero);
    void updateChannel(const User& hero);
    void updateGather(const User& hero);

    engine::Node& host_;
    // Null while it doesn't run.
    engine::Ref<ChargeUI> charge_;
    engine::Ref<ChargeUI> channel_;
    engine::Ref<ChargeUI> gather_;
};

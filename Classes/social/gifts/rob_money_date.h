#pragma once

#include <deque>

#include "Classes/ui/kit/requests.h"
#include "Classes/ui/kit/timer.h"
#include "engine/nodes/node.h"
#include "kxtek/base/int_types.h"

class RobMoneyUI_I;

/// The red packets that the player has reached for: each frame one of them is grabbed. The replies name no packet, so
/// each goes to the grab that has waited longest.
class RobMoneyDate : public engine::Node {
  public:
    /// Made on first use, as a child of the game's scene; null without one.
    [[nodiscard]] static RobMoneyDate* getInstence();
    ~RobMoneyDate() override;

    /// An id that is queued or waits for its reply is passed over.
    void checkNumber(u64 redPacketId);

  private:
    RobMoneyDate();
    void step();
    void onGrabbed(NetDataPackage* reply);

    std::deque<u64> queue_;
    std::deque<engine::Ref<RobMoneyUI_I>> waiting_;
    Requests replies_;
    Timer steps_;
};

#pragma once

#include "Classes/ui/kit/timer.h"
#include "Classes/ui/message/server_wait.h"
#include "engine/nodes/node.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// The grab for one red packet. It leaves its parent when it has shown the result, or when none came in time.
class RobMoneyUI_I : public engine::Node {
  public:
    static constexpr u16 kReply = 0x7E06;

    /// In the pool; the request is on its way.
    static RobMoneyUI_I* node(u64 redPacketId);

    [[nodiscard]] u64 redPacketId() const { return redPacketId_; }
    /// A refusal rises as a red line; a win shows in the one surface that all grabs share.
    void showResult(NetDataPackage* reply);

  private:
    explicit RobMoneyUI_I(u64 redPacketId) : redPacketId_(redPacketId) {}
    void createlable(const std::string& reason);  // the red line of a refusal
    void leaveAfter(float seconds);

    const u64 redPacketId_;
    ServerWait reply_;
    Timer leaving_;
};

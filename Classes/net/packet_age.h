#pragma once

#include "engine/base/clock.h"
#include "kxtek/base/int_types.h"

/// How long ago the packet in hand came over the link: a while, if the game slept then. The pump holds one for each.
class PacketAge {
  public:
    explicit PacketAge(s64 receivedAt) {  // on the steady clock; 0 for one that didn't come by the link
        if (receivedAt != 0) milliseconds_ = engine::clock::steadyMilliseconds() - receivedAt;
    }
    ~PacketAge() { milliseconds_ = 0; }
    PacketAge(const PacketAge&) = delete;
    PacketAge& operator=(const PacketAge&) = delete;

    [[nodiscard]] static s64 milliseconds() { return milliseconds_; }  // 0 between packets
    [[nodiscard]] static float seconds() { return static_cast<float>(milliseconds_) / 1000; }
    /// Rounded, for times that the server tells in whole seconds: no message that comes at once may cost one.
    [[nodiscard]] static s64 wholeSeconds() { return (milliseconds_ + 500) / 1000; }

  private:
    inline static s64 milliseconds_ = 0;
};

#pragma once

#include <string>

namespace engine {
struct Rect;
}  // namespace engine

/// Videos over the whole screen, which the Java side shows. It tells their end to the registered
/// Sdk2GameBridge_KeyAction.
class SDK_PlayCG {
  public:
    /// False when it can't: no end is told then.
    static bool playCG(const std::string& file, const engine::Rect& place, bool flag1, bool flag2);
    static void stopCG();

    // Only kept: nothing in the game calls this.
    static void initMicPhone() {}
};

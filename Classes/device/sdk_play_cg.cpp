#include "Classes/device/sdk_play_cg.h"

#include "engine/java/java_side.h"

namespace {
constexpr char kActivity[] = "com/pelk/Pelk";
}  // namespace

bool SDK_PlayCG::playCG(const std::string& file, const engine::Rect& /*place*/, bool flag1, bool flag2) {
    return engine::java::callVoid(kActivity, "playVideo", "(Ljava/lang/String;ZZ)V", file, flag1, flag2);
}

void SDK_PlayCG::stopCG() { engine::java::callVoid(kActivity, "stopCG", "()V"); }

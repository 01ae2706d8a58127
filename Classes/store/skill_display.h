#pragma once

#include "kxtek/base/int_types.h"

class NetDataPackage;

/// What a skill looks and sounds like. Effects come in pairs: the number of a sound, then that of an animation.
struct SkillDisplay {
    /// The form inside a quick slot.
    void readSkillDisplay(NetDataPackage* package);
    /// The form of a skill's own configuration.
    void readSkillEffect(NetDataPackage* package);
    /// Takes over what readSkillEffect reads.
    void copySkillEffect(const SkillDisplay* from);

    /// Whether he must stand for a while.
    [[nodiscard]] bool takesTime() const { return chargeTime != 0 || channelTime > 0; }

    u16 chargeTime = 0;  // tenths of a second before the release
    u16 chargeEffect0 = 0;
    u16 chargeEffect1 = 0;
    float channelTime = 0;  // the two forms bring it in different units
    u16 channelEffect0 = 0;
    u16 channelEffect1 = 0;
    u8 chargeExtra = 0;
    u16 skillEffect0 = 0;
    u16 skillEffect1 = 0;
    u16 flyEffect0 = 0;
    u16 flyEffect1 = 0;  // not 0: something flies to the target
    u8 castType = 0;     // the figure's movement at the release; 0: it goes back to waiting first
    u8 targetExtra1 = 0;
    u8 targetExtra2 = 0;
    u16 targetsound = 0;
    u16 targetAnim = 0;

    // In seconds; of quick slots only.
    float coolDownTime = 0;
    float coolDownLeft = 0;

    int effectDirection = 0;  // of the hit, 0 to 3
};

#pragma once

#include <array>

#include "kxtek/base/int_types.h"
#include "kxtek/graphics/util_tool.h"

/// What changes over a particle's life: the opacity, and how its picture is scaled and turned, in two steps one after
/// the other. Turns are degrees.
enum class ParticleTrack : u8 { Alpha, Size, Spin, EndSize, EndSpin };
inline constexpr std::size_t kParticleTracks = 5;

/// One particle of an effect. Places are relative to the effect; speeds are per tick, and so are ages.
struct ParticleShow {
    [[nodiscard]] const KXVValue& at(ParticleTrack track) const { return values[static_cast<std::size_t>(track)]; }
    [[nodiscard]] bool isEnd() const { return age > life; }

    bool active = false;  // else it waits to be used again
    bool apart = false;   // a display node shows it, not its effect
    u16 nextFree = 0;

    float life = 0;
    float age = 0;
    KXVValue position;
    KXVValue velocity;
    KXVValue acceleration;
    float damping = 1;  // the part of the velocity that a tick leaves
    std::array<KXVValue, kParticleTracks> values;
    std::array<u16, kParticleTracks> keys{};  // the last one passed on each track

    // What a sprite shows of itself: always this frame, or the frames from this one on, one a tick.
    bool fixedFrame = false;
    s32 animation = 0;
    s32 frame = 0;
};

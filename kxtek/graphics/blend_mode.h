#pragma once

#include "engine/gl/state.h"

/// GL's factors for what is drawn and for what is there.
using BlendMode = engine::gl::Blend;

// The modes that the content editor names "BLEND_NORMAL", "BLEND_SCREEN" and "BLEND_NORMAL_ALPHA".
inline constexpr BlendMode kBlendNormal{GL_ONE, GL_ONE_MINUS_SRC_ALPHA};
inline constexpr BlendMode kBlendScreen{GL_SRC_ALPHA, GL_ONE};
inline constexpr BlendMode kBlendNormalAlpha{GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA};

#pragma once

#include <GLES2/gl2.h>

#include "engine/base/geometry.h"

/// The one way to GL's state. Every change flushes the batch first and is skipped when nothing changes.
namespace engine::gl {

/// Colours on screen are premultiplied, so a source factor GL_SRC_ALPHA is handed to GL as GL_ONE: both
/// spellings of ordinary blending look and fade alike.
struct Blend {
    GLenum source = GL_ONE;
    GLenum destination = GL_ONE_MINUS_SRC_ALPHA;
    friend bool operator==(const Blend&, const Blend&) = default;
};
void setBlend(Blend blend);
/// As given to setBlend; the start value is {GL_ONE, GL_ONE_MINUS_SRC_ALPHA}.
[[nodiscard]] Blend blend();
void enableBlending(bool on);

inline constexpr GLuint kPositionAttribute = 0;
inline constexpr GLuint kColorAttribute = 1;
inline constexpr GLuint kTexCoordAttribute = 2;
/// Enables exactly the attributes whose bits (1 << index) are set.
void enableAttributes(unsigned bits);

void useProgram(GLuint program);
/// Unit 0 shows the picture, unit 1 its alpha mask.
void bindTexture(GLuint texture, unsigned unit = 0);
void deleteTexture(GLuint texture);
void bindArrayBuffer(GLuint buffer);

/// Pixels with the lower left corner of the surface as origin. Prefer ClipScope in node code.
struct Scissor {
    bool on = false;
    int x = 0, y = 0, width = 0, height = 0;
    friend bool operator==(const Scissor&, const Scissor&) = default;
};
void setScissor(const Scissor& scissor);
[[nodiscard]] Scissor scissor();

/// Forgets all that is cached and sets the defaults. The director calls it when a surface exists, then
/// `onDefaultsSet`.
void resetState();
/// Called at the end of each resetState. The layer above probes the texture formats there.
extern void (*onDefaultsSet)();

}  // namespace engine::gl

namespace engine {

/// Clips what is drawn while it lives: intersects with the clip around it and restores that. The
/// rectangle is in design units of the view, origin at the lower left.
class ClipScope {
  public:
    explicit ClipScope(const Rect& designRect);
    ~ClipScope();
    ClipScope(const ClipScope&) = delete;
    ClipScope& operator=(const ClipScope&) = delete;

  private:
    gl::Scissor outer_;
};

}  // namespace engine

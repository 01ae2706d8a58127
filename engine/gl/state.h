#pragma once

#include <GLES2/gl2.h>

#include "engine/base/geometry.h"

/// The one way to GL's state. Every change sends what waits in the batch first and is skipped when nothing changes.
/// Code that draws by itself calls Program::use() before each draw: that always sends the batch.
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
/// Enables exactly the attributes whose bits (1 << index) are set. Vertices without a colour are white.
void enableAttributes(unsigned bits);

void useProgram(GLuint program);
/// Unit 0 shows the picture, unit 1 its alpha mask; there 0 is all white: a picture without one. Unit 0 stays the
/// active one.
void bindTexture(GLuint texture, unsigned unit = 0);
void bindArrayBuffer(GLuint buffer);
/// Compressed pictures go to GL as they are: their colours aren't premultiplied. The built-in programs make up for it.
void markStraight(GLuint texture);  // until it is deleted
[[nodiscard]] bool isStraight(GLuint texture);
// GL gives names out again: whatever was bound here is deleted here.
void deleteTexture(GLuint texture);
void deleteArrayBuffer(GLuint buffer);

/// Pixels with the lower left corner of the surface as origin. Prefer ClipScope in node code.
struct Scissor {
    bool on = false;
    int x = 0, y = 0, width = 0, height = 0;
    friend bool operator==(const Scissor&, const Scissor&) = default;
};
void setScissor(const Scissor& scissor);
[[nodiscard]] Scissor scissor();

/// Where the design lies on the surface, in pixels from its lower left corner: the scale of clip rectangles and lines.
/// GL's view port is `drawable`, or else the same. The projection is the director's.
void setView(const Rect& pixels, const Size& design);
void setView(const Rect& pixels, const Size& design, const Rect& drawable);
[[nodiscard]] Point pixelsPerUnit();
/// A rectangle in design units as a scissor box that is on.
[[nodiscard]] Scissor inPixels(const Rect& designRect);
/// The same, cut to another box when that one is on.
[[nodiscard]] Scissor within(const Scissor& outer, const Rect& designRect);

/// Numbers the contexts of this process from 1; 0 while there is none. Names from another context mean nothing: they
/// are neither used nor deleted.
[[nodiscard]] unsigned context();
[[nodiscard]] int maxTextureSize();  // pixels a side; 0 without a context

// For restoreGL and dropGL alone.
void resetState();
void forgetContext();

/// Called when GL's defaults are set in a new context. The layer above probes the texture formats there.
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

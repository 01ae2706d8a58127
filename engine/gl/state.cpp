/*
 * Mirrors the GL state that this layer sets and calls GL only for differences. Setters go through
 * changes(), which sends the batch before the mirror is altered, so waiting vertices are drawn
 * under the state they were added with. Without a context the mirror still takes new values but GL
 * is not called. resetState() starts a new context by returning mirror and GL to the same
 * defaults; forgetContext() ends it. Clip boxes come from the view's scale between design units
 * and pixels.
 */
#include "engine/gl/state.h"

#include <algorithm>
#include <cassert>
#include <cmath>
#include <unordered_set>

#include "engine/gl/batch.h"

namespace engine::gl {
namespace {

constexpr unsigned kUnits = 2;
constexpr unsigned kAttributes = 3;

// The start values must equal what a new context has after resetState(): a setter asked for a
// value that is already here does nothing.
struct State {
    Blend blend;         // as asked for
    Blend appliedBlend;  // as GL has it
    bool blending = true;
    unsigned attributes = 0;
    GLuint program = 0;
    GLuint textures[kUnits] = {};
    GLuint arrayBuffer = 0;
    Scissor scissor;
};
State state;

// Only ever rises, so whatever remembers an earlier context's number can't mistake a later context
// for it.
unsigned contextsSoFar = 0;
unsigned currentContext = 0;
int largestTexture = 0;
GLuint whiteMask = 0;

std::unordered_set<GLuint>& straightTextures() {
    static auto* const all = new std::unordered_set<GLuint>;  // textures die until the very end
    return *all;
}

Rect viewPixels(0, 0, 1, 1);
Rect drawablePixels(0, 0, 1, 1);
Size viewDesign{1, 1};

/// Takes over the wanted value; true when GL must be told.
template <class T>
bool changes(T& current, const T& wanted) {
    if (current == wanted) return false;
    // Must come before the assignment, while GL and the mirror still hold the old value.
    Batch::flush();
    current = wanted;
    return currentContext != 0;
}

Blend premultipliedForm(Blend blend) {
    // The colour already contains its alpha. Multiplying again would darken it: half-transparent
    // white is stored as 0.5 and would add only 0.25.
    if (blend.source == GL_SRC_ALPHA) blend.source = GL_ONE;
    return blend;
}

void switchOn(GLenum what, bool on) {
    if (on)
        glEnable(what);
    else
        glDisable(what);
}

void applyView() {
    glViewport(static_cast<GLint>(std::lround(drawablePixels.minX())),
               static_cast<GLint>(std::lround(drawablePixels.minY())),
               static_cast<GLsizei>(std::lround(drawablePixels.size.width)),
               static_cast<GLsizei>(std::lround(drawablePixels.size.height)));
}

/// A clip may be "everything": far beyond what an int holds.
int toPixel(float value) { return static_cast<int>(std::lround(std::clamp(value, -1e6f, 1e6f))); }

GLuint makeWhiteTexture() {
    const std::uint8_t white[4] = {255, 255, 255, 255};
    GLuint name = 0;
    glGenTextures(1, &name);
    // The texture is made on unit 1 and stays bound there. That fits a fresh mirror, where 0 on
    // unit 1 stands for this texture.
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, name);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);  // it has no smaller levels
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, white);
    glActiveTexture(GL_TEXTURE0);
    return name;
}

Scissor intersection(const Scissor& a, const Scissor& b) {
    const int left = std::max(a.x, b.x);
    const int bottom = std::max(a.y, b.y);
    const int right = std::min(a.x + a.width, b.x + b.width);
    const int top = std::min(a.y + a.height, b.y + b.height);
    // Boxes that don't meet become empty: x 0 to 10 and x 20 to 25 give left 20 and right 10, so
    // the width is 0 and not -10.
    return {true, left, bottom, std::max(0, right - left), std::max(0, top - bottom)};
}

}  // namespace

void (*onDefaultsSet)() = nullptr;

void setBlend(Blend blend) {
    // Kept even when GL needs no call, so that blend() returns the spelling that was given.
    state.blend = blend;
    const Blend wanted = premultipliedForm(blend);
    if (changes(state.appliedBlend, wanted)) glBlendFunc(wanted.source, wanted.destination);
}

Blend blend() { return state.blend; }

void enableBlending(bool on) {
    if (changes(state.blending, on)) switchOn(GL_BLEND, on);
}

void enableAttributes(unsigned bits) {
    Batch::flush();  // it enables its own
    // Worked out after the flush, which may have altered the mirror. From bits 011 to 111 the
    // difference is 100, so only index 2 is switched.
    const unsigned changed = bits ^ state.attributes;
    if (!changes(state.attributes, bits)) return;
    for (GLuint index = 0; index < kAttributes; ++index) {
        if (!(changed >> index & 1)) continue;
        if (bits >> index & 1)
            glEnableVertexAttribArray(index);
        else
            glDisableVertexAttribArray(index);
    }
    // With its array off, the attribute has this constant for each vertex.
    if (!(bits >> kColorAttribute & 1)) glVertexAttrib4f(kColorAttribute, 1, 1, 1, 1);
}

void useProgram(GLuint program) {
    // Flushes even when the program stays the same, because the callers go on to change its
    // uniforms.
    Batch::flush();
    if (changes(state.program, program)) glUseProgram(program);
}

void bindTexture(GLuint texture, unsigned unit) {
    assert(unit < kUnits);
    if (!changes(state.textures[unit], texture)) return;
    if (unit == 0) {
        glBindTexture(GL_TEXTURE_2D, texture);
        return;
    }
    glActiveTexture(GL_TEXTURE0 + unit);
    // The mirror keeps 0 while GL gets the white texture.
    glBindTexture(GL_TEXTURE_2D, texture ? texture : whiteMask);
    glActiveTexture(GL_TEXTURE0);
}

void markStraight(GLuint texture) { straightTextures().insert(texture); }

bool isStraight(GLuint texture) { return straightTextures().contains(texture); }

void bindArrayBuffer(GLuint buffer) {
    if (changes(state.arrayBuffer, buffer)) glBindBuffer(GL_ARRAY_BUFFER, buffer);
}

void deleteTexture(GLuint texture) {
    if (texture == 0 || !currentContext) return;
    Batch::flush();
    // The mirror must forget the name. If GL gave it to a new texture, binding that one would be
    // skipped as already done.
    for (unsigned unit = 0; unit < kUnits; ++unit)
        if (texture == state.textures[unit]) bindTexture(0, unit);
    glDeleteTextures(1, &texture);
    straightTextures().erase(texture);
}

void deleteArrayBuffer(GLuint buffer) {
    if (buffer == 0 || !currentContext) return;
    Batch::flush();
    // GL unbinds a deleted buffer by itself, so correcting the mirror is enough. Textures take the
    // longer way because unit 1 must return to white.
    if (buffer == state.arrayBuffer) state.arrayBuffer = 0;
    glDeleteBuffers(1, &buffer);
}

void setScissor(const Scissor& scissor) {
    // Read now, since changes() overwrites it.
    const bool wasOn = state.scissor.on;
    if (!changes(state.scissor, scissor)) return;
    if (scissor.on != wasOn) switchOn(GL_SCISSOR_TEST, scissor.on);
    glScissor(scissor.x, scissor.y, std::max(0, scissor.width), std::max(0, scissor.height));
}

Scissor scissor() { return state.scissor; }

void setView(const Rect& pixels, const Size& design) { setView(pixels, design, pixels); }

void setView(const Rect& pixels, const Size& design, const Rect& drawable) {
    Batch::flush();
    viewPixels = pixels;
    viewDesign = design;
    drawablePixels = drawable;
    // Without a context the rectangles are just kept; resetState() applies them later.
    if (currentContext) applyView();
}

Point pixelsPerUnit() { return {viewPixels.size.width / viewDesign.width, viewPixels.size.height / viewDesign.height}; }

Scissor inPixels(const Rect& rect) {
    const Point scale = pixelsPerUnit();
    // Edges are rounded, not sizes, so rectangles that touch in the design touch in pixels too.
    // With the view at x 100 and scale 2, a rectangle from 10 to 30 gives left 120, right 160 and
    // width 40.
    const int left = toPixel(viewPixels.minX() + rect.minX() * scale.x);
    const int bottom = toPixel(viewPixels.minY() + rect.minY() * scale.y);
    const int right = toPixel(viewPixels.minX() + rect.maxX() * scale.x);
    const int top = toPixel(viewPixels.minY() + rect.maxY() * scale.y);
    return {true, left, bottom, std::max(0, right - left), std::max(0, top - bottom)};
}

Scissor within(const Scissor& outer, const Rect& rect) {
    return outer.on ? intersection(outer, inPixels(rect)) : inPixels(rect);
}

unsigned context() { return currentContext; }

int maxTextureSize() { return largestTexture; }

void resetState() {
    currentContext = ++contextsSoFar;
    state = {};
    straightTextures().clear();
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largestTexture);
    // Rows are packed without padding. GL's default of 4 would expect a row of three one-byte
    // pixels to take four bytes.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glEnable(GL_BLEND);
    glBlendFunc(state.appliedBlend.source, state.appliedBlend.destination);
    glVertexAttrib4f(kColorAttribute, 1, 1, 1, 1);
    whiteMask = makeWhiteTexture();
    applyView();
    // Last, so that the hook finds the context number and all defaults in place.
    if (onDefaultsSet) onDefaultsSet();
}

void forgetContext() {
    // Set to 0 before the flush, which thereby finds no context to draw in.
    currentContext = 0;
    largestTexture = 0;
    Batch::flush();  // drops what waits
}

}  // namespace engine::gl

namespace engine {

ClipScope::ClipScope(const Rect& designRect) : outer_(gl::scissor()) { gl::setScissor(gl::within(outer_, designRect)); }

ClipScope::~ClipScope() { gl::setScissor(outer_); }

}  // namespace engine

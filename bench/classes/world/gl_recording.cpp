/*
 * Defines glDrawElements in the program itself, so that the engine's draws arrive here and are
 * passed on, dropped or recorded, as GLRecording::draws says. A recorded draw keeps the GL state
 * found at the call and a copy of its quads. replay() issues the list again and goes straight to
 * the driver, so it never records itself.
 */
#include "bench/classes/world/gl_recording.h"

#include <dlfcn.h>

#include "engine/gl/state.h"

namespace {

void drawByDriver(GLenum mode, GLsizei count, GLenum type, const void* indices) {
    // RTLD_NEXT finds the definition that comes after this one; a call by name would end up here
    // again. The lookup is done once, at the first draw.
    static const auto driver = reinterpret_cast<decltype(&glDrawElements)>(dlsym(RTLD_NEXT, "glDrawElements"));
    driver(mode, count, type, indices);
}

GLRecording::Draw presentDraw(GLsizei count, const void* indices) {
    GLRecording::Draw draw;
    draw.indices = indices;
    glGetIntegerv(GL_CURRENT_PROGRAM, &draw.program);
    glGetIntegerv(GL_BLEND_SRC_RGB, &draw.blend[0]);
    glGetIntegerv(GL_BLEND_DST_RGB, &draw.blend[1]);
    GLint active = 0;
    glGetIntegerv(GL_ACTIVE_TEXTURE, &active);
    // Asking for a unit's texture means making that unit active, so the engine's own choice is put
    // back afterwards.
    for (const GLenum unit : {0, 1}) {
        glActiveTexture(GL_TEXTURE0 + unit);
        glGetIntegerv(GL_TEXTURE_BINDING_2D, &draw.textures[unit]);
    }
    glActiveTexture(static_cast<GLenum>(active));
    void* first = nullptr;
    // The position pointer is taken as the address of the first quad in the program's memory. With
    // six indices to a quad, a count of 600 copies 100 quads, which later changes to that memory
    // can't touch.
    glGetVertexAttribPointerv(engine::gl::kPositionAttribute, GL_VERTEX_ATTRIB_ARRAY_POINTER, &first);
    draw.quads.assign(static_cast<engine::Quad*>(first), static_cast<engine::Quad*>(first) + count / 6);
    return draw;
}

/// Sets what differs from the draw before.
void prepareDraw(const GLRecording::Draw& draw, const GLRecording::Draw& before) {
    using engine::Vertex;
    if (draw.program != before.program) glUseProgram(static_cast<GLuint>(draw.program));
    if (draw.blend[0] != before.blend[0] || draw.blend[1] != before.blend[1])
        glBlendFunc(static_cast<GLenum>(draw.blend[0]), static_cast<GLenum>(draw.blend[1]));
    for (const GLenum unit : {1, 0}) {
        if (draw.textures[unit] == before.textures[unit]) continue;
        glActiveTexture(GL_TEXTURE0 + unit);
        glBindTexture(GL_TEXTURE_2D, static_cast<GLuint>(draw.textures[unit]));
    }
    // Set for each draw without comparing, because each has its quads in a vector of its own.
    const Vertex& first = draw.quads.front().corners[0];
    glVertexAttribPointer(engine::gl::kPositionAttribute, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), &first.x);
    glVertexAttribPointer(engine::gl::kColorAttribute, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), &first.r);
    glVertexAttribPointer(engine::gl::kTexCoordAttribute, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), &first.u);
}

}  // namespace

extern "C" void glDrawElements(GLenum mode, GLsizei count, GLenum type, const void* indices) {
    if (GLRecording::draws == GLRecording::Draws::Record) GLRecording::recorded.push_back(presentDraw(count, indices));
    if (GLRecording::draws != GLRecording::Draws::Drop) drawByDriver(mode, count, type, indices);
}

/// It begins and ends in the state of the last draw, which is the one that the engine knows.
void GLRecording::replay() {
    GLint active = 0;
    glGetIntegerv(GL_ACTIVE_TEXTURE, &active);
    glClear(GL_COLOR_BUFFER_BIT);
    // GL is still in the state of the last recorded draw, so the first one is compared with that.
    // At least one draw must have been recorded.
    const Draw* before = &recorded.back();
    for (const Draw& draw : recorded) {
        prepareDraw(draw, *before);
        drawByDriver(GL_TRIANGLES, static_cast<GLsizei>(draw.quads.size() * 6), GL_UNSIGNED_SHORT, draw.indices);
        before = &draw;
    }
    glActiveTexture(static_cast<GLenum>(active));
}

/*
 * Opens one hidden SDL window with an OpenGL ES 2 context on first use and lends it to each test.
 * The constructor makes that context current again if another took its place, sets the director's
 * view, then lets prepare() reset view, scissor, blending, matrices and batch counts. Window and
 * context outlive the fixtures, so other GL state that a test changes stays changed for the next
 * one.
 */
#include "tests/support/gl_surface.h"

#include <SDL.h>

#include <stdexcept>

#include "engine/gl/batch.h"
#include "engine/gl/matrix.h"
#include "engine/gl/state.h"
#include "engine/gl/surface.h"
#include "engine/run/director.h"

namespace {

constexpr int kLargestSide = 1280;

// One window and context serve all tests, for a new context compiles its shaders anew. Each test uses the lower left
// part that it asks for.
SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;

template <class T>
T* orThrow(T* made) {
    return made ? made : throw std::runtime_error(SDL_GetError());
}

void openContext() {
    context = orThrow(SDL_GL_CreateContext(window));
    engine::restoreGL();
}

void openWindow() {
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    // SDL reads these attributes when it creates the window and the context, so they must be set
    // before both.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    window = orThrow(SDL_CreateWindow("test", 0, 0, kLargestSide, kLargestSide, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN));
    openContext();
}

void setDirectorView(const engine::Size& size) {
    engine::Director::get().setSurfaceSize(size);
    engine::Director::get().setViewPort(size, 2, 1);
}

}  // namespace

GLSurface::GLSurface(int width, int height) : width_(width), height_(height) {
    if (!window) openWindow();
    if (SDL_GL_GetCurrentContext() != context) {  // a test of the host had one of its own
        SDL_GL_MakeCurrent(window, context);
        engine::restoreGL();
    }
    setDirectorView({static_cast<float>(width), static_cast<float>(height)});
    prepare();
}

GLSurface::~GLSurface() { setDirectorView({960, 640}); }  // as at start

void GLSurface::prepare() {
    const engine::Size size{static_cast<float>(width_), static_cast<float>(height_)};
    engine::gl::setView({{}, size}, size);
    engine::gl::setScissor({});
    engine::gl::setBlend({});
    engine::setProjectionMatrix(engine::Matrix4::orthographic(0, size.width, 0, size.height, -1024, 1024));
    engine::loadMatrix({});
    clear();
    engine::Batch::resetCounts();
}

void GLSurface::clear(engine::Color4 color) {
    // Draws still waiting in the batch go out first; flushed later, they would land on top of the
    // cleared surface.
    engine::Batch::flush();
    glClearColor(color.r / 255.0f, color.g / 255.0f, color.b / 255.0f, color.a / 255.0f);
    glClear(GL_COLOR_BUFFER_BIT);
}

engine::Ref<engine::Image> GLSurface::picture() const { return engine::readSurface(width_, height_); }

void GLSurface::destroyAndRestoreContext() {
    // The window stays, only its context is replaced. A new context starts with GL's default
    // state, so prepare() has to run again.
    engine::dropGL();
    SDL_GL_DeleteContext(context);
    openContext();
    prepare();
}

engine::Color4 pixelAt(const engine::Image& image, int x, int y) {
    if (x < 0 || y < 0 || x >= image.width() || y >= image.height()) return {0, 0, 0, 0};
    // Four bytes a pixel, rows without padding: in a picture 256 wide, x 3, y 2 starts at byte (2
    // * 256 + 3) * 4 = 2060.
    const std::uint8_t* const pixel = image.pixels() + (std::size_t(y) * image.width() + x) * 4;
    return {pixel[0], pixel[1], pixel[2], pixel[3]};
}

/*
 * Opens a hidden SDL window with an OpenGL ES 2 context, prepares the engine's GL state on it and
 * takes both down again in reverse order. A failure throws from the constructor, so an existing
 * object has a context.
 */
#pragma once

#include <SDL.h>

#include <stdexcept>

#include "engine/gl/matrix.h"
#include "engine/gl/state.h"
#include "engine/gl/surface.h"

/// A hidden window with a GL surface on which one unit is one pixel and y points down, while it lives.
class GLWindow {
  public:
    GLWindow(int width, int height) {
        SDL_InitSubSystem(SDL_INIT_VIDEO);
        // Attributes count only for windows created afterwards.
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        window_ = SDL_CreateWindow("bench", 0, 0, width, height, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
        context_ = window_ ? SDL_GL_CreateContext(window_) : nullptr;
        if (!context_) throw std::runtime_error(SDL_GetError());
        engine::restoreGL();
        const engine::Size size{static_cast<float>(width), static_cast<float>(height)};
        engine::gl::setView({{}, size}, size);
        // Bottom is the height and top is 0, which makes y point down.
        engine::setProjectionMatrix(engine::Matrix4::orthographic(0, size.width, size.height, 0, -1, 1));
    }
    ~GLWindow() {
        // The engine lets go of GL while the context still exists.
        engine::dropGL();
        SDL_GL_DeleteContext(context_);
        SDL_DestroyWindow(window_);
    }
    GLWindow(const GLWindow&) = delete;
    GLWindow& operator=(const GLWindow&) = delete;

  private:
    SDL_Window* window_;
    SDL_GLContext context_;
};

#pragma once

#include <GLES2/gl2.h>

#include <cstdint>
#include <vector>

#include "engine/gl/batch.h"

/// Stands between the program and the driver's glDrawElements.
struct GLRecording {
    enum class Draws { Pass, Drop, Record };
    inline static Draws draws = Draws::Pass;

    /// The draws that were recorded, with plain GL calls and nothing else.
    static void replay();

    struct Draw {
        GLint program = 0;
        GLint textures[2] = {};
        GLint blend[2] = {};
        std::vector<engine::Quad> quads;
        const void* indices = nullptr;  // the batch's, which stay
    };
    inline static std::vector<Draw> recorded;
};

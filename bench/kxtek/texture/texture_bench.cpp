/*
 * Times the loading of a packed ETC1 picture and its mask through CCTexture2DExt, then the same
 * file read, inflated and uploaded with zlib and GL alone. container() makes the bytes, PackedFile
 * writes them once, and both benchmarks read that one file. The fixed offsets in the second
 * benchmark mirror the layout that container() writes, so the two must change together.
 */
#include <benchmark/benchmark.h>
#include <zlib.h>

#include <cstring>
#include <filesystem>
#include <fstream>

#include "bench/support/made_files.h"
#include "engine/files/package.h"
#include "engine/gl/surface.h"
#include "kxtek/texture/texture_2d_ext.h"

// A packed picture of 1024 x 1024 with its mask, loaded by name, beside zlib and GL alone.

namespace {

constexpr u32 kSide = 1024;
// ETC1 stores 4 x 4 pixels in 8 bytes, half a byte a pixel: 1024 * 1024 / 2 = 524288 bytes.
constexpr u32 kBlocks = kSide * kSide / 2;
constexpr GLenum kEtc1 = 0x8D64;

/// Blocks that compress by half, as drawn pictures do.
std::string blocks(u32 seed) {
    std::string data(kBlocks, '\0');
    for (std::size_t i = 0; i < data.size(); i += 8) {
        // Four bytes of each block come from this generator and four stay zero, which lets zlib
        // shrink them. Seed 1 gives 1015568748 for the first block.
        seed = seed * 1664525 + 1013904223;
        std::memcpy(&data[i], &seed, 4);
    }
    return data;
}

std::string container() {
    // The head takes 8 + 4 + 4 + 1 + 4 = 21 bytes.
    std::string body = std::string("KXR\0\0\0\0\0", 8) + raw(kSide) + raw(kSide) + '\1' + raw(2);
    for (const char* tag : {"ETC1", "ETCA"}) {
        // The identifier of 12 bytes, 13 fields of 4 and the data size make 68 bytes before the
        // blocks.
        const std::string ktx = "\xABKTX 11\xBB\r\n\x1A\n" + raw(0x04030201) + raw(0) + raw(1) + raw(0) + raw(kEtc1) +
                                raw(GL_RGB) + raw(kSide) + raw(kSide) + raw(0) + raw(0) + raw(1) + raw(1) + raw(0) +
                                raw(kBlocks) + blocks(1);
        body += tag + std::string(13, '\0') + raw(static_cast<u32>(ktx.size())) + ktx;
    }
    std::string packed(compressBound(body.size()), '\0');
    // Goes in as the room available and comes back as the packed length, by which the string is
    // cut.
    uLongf size = packed.size();
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(body.data()), body.size());
    return raw(0) + raw(static_cast<u32>(body.size())) + packed.substr(0, size);
}

/// The container as "save://a.kxr".
class PackedFile {
  public:
    PackedFile() {
        engine::setWritableFolder(folder_.path());
        std::ofstream(path(), std::ios::binary) << container();
    }
    [[nodiscard]] static std::string path() { return engine::writableFolder() + "a.kxr"; }

  private:
    ScratchFolder folder_;
};

std::string prepared() {
    // Written at the first call, outside the timed loops, and removed when the program ends.
    static const PackedFile file;
    return PackedFile::path();
}

void loadPackedTexture(benchmark::State& state) {
    prepared();
    for (auto _ : state) {
        CCTexture2DExt texture(engine::PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE);
        if (!texture.initWithImageFile("save://a.kxr")) state.SkipWithError("no texture");
        glFinish();
    }
}
BENCHMARK(loadPackedTexture)->Unit(benchmark::kMillisecond);

void zlibAndGLAlone(benchmark::State& state) {
    const std::string path = prepared();
    for (auto _ : state) {
        std::string file(std::filesystem::file_size(path), '\0');
        std::ifstream(path, std::ios::binary).read(file.data(), static_cast<std::streamsize>(file.size()));
        // Only four bytes are copied in, so the rest of a wider uLongf must be zero already.
        uLongf size = 0;
        std::memcpy(&size, file.data() + 4, 4);
        auto* data = static_cast<Bytef*>(std::malloc(size));
        uncompress(data, &size, reinterpret_cast<const Bytef*>(file.data()) + 8, file.size() - 8);
        GLuint names[2];
        glGenTextures(2, names);
        for (u32 i = 0; i < 2; ++i) {
            glBindTexture(GL_TEXTURE_2D, names[i]);
            // The first picture's blocks start at 21 + 21 + 68 = 110, the second's 524377 bytes
            // later at 524487.
            glCompressedTexImage2D(GL_TEXTURE_2D, 0, kEtc1, kSide, kSide, 0, kBlocks,
                                   data + 21 + i * (21 + 68 + kBlocks) + 21 + 68);
        }
        glFinish();
        glDeleteTextures(2, names);
        std::free(data);
    }
    engine::restoreGL();  // it went past the state that the layer knows
}
BENCHMARK(zlibAndGLAlone)->Unit(benchmark::kMillisecond);

}  // namespace

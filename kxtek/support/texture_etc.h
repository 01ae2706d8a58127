#pragma once

#include <cstdio>
#include <vector>

#include "engine/gl/texture.h"
#include "kxtek/base/int_types.h"

/// The head of a KTX file behind its identifier, word by word.
struct KtxHeader {
    u8 identifier[12];
    u32 endianness;
    u32 glType;
    u32 glTypeSize;
    u32 glFormat;
    u32 glInternalFormat;
    u32 glBaseInternalFormat;
    u32 pixelWidth;
    u32 pixelHeight;
    u32 pixelDepth;
    u32 numberOfArrayElements;
    u32 numberOfFaces;
    u32 numberOfMipmapLevels;
    u32 bytesOfKeyValueData;
};

enum class KtxError { None = 0, Gl = 3, InvalidValue = 5, OutOfMemory = 7, UnknownFile = 9, UnsupportedTexture = 10 };

/// What the head says about the texture as a whole.
struct KtxTextureInfo {
    int dimensions = 0;  // an array counts as one more
    bool isCube = false;
    bool isCompressed = false;
    bool generateMipmaps = false;
    bool otherByteOrder = false;
};

/// Reads KTX 1.1 files, in practice ETC1 pictures. It points into the caller's data, which must live until the upload.
class CCTextureETC {
  public:
    bool decodeKTXData(const u8* data, u32 length);
    bool createETCTexture(engine::GLTexture& texture) const { return upload(texture) == KtxError::None; }

    [[nodiscard]] static engine::PixelFormat getFormat() { return engine::PixelFormat::ETC1; }

    /// Turns the head's words into this machine's order when the file has the other one.
    static KtxError _ktxCheckHeader(KtxHeader& header, KtxTextureInfo& info);
    // Turn the bytes of each word in place.
    static void _ktxSwapEndian16(void* words, std::size_t count);
    static void _ktxSwapEndian32(void* words, std::size_t count);

    // Only kept: nothing in the game calls these.
    [[nodiscard]] std::size_t levelCount() const { return levels_.size(); }
    /// Unpacks ETC1 in software, three bytes a pixel. InvalidValue when there are fewer blocks than the size needs.
    static KtxError _ktxUnpackETC(const u8* data, std::size_t size, std::vector<u8>& rgb, u32 width, u32 height);

  private:
    struct Level {
        const u8* data;
        u32 size;
    };
    KtxError upload(engine::GLTexture& texture) const;
    bool uploadPlain(engine::GLTexture& texture, int number, int width, int height, const Level& level) const;

    KtxHeader header_{};
    KtxTextureInfo info_;
    std::vector<Level> levels_;
};

namespace etcdec {
/// One block, given as its two big-endian words, into the picture at (x, y).
void decompressBlockDiffFlip(u32 high, u32 low, u8* rgb, int width, int height, int x, int y);
}  // namespace etcdec

// Big-endian words. The file forms return 1, or 0 at the end of the file.
void readBigEndian4byteWord(u32* out, const u8* bytes);
int read_big_endian_2byte_word(u16* out, std::FILE* file);
int read_big_endian_4byte_word(u32* out, std::FILE* file);

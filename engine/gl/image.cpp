/*
 * Decodes PNG and JPEG data into premultiplied RGBA images and writes images back as PNG with
 * straight colours. Each format has a reader on the stack that owns the library's structures and
 * the unfinished image: read fills the image or returns false, and the destructor cleans up in
 * both cases. Errors inside the libraries jump back into read, so setjmp has to come before the
 * first call there that can fail. Sizes are checked from the header, before pixels are allocated.
 */
#include "engine/gl/image.h"

#include <jpeglib.h>
#include <png.h>

#include <algorithm>
#include <cassert>
#include <csetjmp>
#include <cstring>
#include <memory>

// jerror.h needs the types of jpeglib.h.
#include <jerror.h>

#include "engine/files/deflate.h"

namespace engine {
namespace {

constexpr int kLargestSide = 8192;  // what a file may ask for

void premultiply(Image& image) {
    std::uint8_t* pixel = image.pixels();
    for (std::size_t left = std::size_t(image.width()) * image.height(); left > 0; --left, pixel += 4) {
        const unsigned alpha = pixel[3];
        // Opaque pixels would come out unchanged. Alpha 0 turns the colour to 0.
        if (alpha == 255) continue;
        for (int i = 0; i < 3; ++i) pixel[i] = static_cast<std::uint8_t>((pixel[i] * alpha + 127) / 255);
    }
}

// Both libraries report errors by a jump back to setjmp. What needs a destructor stands in these structures, outside
// the function that is left that way.

struct PngReader {
    png_structp png = nullptr;
    png_infop info = nullptr;
    const std::uint8_t* data;
    std::size_t left;
    std::unique_ptr<Image> image;
    std::vector<png_bytep> rows;

    PngReader(const std::uint8_t* bytes, std::size_t size) : data(bytes), left(size) {
        // If this fails, `png` and `info` stay null, and read returns false before it uses either.
        png = png_create_read_struct(
            PNG_LIBPNG_VER_STRING, nullptr, [](png_structp failed, png_const_charp) { png_longjmp(failed, 1); },
            [](png_structp, png_const_charp) {});
        if (png) info = png_create_info_struct(png);
    }
    ~PngReader() { png_destroy_read_struct(&png, &info, nullptr); }
    PngReader(const PngReader&) = delete;
    PngReader& operator=(const PngReader&) = delete;

    static void take(png_structp png, png_bytep target, std::size_t size) {
        auto& reader = *static_cast<PngReader*>(png_get_io_ptr(png));
        // png_error doesn't return, so nothing is copied from beyond the end of the data.
        if (size > reader.left) png_error(png, "cut");
        std::memcpy(target, reader.data, size);
        reader.data += size;
        reader.left -= size;
    }

    bool read() {
        if (!info || setjmp(png_jmpbuf(png))) return false;
        const std::size_t fileSize = left;
        png_set_read_fn(png, this, take);
        png_set_user_limits(png, kLargestSide, kLargestSide);
        png_read_info(png, info);
        const std::size_t height = png_get_image_height(png, info);
        // Row bytes are still those of the file's own format here. A small file whose header
        // claims more than it could unpack to is refused before memory is taken for it.
        if (height * png_get_rowbytes(png, info) / kBestDeflateRatio > fileSize) return false;
        // Asked before png_set_expand makes an alpha channel out of tRNS. The answer decides
        // whether decode premultiplies.
        const bool hasAlpha =
            (png_get_color_type(png, info) & PNG_COLOR_MASK_ALPHA) || png_get_valid(png, info, PNG_INFO_tRNS);
        // Together these turn every colour type into 8-bit RGBA, the 4 bytes a pixel that Image
        // holds. The filler 255 goes in where there is no alpha.
        png_set_expand(png);
        png_set_scale_16(png);
        png_set_gray_to_rgb(png);
        png_set_add_alpha(png, 255, PNG_FILLER_AFTER);
        png_set_interlace_handling(png);
        // From here on png_get_rowbytes counts the converted rows, width * 4, which the row
        // pointers below rely on.
        png_read_update_info(png, info);

        image = std::make_unique<Image>(static_cast<int>(png_get_image_width(png, info)), static_cast<int>(height));
        image->setHasAlpha(hasAlpha);
        rows.resize(height);
        for (std::size_t y = 0; y < height; ++y) rows[y] = image->pixels() + y * png_get_rowbytes(png, info);
        png_read_image(png, rows.data());
        png_read_end(png, nullptr);
        return true;
    }
};

struct JpegReader {
    jpeg_decompress_struct jpeg{};
    jpeg_error_mgr errors{};
    jpeg_progress_mgr progress{};
    std::jmp_buf failed;
    std::unique_ptr<Image> image;

    JpegReader() {
        jpeg.err = jpeg_std_error(&errors);
        // jpeg_create_decompress can already fail, and fail finds the jump buffer through this
        // pointer.
        jpeg.client_data = this;
        errors.error_exit = [](j_common_ptr info) { fail(info); };
        errors.emit_message = judge;
        errors.output_message = [](j_common_ptr) {};
    }
    ~JpegReader() { jpeg_destroy_decompress(&jpeg); }
    JpegReader(const JpegReader&) = delete;
    JpegReader& operator=(const JpegReader&) = delete;

    [[noreturn]] static void fail(j_common_ptr info) {
        std::longjmp(static_cast<JpegReader*>(info->client_data)->failed, 1);
    }
    /// The library fills in grey what a cut or damaged file lacks; for us that is a failure.
    static void judge(j_common_ptr info, int level) {
        // Negative levels are warnings, the others trace output. Warnings that aren't in the list
        // let decoding go on.
        if (level >= 0) return;
        for (const int damage :
             {JWRN_HIT_MARKER, JWRN_HUFF_BAD_CODE, JWRN_ARITH_BAD_CODE, JWRN_JPEG_EOF, JWRN_MUST_RESYNC})
            if (info->err->msg_code == damage) fail(info);
    }

    /// A picture has ten or so. Each goes over the whole of it, however short its data are.
    static void limitScans(j_common_ptr info) {
        constexpr int kMostScans = 300;
        if (reinterpret_cast<j_decompress_ptr>(info)->input_scan_number > kMostScans) fail(info);
    }

    bool read(const std::uint8_t* data, std::size_t size) {
        if (setjmp(failed)) return false;
        jpeg_create_decompress(&jpeg);
        jpeg.client_data = this;
        // Must follow the creation, which clears the structure.
        jpeg.progress = &progress;
        progress.progress_monitor = limitScans;
        jpeg_mem_src(&jpeg, data, size);
        jpeg_read_header(&jpeg, TRUE);
        if (jpeg.image_width > kLargestSide || jpeg.image_height > kLargestSide) return false;
        // libjpeg-turbo writes 255 as the fourth byte, so decode has nothing to premultiply.
        jpeg.out_color_space = JCS_EXT_RGBA;
        jpeg_start_decompress(&jpeg);
        image = std::make_unique<Image>(static_cast<int>(jpeg.output_width), static_cast<int>(jpeg.output_height));
        image->setHasAlpha(false);
        while (jpeg.output_scanline < jpeg.output_height) {
            JSAMPROW row = image->pixels() + std::size_t(jpeg.output_scanline) * jpeg.output_width * 4;
            jpeg_read_scanlines(&jpeg, &row, 1);
        }
        jpeg_finish_decompress(&jpeg);
        return true;
    }
};

}  // namespace

// The vector starts as zeros, which is transparent. The cast comes first so that the product isn't
// computed in int.
Image::Image(int width, int height) : width_(width), height_(height), pixels_(std::size_t(width) * height * 4) {
    assert(width >= 0 && height >= 0);
}

Image* Image::decode(const std::uint8_t* data, std::size_t size, Format format) {
    if (format == Format::Jpeg) {
        JpegReader reader;
        return reader.read(data, size) ? reader.image.release() : nullptr;
    }
    PngReader reader(data, size);
    if (!reader.read()) return nullptr;
    if (reader.image->hasAlpha()) premultiply(*reader.image);
    return reader.image.release();
}

bool Image::savePng(const std::string& path) const {
    const std::size_t channels = hasAlpha_ ? 4 : 3;
    std::vector<std::uint8_t> straight(pixels_.size() / 4 * channels);
    std::uint8_t* out = straight.data();
    for (std::size_t i = 0; i < pixels_.size(); i += 4, out += channels) {
        const unsigned alpha = pixels_[i + 3];
        std::copy_n(&pixels_[i], channels, out);
        if (alpha == 255) continue;
        for (std::size_t c = 0; c < 3; ++c) {
            // Divides by alpha with rounding: 100 at alpha 128 gives 25564 / 128 = 199. Alpha 0
            // gives 0 and avoids a division by zero. A colour above its alpha, such as 200 at 100,
            // gives 510 and is cut to 255.
            const unsigned value = alpha ? (pixels_[i + c] * 255u + alpha / 2) / alpha : 0;
            out[c] = static_cast<std::uint8_t>(std::min(value, 255u));
        }
    }
    png_image file{};
    file.version = PNG_IMAGE_VERSION;
    file.width = static_cast<png_uint_32>(width_);
    file.height = static_cast<png_uint_32>(height_);
    file.format = hasAlpha_ ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
    file.flags = PNG_IMAGE_FLAG_FAST;  // the game waits for it
    return png_image_write_to_file(&file, path.c_str(), 0, straight.data(), 0, nullptr) != 0;
}

}  // namespace engine

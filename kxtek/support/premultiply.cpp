/*
 * Changes raw pixels in place, either multiplying colour by alpha or swapping the first and third
 * byte of each four. Each format with alpha that is handled has its own case, and others pass
 * through unchanged. The loops stop at the last whole pixel, so spare bytes at the end are not
 * touched.
 */
#include "kxtek/support/premultiply.h"

#include <cstring>
#include <utility>

using engine::PixelFormat;

namespace {

// Adding 127 rounds to the nearest: 201 at alpha 128 gives (25728 + 127) / 255 = 101, where plain
// division gives 100.
u8 multiplied(u8 colour, u8 alpha) { return static_cast<u8>((colour * alpha + 127) / 255); }

/// For 16-bit formats: alpha in the lowest bits.
template <class Change>
void changeWords(std::vector<u8>& pixels, Change change) {
    for (std::size_t i = 0; i + 1 < pixels.size(); i += 2) {
        u16 pixel;
        // Copied, because a byte buffer need not be aligned for u16. The word is in the machine's
        // own byte order.
        std::memcpy(&pixel, &pixels[i], sizeof pixel);
        pixel = change(pixel);
        std::memcpy(&pixels[i], &pixel, sizeof pixel);
    }
}

}  // namespace

void premultiply(PixelFormat format, std::vector<u8>& pixels) {
    switch (format) {
        case PixelFormat::RGBA8888:
            // Full alpha is skipped, as it would change nothing.
            for (std::size_t i = 0; i + 3 < pixels.size(); i += 4)
                if (pixels[i + 3] != 255)
                    for (std::size_t channel = i; channel < i + 3; ++channel)
                        pixels[channel] = multiplied(pixels[channel], pixels[i + 3]);
            break;
        case PixelFormat::AI88:
            for (std::size_t i = 0; i + 1 < pixels.size(); i += 2) pixels[i] = multiplied(pixels[i], pixels[i + 1]);
            break;
        case PixelFormat::RGBA4444:
            changeWords(pixels, [](u16 pixel) {
                const int alpha = pixel & 15;
                int result = alpha;
                // Three colours of 4 bits lie above the alpha. Adding 7 rounds: 10 at alpha 8
                // gives (80 + 7) / 15 = 5.
                for (int shift = 4; shift < 16; shift += 4) result |= ((pixel >> shift & 15) * alpha + 7) / 15 << shift;
                return static_cast<u16>(result);
            });
            break;
        case PixelFormat::RGB5A1:
            // With a single alpha bit the product is either the pixel itself or all zeros.
            changeWords(pixels, [](u16 pixel) { return pixel & 1 ? pixel : u16{0}; });
            break;
        default:
            break;
    }
}

void swapRedAndBlue(std::vector<u8>& pixels) {
    for (std::size_t i = 0; i + 3 < pixels.size(); i += 4) std::swap(pixels[i], pixels[i + 2]);
}

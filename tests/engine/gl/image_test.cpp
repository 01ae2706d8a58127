/*
 * Checks the picture decoders with sound, cut, damaged and excessive files. Files are read as
 * bytes and decoded into premultiplied RGBA, and a refused file gives a null Ref. A PNG is written
 * from a generated picture, while the JPEGs lie beside the tests in the source folder.
 */
#include "engine/gl/image.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>
#include <iterator>
#include <random>

#include "tests/support/places.h"

namespace {

using engine::Image;
using engine::Ref;
using Bytes = std::vector<std::uint8_t>;

Bytes bytesOf(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

Ref<Image> decode(const Bytes& data, Image::Format format) {
    return Ref<Image>::adopt(Image::decode(data.data(), data.size(), format));
}

bool samePixels(const Image& a, const Image& b) {
    // The sizes come first, since std::equal takes the length from `a` and would read past the end
    // of a smaller `b`.
    return a.width() == b.width() && a.height() == b.height() &&
           std::equal(a.pixels(), a.pixels() + std::size_t(a.width()) * a.height() * 4, b.pixels());
}

/// Every channel and every alpha in it, premultiplied.
Ref<Image> translucent() {
    auto image = Ref<Image>::adopt(new Image(64, 16));
    // The 1024 pixels run through all 256 alphas four times. The factor i / 256 + c is at most 5,
    // so no channel exceeds its alpha, as premultiplied colour demands: the last pixel has 127,
    // 170 and 212 under an alpha of 255.
    for (int i = 0; i < 64 * 16; ++i) {
        std::uint8_t* const pixel = image->pixels() + i * 4;
        const int alpha = i % 256;
        for (int c = 0; c < 3; ++c) pixel[c] = static_cast<std::uint8_t>(alpha * (i / 256 + c) / 6);
        pixel[3] = static_cast<std::uint8_t>(alpha);
    }
    return image;
}

TEST(Image, KeepsItsPremultipliedPixelsThroughAPng) {
    const ScratchFolder folder;
    const Ref<Image> image = translucent();
    ASSERT_TRUE(image->savePng(folder.path() + "a.png"));
    const Ref<Image> again = decode(bytesOf(folder.path() + "a.png"), Image::Format::Png);
    ASSERT_TRUE(again);
    EXPECT_TRUE(again->hasAlpha());
    // A PNG stores straight colour, so saving divides by alpha and loading multiplies again. Both
    // must round so that each value returns exactly, even at the smallest alphas.
    EXPECT_TRUE(samePixels(*again, *image));
}

TEST(Image, GivesUpOnEndlessScans) {
    const Bytes file = bytesOf(sourceFolder() + "/tests/engine/gl/checks_progressive.jpg");
    constexpr std::uint8_t kStartOfScan[] = {0xFF, 0xDA};
    const auto scan = std::search(file.begin(), file.end(), std::begin(kStartOfScan), std::end(kStartOfScan));
    // Finds the marker that ends the first scan. Inside compressed data a 0xFF is followed by a
    // zero, so any other byte after it means a marker; the search starts behind the scan's own.
    const auto next = std::adjacent_find(scan + 2, file.end(), [](auto a, auto b) { return a == 0xFF && b != 0; });
    ASSERT_LT(next, file.end());
    // Repeats the first scan of a progressive file, which costs decoding time at little size. A
    // hundred scans must still be accepted and 400 refused, so the limit has to lie between.
    for (const auto& [count, good] : {std::pair(100, true), std::pair(400, false)}) {
        Bytes repeated(file.begin(), scan);
        for (int i = 0; i < count; ++i) repeated.insert(repeated.end(), scan, next);
        // Appends the rest of the file, with its remaining scans, so that only the number of scans
        // is unusual.
        repeated.insert(repeated.end(), next, file.end());
        EXPECT_EQ(bool(decode(repeated, Image::Format::Jpeg)), good) << count;
    }
}

TEST(Image, RefusesCutFilesAndSurvivesDamagedOnes) {
    const ScratchFolder folder;
    ASSERT_TRUE(translucent()->savePng(folder.path() + "a.png"));
    const std::string jpegs = sourceFolder() + "/tests/engine/gl/";
    const struct {
        std::string path;
        Image::Format format;
        int width;
    } kFiles[] = {
        {folder.path() + "a.png", Image::Format::Png, 64},
        {jpegs + "checks.jpg", Image::Format::Jpeg, 24},
        {jpegs + "checks_progressive.jpg", Image::Format::Jpeg, 24},
    };
    // The fixed seed gives the same damage in every run, so a failure can be repeated.
    std::mt19937 random(7);
    for (const auto& file : kFiles) {
        const Bytes whole = bytesOf(file.path);
        const Ref<Image> image = decode(whole, file.format);
        ASSERT_TRUE(image) << file.path;
        EXPECT_EQ(image->width(), file.width);
        // Tries each shorter length, from no bytes at all to all but the last one. ASSERT stops at
        // the first failure.
        for (std::size_t size = 0; size < whole.size(); ++size)
            ASSERT_FALSE(decode({whole.begin(), whole.begin() + size}, file.format)) << file.path << " cut at " << size;
        for (int round = 0; round < 2000; ++round) {
            Bytes damaged = whole;
            // Up to three bytes change: two hits may fall on one place, and a new value may equal
            // the old. A result is therefore allowed, but a PNG that still decodes must show the
            // same picture.
            for (int i = 0; i < 3; ++i) damaged[random() % damaged.size()] = static_cast<std::uint8_t>(random());
            const Ref<Image> result = decode(damaged, file.format);  // the sanitizers judge
            // A PNG's check sums leave no room for another picture.
            if (result && file.format == Image::Format::Png) ASSERT_TRUE(samePixels(*result, *image));
        }
    }
}

}  // namespace

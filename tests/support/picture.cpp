/*
 * Compares a picture with its kept PNG, pixel by pixel, and describes the first fault in words. An
 * empty description means success; otherwise the new picture is saved for a look and the failure
 * message names both files.
 */
#include "tests/support/picture.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <vector>

#include "tests/support/places.h"

namespace {

using engine::Image;
using engine::Ref;

Ref<Image> readPng(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    // A file that can't be opened gives no bytes here; looksLike() reports a null image as a
    // missing kept picture.
    const std::vector<char> data{std::istreambuf_iterator<char>(file), {}};
    return Ref<Image>::adopt(
        Image::decode(reinterpret_cast<const std::uint8_t*>(data.data()), data.size(), Image::Format::Png));
}

/// How the two differ; empty when they look alike.
std::string difference(const Image& a, const Image& b, int tolerance) {
    // Sizes must match before the loop below, which walks both pixel arrays with one index.
    if (a.width() != b.width() || a.height() != b.height())
        return "is " + std::to_string(a.width()) + " x " + std::to_string(a.height()) + " pixels, not " +
               std::to_string(b.width()) + " x " + std::to_string(b.height());
    std::size_t different = 0;
    std::size_t first = 0;
    const std::size_t pixels = std::size_t(a.width()) * a.height();
    for (std::size_t i = 0; i < pixels; ++i) {
        int most = 0;
        for (std::size_t c = i * 4; c < i * 4 + 4; ++c) most = std::max(most, std::abs(a.pixels()[c] - b.pixels()[c]));
        // The worst channel decides: differences of 0, 2, 5 and 0 exceed a tolerance of 4. The
        // count rises only for such pixels, and the first of them is remembered.
        if (most > tolerance && different++ == 0) first = i;
    }
    if (different == 0) return "";
    return "differs in " + std::to_string(different) + " pixels, the first at x " + std::to_string(first % a.width()) +
           ", y " + std::to_string(first / a.width());
}

}  // namespace

testing::AssertionResult looksLike(const Image& picture, const std::string& keptFile, int tolerance) {
    const std::string kept = sourceFolder() + "/tests/" + keptFile;
    const Ref<Image> expected = readPng(kept);
    const std::string fault = expected ? difference(picture, *expected, tolerance) : "has no kept picture";
    if (fault.empty()) return testing::AssertionSuccess();
    // Only the file's name is kept: "engine/gl/blending.png" becomes "blending.new.png", so kept
    // pictures of the same name in different folders overwrite each other's output.
    const std::string written = std::filesystem::path(kept).stem().string() + ".new.png";
    const bool saved = picture.savePng(written);
    return testing::AssertionFailure() << keptFile << " " << fault << "; " << (saved ? "see " : "can't write ")
                                       << std::filesystem::absolute(written).string();
}

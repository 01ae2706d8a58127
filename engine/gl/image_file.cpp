/*
 * Picks the decoder by the ending of a file's name, wraps the result in a Ref that takes over its
 * one count, and reports a failure to the hook if one is set.
 */
#include "engine/gl/image_file.h"

#include <cctype>

namespace engine {
namespace {

Image::Format formatByEnding(const std::string& name) {
    const std::size_t dot = name.rfind('.');
    if (dot == std::string::npos) return Image::Format::Png;
    std::string ending = name.substr(dot);
    // The inner cast matters: std::tolower is undefined for most negative values.
    for (char& c : ending) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    return ending == ".jpg" || ending == ".jpeg" ? Image::Format::Jpeg : Image::Format::Png;
}

}  // namespace

void (*onDamagedPicture)(const std::string& fileName) = nullptr;

Ref<Image> decodeImageFile(const std::string& name, const std::uint8_t* data, std::size_t size) {
    const auto image = Ref<Image>::adopt(Image::decode(data, size, formatByEnding(name)));
    if (!image && onDamagedPicture) onDamagedPicture(name);
    return image;
}

}  // namespace engine

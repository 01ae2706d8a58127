#pragma once

#include <cstddef>
#include <cstdint>
#include <string>

#include "engine/gl/image.h"

namespace engine {

/// Image::decode for a file's content: as JPEG or PNG, by the ending of its name. onDamagedPicture hears when it fails.
[[nodiscard]] Ref<Image> decodeImageFile(const std::string& name, const std::uint8_t* data, std::size_t size);

/// Hears the name of each file that holds no picture, on any thread. Set once at start.
extern void (*onDamagedPicture)(const std::string& fileName);

}  // namespace engine

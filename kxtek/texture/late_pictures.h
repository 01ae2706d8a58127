#pragma once

#include <optional>
#include <string>

#include "engine/base/geometry.h"

namespace engine {
class Texture;
}  // namespace engine

// Decoding a large picture, or the icons of a whole panel, takes longer than a frame has. While a map is played,
// workers do it: what shows the picture has its size at once, and is drawn when it has come, mostly in the next frame.
// GL thread.

void setLatePictures(bool on);  // off at start

/// While one lives, pictures load at once: those that take the place of something seen, answer a finger or play by the
/// clock.
class PicturesAtOnce {
  public:
    explicit PicturesAtOnce(bool on = true);  // false changes nothing
    ~PicturesAtOnce();
    PicturesAtOnce(const PicturesAtOnce&) = delete;
    PicturesAtOnce& operator=(const PicturesAtOnce&) = delete;

  private:
    bool before_;
};

/// In pixels, when the file is a picture that is to come late. Nothing for packed ones and those smaller than an icon,
/// which load at once, and for files that are missing or no pictures.
[[nodiscard]] std::optional<engine::Size> sizeOfLatePicture(const std::string& file);
/// Gives the texture its size now and its picture later. False, and nothing happens, when it isn't to come late or had
/// a picture before.
bool fillLater(const std::string& file, engine::Texture& texture);

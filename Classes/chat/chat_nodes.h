#pragma once

#include <memory>
#include <string>

#include "engine/base/geometry.h"
#include "kxtek/ui/base_rect.h"

class KXTextShow;

namespace engine {
class Sprite;
}

// What the chat's components are made of. Pictures are named as "liaotian1/h1"; nodes are in the pool, and never null.

[[nodiscard]] std::string chatPicture(const std::string& name);
/// Upright where y points down: the anchor (0, 1) is its upper left corner. Empty without its picture.
[[nodiscard]] engine::Sprite* chatSprite(const std::string& file, const engine::Point& anchor,
                                         const engine::Point& position);
/// Frames of one picture share its texture.
[[nodiscard]] std::unique_ptr<UIBaseRect> chatFrame(const std::string& name, UIBaseStyle style, u16 clipSize);
/// Empty rich text of a width; with 0 that of the screen.
[[nodiscard]] KXTextShow* chatText(float width);

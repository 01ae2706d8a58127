#pragma once

#include <string>

#include "Classes/items/item_slots.h"
#include "Classes/ui/kit/digits.h"
#include "Classes/ui/kit/widget.h"

namespace engine {
class Sprite;
}  // namespace engine
class KXBlinkSkill;

/// The pictures and effects that the towers' panels share. Nodes come in the pool, upright where y points down.
namespace towers {

constexpr DigitFont kFloorDigits{"res://pelkui/res/picture/pata/shuizi2.png", 31, 37};

/// A picture below "pelkui/res/picture", not turned over. Null when there is none.
[[nodiscard]] engine::Sprite* loadPicture(const std::string& name);
[[nodiscard]] std::string iconFile(int iconId);
[[nodiscard]] std::string qualityFrameFile(int quality);
/// Stretches a picture over the canvas, where it fades in after a while. Null without either.
engine::Sprite* fadeInPicture(Widget canvas, const std::string& file, int tag, float wait, float seconds);

/// A prize in its slot, where a tap opens its detail. Guides know the tap as "c".
void showPrize(Widget slot, const Reward& prize);
/// The widget comes from this x to its place.
void slideIn(Widget widget, float fromX, float seconds);

/// The effect of this name below "uieffect", which plays once.
[[nodiscard]] KXBlinkSkill* makeFlash(const std::string& name, const engine::Point& at);

/// A green line among the travelling notices.
void announce(const Text& text);

}  // namespace towers

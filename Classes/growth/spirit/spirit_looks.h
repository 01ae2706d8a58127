#pragma once

#include "Classes/growth/spirit/fight_sprite_data.h"
#include "Classes/ui/kit/widget.h"

/// What the war spirit's panel and its pop-up share.
namespace spiritLooks {

inline constexpr u16 kSkillUpgraded = 0x7C05;
inline constexpr u32 kLollipop = 200104;

[[nodiscard]] Text createLevelString(SpiritLevel level);
[[nodiscard]] Text requirement(SpiritLevel level);
[[nodiscard]] s64 countInBag(u32 templateId);

void showSkillIcon(Widget canvas, const FightSpriteSkill& skill);
/// The material of a skill's upgrade in "jinbiicons", and its counts in "jinbixiaohao".
void showSkillCost(Widget surface, const FightSpriteSkill& skill, bool neededFirst);

}  // namespace spiritLooks

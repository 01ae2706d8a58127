#pragma once

#include "Classes/growth/spirit/fight_sprite_data.h"
#include "Classes/ui/kit/widget.h"

/// What the war spirit's panel and its pop-up share.
namespace spiritLooks {

inline constexpr u16 kSkillUpgraded = 0x7C05;

[[nodiscard]] Text createLevelString(SpiritLevel level);
[[nodiscard]] Text requirement(SpiritLevel level);
[[nodiscard]] s64 allItemNum(u32 templateId);  // in the bag

/// Of a description or an effect, which the server writes in markup.
void showProse(Widget canvas, const Text& text, const RichTextStyle& style = {});
void showSkillIcon(Widget canvas, const FightSpriteSkill& skill);
/// The material of a skill's upgrade in "jinbiicons", and its counts in "jinbixiaohao".
void showSkillCost(Widget surface, const FightSpriteSkill& skill, bool neededFirst);

}  // namespace spiritLooks

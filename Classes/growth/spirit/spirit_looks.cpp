/*
 * Turns spirit levels, skill icons and upgrade costs into texts and pictures on widgets that the
 * caller hands in; the only thing it looks up is the count in the bag.
 */
#include "Classes/growth/spirit/spirit_looks.h"

#include "Classes/growth/growth_looks.h"
#include "Classes/items/bag/bag_watch.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/text/kx_text_show.h"

namespace spiritLooks {
namespace {

constexpr TextId kStageAndStar{25, 5};
constexpr TextId kNeedsLevel{25, 8};
constexpr TextId kNoUpgrade{25, 30};
constexpr int kFirstStageName = 100;

}  // namespace

Text createLevelString(SpiritLevel level) {
    // Stages count from 1 and their names follow each other in the text table: stage 1 takes text
    // 100, stage 3 takes text 102.
    return kStageAndStar(TextId{25, kFirstStageName + level.stage - 1}, level.star);
}

Text requirement(SpiritLevel level) { return kNeedsLevel(createLevelString(level)); }

s64 allItemNum(u32 templateId) { return countInBag(templateId); }

void showProse(Widget canvas, const Text& text, const RichTextStyle& style) {
    constexpr u16 kLineSpace = 4;
    // Old content is cleared even when no new block results; the line space is set only on a block
    // that exists.
    if (KXTextShow* const block = canvas.clearAll().setRichText(text, style))
        block->getLayer()->setLineSpace(kLineSpace);
}

void showSkillIcon(Widget canvas, const FightSpriteSkill& skill) {
    canvas.clearAll().setPicture(kxStringFormat("skillicon/{0%d}.png", skill.iconId), /*stretch=*/false);
}

void showSkillCost(Widget surface, const FightSpriteSkill& skill, bool neededFirst) {
    using namespace growthLooks;
    showIcon(surface["jinbiicons"].clear(), skill.costItemIcon, skill.costItemQuality, 1);
    const Widget counts = surface["jinbixiaohao"];
    // A skill without a material has no further upgrade, so words replace the counts and the bag
    // is not asked.
    if (skill.costItemId == 0) {
        counts.setText(kNoUpgrade).setColor(kParchment);
        return;
    }
    const s64 owned = allItemNum(skill.costItemId);
    const s64 needed = skill.costItemCount;
    // With 5 needed and 3 owned, the pop-up gives 5 first and the panel gives 3 first. The colour
    // does not depend on that order.
    counts.setText(neededFirst ? fraction(needed, owned) : fraction(owned, needed));
    counts.setColor(colourOfAmount(owned, needed));
}

}  // namespace spiritLooks

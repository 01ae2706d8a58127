/*
 * Works out what the pending marks would bring and puts it into words for the panels. tally writes
 * its sums into the record and levelLine reads them there, so after a change of marks tally has to
 * run first.
 */
#include "Classes/growth/fashion/fashion_preview.h"

#include <algorithm>
#include <limits>

#include "Classes/items/item_slots.h"
#include "Classes/items/item_texts.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/layout/component.h"

namespace fashionPreview {
namespace {

constexpr int kLevelGreen = 0x63FF02;

}  // namespace

s64 tally(FashionCompResponse& info) {
    s64 marked = 0;
    for (const FASHIONITEM& candidate : info.candidates) marked += candidate.pending ? candidate.exp : 0;
    info.selectCount = static_cast<s16>(std::ranges::count_if(info.candidates, &FASHIONITEM::pending));
    // Summed in 64 bits and cut to what the record's field can hold; the steps below are compared
    // with the uncut sum.
    info.selectExp = static_cast<s32>(std::clamp<s64>(marked, 0, std::numeric_limits<s32>::max()));
    info.levelsGained = 0;
    // With steps of 100, 150 and 200 and 260 marked, the needs add up to 100, 250 and 450: two
    // levels are gained and 190 is still missing. A sum that meets a need exactly gains the level.
    for (s64 needed = 0; const FashionCompResponse::Step& step : info.steps) {
        needed += step.exp;
        if (needed > marked) return needed - marked;
        ++info.levelsGained;
    }
    return 0;
}

Text nameLine(const std::string& name, int quality, int level) {
    const Text plus = level > 0 ? coloured(markup("+{0%d} ", level), kLevelGreen) : Text();
    return plus + itemName(name, quality);
}

Text levelLine(const FashionCompResponse& info) {
    const Text levels = markup("{0%d}->{1%d}", info.level, info.level + info.levelsGained);
    if (info.levelsGained <= 0) return levels;
    return levels + coloured(" " + Text(kBetterBy) + std::to_string(info.levelsGained), kLevelGreen);
}

void doCompSuccess(Widget surface) {
    const Widget root = surface.as<TopUIEditNode>()->getMainRoot();
    const Widget effect = root.playEffect("uieffect/chongwu/lvup1.zip/output/leup.xml", "lvup");
    effect.moveTo(root.middle().x, root.middle().y - 30);
    if (auto* const animation = effect.as<SimpleAnimat>()) animation->setFrameInterval(0.035f);
}

}  // namespace fashionPreview

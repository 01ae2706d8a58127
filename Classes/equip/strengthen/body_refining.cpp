/*
 * Fills the refining tab with two lists: the attributes of the current tier followed by those of
 * the next, and the parts with the level they need for it. Both are written through RefiningLines,
 * which copies sample labels and keeps the position for the following line. The data comes from
 * the store and is read anew on each call, with the old lines cleared first.
 */
#include "Classes/equip/strengthen/body_refining.h"

#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "kxtek/layout/component.h"
#include "kxtek/ui/scroll_node.h"

namespace {

constexpr TextId kTierAttribute{1, 5036};
constexpr TextId kLevelReached{1, 5038};
constexpr TextId kLevelNotReached{1, 5039};
constexpr TextId kTierHeading{1, 5040};
constexpr TextId kPartNeedsLevel{1, 5041};
constexpr int kAttributeNames = 5000;
constexpr std::pair<u8, TextId> kRefinedParts[] = {{1, {1, 5030}}, {3, {1, 5031}}, {4, {1, 5032}},
                                                   {8, {1, 5033}}, {5, {1, 5034}}, {7, {1, 5035}}};
constexpr int kNotYetGrey = 0xBFBFBF;

/// Writes copies of a tab's labels into a canvas, line below line.
struct RefiningLines {
    Widget tab;
    Widget canvas;
    // The height for the line being written. Only next() moves it on, so several labels can share
    // a line.
    float y = 0;
    // Added to the names of the copies, so that lines made from the same sample can be told apart.
    int number = 0;

    void write(const char* pattern, const char* name, const Text& text, bool reached) const {
        const Widget label = tab[pattern].copy(number);
        if (!label) return;
        label.as<KXUIEComponent>()->setNodeName(name);  // no part of the layout, which a clearing spares
        canvas.add(label.rename(name + std::to_string(number)).node());
        label.moveTo(tab[pattern].position().x, y).setText(text).setColor(reached ? kLeafGreen : kNotYetGrey);
    }
    void next(float height) {
        y += height;
        ++number;
    }
};

void writeTiers(RefiningLines& lines, const std::vector<sEquipAcupointAttr>& attributes, bool reached) {
    for (const sEquipAcupointAttr* above = nullptr; const sEquipAcupointAttr& attribute : attributes) {
        // Reached attributes get a heading wherever the stage changes: stages 1, 1, 2 give one
        // before the first and one before the third. Those still to come get a single heading at
        // the start. It shares its line with the attribute after it.
        if (!above || (reached && above->stage != attribute.stage))
            lines.write("sx1", "qhsx_", kTierHeading(attribute.stage), reached);
        const TextId name{1, kAttributeNames + attribute.attrType};
        lines.write("sx1_1", "qhsx_1_", kTierAttribute(name, attribute.value, attribute.isPercent ? "%" : ""), reached);
        lines.next(lines.tab["sx1_1"].size().height + 0.5f);
        above = &attribute;
    }
}

/// The line that says whether a part has the level that the next tier needs.
void addBWLable(RefiningLines& lines, u8 part, const TextId& name, int need) {
    // A part that was never strengthened counts as level 0, through strengthLevelOf.
    const bool reached = strengthLevelOf(part) >= need;
    lines.write("bw1", "qhbw_", kPartNeedsLevel(name, need), reached);
    lines.write("bw1_1", "qhbw_1_", reached ? kLevelReached : kLevelNotReached, reached);
    lines.next(lines.tab["bw1_1"].size().height - 3);
}

}  // namespace

int strengthLevelOf(u8 part) {
    const auto found = store().partStrengthMap.find(part);
    return found == store().partStrengthMap.end() ? 0 : found->second.level;
}

void AcupointInfoShow(Widget tab) {
    const sEquipAcupoint& state = store().equipAcupoint;
    // One object serves both tiers, so the next tier continues below the current one with running
    // numbers.
    RefiningLines tiers{tab, tab["gun2"].clear().hideSamples()};
    writeTiers(tiers, state.curAttrs, /*reached=*/true);
    writeTiers(tiers, state.nextAttrs, /*reached=*/false);
    // The canvas becomes as high as the lines written: four attributes with a label height of 20
    // give 4 * 20.5 = 82. The scroll bounds are reset afterwards because they depend on this size.
    if (tiers.canvas) tiers.canvas.node()->setContentSize({tiers.canvas.size().width, tiers.y});
    if (KXUIScrollNode* const list = tab["gun"].scrollNode()) list->resetBounds();
    tab["gun"].scrollTo(0, 0);

    // This list starts at its sample's height, not at 0.
    RefiningLines needs{tab, tab["bwqhdj"].clear(), tab["bw1"].position().y};
    // Without a next tier there is nothing to need, and front() must not be called on an empty
    // list. The stage of the next tier doubles as the level needed: stage 3 asks each part for
    // level 3.
    if (!state.nextAttrs.empty())
        for (const auto& [part, name] : kRefinedParts) addBWLable(needs, part, name, state.nextAttrs.front().stage);
    tab["lianti_xq"].show();
}

// The crafting panel's lists and the view of its recipe.
#include <algorithm>
#include <array>

#include "Classes/growth/crafting/production_ui.h"
#include "Classes/growth/growth_looks.h"
#include "Classes/items/item_slots.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/util/ui_functions.h"
#include "VarskMobileCom/Ui/ui_edit/switch_button.h"
#include "engine/base/log.h"
#include "engine/run/action.h"
#include "kxtek/ui/scroll_node.h"

namespace {

constexpr TextId kCraftLevelTooLow{1, 92};
// Stands in for the quality colour while the craft's level is too low.
constexpr int kLockedRecipeGrey = 0x89867B;
constexpr float kFoldSeconds = 0.2f;

constexpr int kMaterialSlots = 4;
/// By the number of materials: the slots that show them. More than four have no room, and none is shown.
constexpr std::array<std::string_view, kMaterialSlots + 1> kSlotPatterns{"", "1", "14", "234", "1234"};
// Lifts the amounts over the item icon in the same slot.
constexpr int kAboveSlot = 99;
constexpr float kSideSlotsOfThreeY = 254;
constexpr float kSideSlotsY = 178;

/// Rows with a toggle each, of which the one at `checked` is on. Rows that are there already stay, as the list comes
/// anew after every production.
std::vector<Widget> choiceRows(Widget list, Widget pattern, std::size_t count, const char* toggle,
                               std::size_t checked) {
    std::vector<Widget> rows = rowsOf(list);
    if (rows.size() != count) rows = makeRows(list, pattern, count);
    std::vector<KXUISwitchButtonExt*> toggles;
    // toggles.size() is still the index of the row at hand, as its own toggle is added afterwards.
    // With `checked` at 1 the second row is on; an index past the end leaves all off.
    for (const Widget& row : rows)
        toggles.push_back(withoutPressEffect(row[toggle]).check(toggles.size() == checked).as<KXUISwitchButtonExt>());
    KXUISwitchButtonExt::formGroup(toggles);
    return rows;
}

void showCraft(Widget row, const P_Skill& craft) {
    row["a17"].setPicture(kxStringFormat("pelkui/res/picture/hecheng/tp{0%d}.png", craft.skillId), /*stretch=*/false);
    row["a12"].setPicture(kxStringFormat("pelkui/res/picture/hecheng/bt{0%d}.png", craft.skillId), /*stretch=*/false);
    row["a13"].setText(kxStringFormat("Lv{0%d}", craft.level));
    row["a14"].setProgress(craft.exp, craft.maxExp, "pelkui/res/picture/hecheng/jyt.png");
    row["a16"].setText(growthLooks::fraction(craft.exp, craft.maxExp));
    // One category with a hint is enough to mark the whole craft.
    row["jiaobiao"].show(std::ranges::any_of(craft.categories, &P_Category::hint));
}

void showRecipe(Widget row, const P_Recipe& recipe, bool locked) {
    // The number is left out for a locked recipe, even if the materials would suffice, and for one
    // that can't be made at all.
    const bool counted = !locked && recipe.makeableCount != 0;
    row["xuanz1"].setRichText(counted ? markup("{0%s} ({1%d})", recipe.name, recipe.makeableCount) : Text(recipe.name),
                              {.color = locked ? kLockedRecipeGrey : getQualityColor(recipe.quality),
                               .anchor = TEXT_ANCHOR_CENTER,
                               .middle = true});
    row["s1"].show(locked);
}

}  // namespace

// Fills the panel from the top down: crafts, categories, recipes, then the detail with its
// materials. Each level ends by filling the next, so after a change it is enough to call the level
// where it happened.
void ProductionUI::showList() {
    // Let go before choiceRows, which may replace the rows.
    pickedCategoryButton_ = pickedRecipeButton_ = nullptr;
    const std::vector<Widget> rows = choiceRows(ui["gundong"], ui["a1"], skills_.size(), "a11", skillIndex_);
    for (std::size_t i = 0; i < rows.size(); ++i) showCraft(rows[i], skills_[i]);
    showList2();
}

void ProductionUI::showList2() {
    // Without a craft the count is 0, so the loop below doesn't touch skill().
    const std::size_t count = skill() ? skill()->categories.size() : 0;
    const std::vector<Widget> pages = choiceRows(ui["kuang1"], ui["page_1"], count, "b1", categoryIndex_);
    for (std::size_t i = 0; i < pages.size(); ++i) {
        pages[i].rename("page_1_" + std::to_string(i));
        pages[i]["b1"].setText(skill()->categories[i].name);
        pages[i]["jiaobiao1"].show(skill()->categories[i].hint != 0);
    }
    placePages(/*folding=*/false);
    bindCategory();
}

/// The recipes take what room the pages leave, below the open one.
void ProductionUI::placePages(bool folding) {
    const std::vector<Widget> pages = rowsOf(ui["kuang1"]);
    const float step = ui["page_1"].size().height;
    // In a frame 500 high, four pages of 60 leave a gap of 260. With page 1 open, pages 0 and 1
    // lie at 0 and 60, the recipes at 120, and pages 2 and 3 at 380 and 440. Pages that overfill
    // the frame leave 0 instead of a negative height.
    const float gap = std::max(ui["kuang1"].size().height - step * static_cast<float>(pages.size()), 0.0f);
    for (std::size_t i = 0; i < pages.size(); ++i) {
        engine::Node* const page = pages[i].node();
        const engine::Point place{0, step * static_cast<float>(i) + (i > categoryIndex_ ? gap : 0)};
        // A fold that is still running would otherwise carry the page away from its new place.
        page->stopAllActions();
        if (folding)
            page->runAction(engine::moveTo(kFoldSeconds, place));
        else
            page->setPosition(place);
    }
    // While the pages move the recipes are hidden, as they already have their final place and
    // size. They come back after the same time that the pages take.
    const Widget pane = ui["gundong1"].show(!folding).resize(ui["gundong1"].size().width, gap);
    pane.moveTo(pane.position().x, step * static_cast<float>(categoryIndex_ + 1));
    if (folding) foldEnd_.after(kFoldSeconds, [pane] { pane.show(); });
}

void ProductionUI::bindCategory() {
    const std::size_t count = category() ? category()->recipes.size() : 0;
    const Widget sheet = ui["gggg"];
    // The rows go onto the sheet inside the scroll pane, or straight into the pane if the layout
    // has no sheet.
    const std::vector<Widget> rows =
        choiceRows(sheet ? sheet : ui["gundong1"], ui["huad"], count, "xuanz1", recipeIndex_);
    // The sheet is made as high as its rows, 480 for 12 rows of 40. The scroll bounds are reset
    // after that, so that they fit the new height.
    sheet.resize(sheet.size().width, ui["huad"].size().height * static_cast<float>(rows.size()));
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const P_Recipe& entry = category()->recipes[i];
        showRecipe(rows[i], entry, skill()->level < entry.needLevel);
    }
    if (KXUIScrollNode* const list = ui["gundong1"].scrollNode()) list->resetBounds();
    showDetail();
}

void ProductionUI::showDetail() {
    const P_Recipe* const shown = recipe();
    // Nothing is chosen or the lists are empty: the whole detail is hidden, and the empty list of
    // materials clears the slots of the former recipe.
    if (!shown) {
        if (skill())
            engine::logDebug(" nil index2 %d %d %d", static_cast<int>(categoryIndex_),
                             static_cast<int>(skill()->categories.size()), static_cast<int>(recipeIndex_));
        ui.hideAll({"dj", "xiaohao", "xiaohaobt", "ts", "zz", "zz1", "qzz"});
        return showMaterials({});
    }
    showReward(ui["dj"].show(), {shown->productId, shown->productIcon, 1, shown->productQuality});
    // A yield of 1 goes without a number.
    ui["shuzi"].setText(shown->yield == 1 ? "" : std::to_string(shown->yield));
    ui["xiaohao"].setText(shown->cost);

    // Enough materials and level: zz and qzz can be tapped. Enough materials but too low a level:
    // they are visible but disabled, with the hint ts. Too few materials: zz1 takes their place,
    // or ts alone when the level is too low as well.
    const bool makeable = shown->makeableCount != 0;
    const bool locked = skill()->level < shown->needLevel;
    for (const char* const button : {"zz", "qzz"}) ui[button].show(makeable).enable(makeable && !locked);
    ui["zz1"].show(!makeable && !locked);
    ui["ts"].setText(kCraftLevelTooLow(skill()->name, shown->needLevel)).show(locked);
    // The cost matters only once the recipe is unlocked.
    ui.showAll({"xiaohao", "xiaohaobt"}, !locked);
    showMaterials(shown->stuffs);
}

void ProductionUI::showMaterials(const std::vector<P_Stuff>& stuffs) {
    // Cleared together with the slots, so that it holds just the icons of the current recipe.
    materialShows_.clear();
    // The slots are reused from recipe to recipe, so all are hidden before the needed ones are
    // shown again.
    for (int number = 1; number <= kMaterialSlots; ++number) ui.at("c", number).hide();
    // The check on the size keeps a recipe with five or more materials from reading past the
    // table.
    const std::string_view pattern = stuffs.size() < std::size(kSlotPatterns) ? kSlotPatterns[stuffs.size()] : "";
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        const P_Stuff& stuff = stuffs[i];
        // The digit is the slot's number in the layout. Three materials have the pattern "234", so
        // the first goes to c2, the second to c3 and the third to c4.
        const int number = pattern[i] - '0';
        const Widget canvas = ui.at("c", number).show();
        ItemShow* const slot = showReward(canvas, {stuff.itemId, stuff.icon, 1, stuff.quality});
        if (!slot) continue;
        slot->setItemLackState(stuff.ownedCount < stuff.needCount);
        materialShows_.push_back(slot);
        const Widget counts = ui.at("shuzi", number).setOrder(kAboveSlot);
        counts.setText(growthLooks::fraction(stuff.ownedCount, stuff.needCount));
        counts.setColor(growthLooks::colourOfAmount(stuff.ownedCount, stuff.needCount));
        showItemName(ui.at("n", number), stuff.name, stuff.quality);
        // Slots 2 and 3 sit at 254 among three materials and at 178 among four. The height is set
        // each time, since the recipe before may have left the other one.
        if (number == 2 || number == 3)
            canvas.moveTo(canvas.position().x, pattern.size() == 3 ? kSideSlotsOfThreeY : kSideSlotsY);
    }
}

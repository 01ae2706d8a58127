/*
 * Opens the flower ranking and, as children on top of it, one sheet for the rewards and one for
 * sending flowers. Both sheets start through openSheet, which gives them the way to close.
 */
#include "Classes/social/gifts/flowers.h"

#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/rows.h"

namespace {

const PanelLayout kFlowerRankLayout{"pelk_xianhua/ui_xuanhua_zhuye.gui.xml", {"paiming_list", "list_1", "close"}};
const PanelLayout kFlowerRewardLayout{"pelk_xianhua/ui_xuanhua_chakan.gui.xml", {"close"}};
const PanelLayout kFlowerGiftLayout{"pelk_xianhua/ui_xuanhua_zengsong_1.gui.xml", {"xianhua1", "close"}};

constexpr std::size_t kFlowerRanks = 18;
constexpr Grid kFlowerRankGrid{.columns = 3, .gap = {5, 3}};
constexpr int kFlowerKinds = 4;

}  // namespace

bool FlowerBabyRankList::init() {
    if (!open(kFlowerRankLayout)) return false;
    ui["root"].clip().enable().enableChildren();
    ui.makeTabs({"baobei", "shizhe"});
    // 18 copies of "list_1" in 3 columns make 6 lines.
    makeRows(ui["paiming_list"].scrollVertically(), ui["list_1"], kFlowerRanks, kFlowerRankGrid);
    onTap({{"chankan_gd", [this] { Widget(this).add(FlowerRewardList::node()); }},
           {"songhua_1", &FlowerBabyRankList::sendFlower}});
    return true;
}

void FlowerBabyRankList::sendFlower() { Widget(this).add(SendFlower::node()); }

bool FlowerSheet::openSheet(const PanelLayout& layout) {
    if (!open(layout)) return false;
    ui["root"].clip();
    // The sheet takes itself out of its parent, since its setClosedEvent does nothing.
    onTap({{"close", [this] { safeRemoveFromParent(/*cleanup=*/true); }}});
    return true;
}

bool FlowerRewardList::init() { return openSheet(kFlowerRewardLayout); }

bool SendFlower::init() {
    if (!openSheet(kFlowerGiftLayout)) return false;
    // Counts from 1 because the widgets are "xianhua1" to "xianhua4". Another number of kinds
    // needs the tabs below changed too.
    for (int kind = 1; kind <= kFlowerKinds; ++kind) withoutPressEffect(ui.at("xianhua", kind));
    ui.makeTabs({"xianhua1", "xianhua2", "xianhua3", "xianhua4"});
    return true;
}

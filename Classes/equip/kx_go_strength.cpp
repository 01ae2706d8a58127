/*
 * Lists the ways to grow stronger and leads to the panel behind each. The store's guide data fills
 * one row per way; the row's button resolves the way to a function number, and a table turns that
 * number into a panel and its tab. The list is filled once, when the window opens.
 */
#include "Classes/equip/kx_go_strength.h"

#include <algorithm>

#include "Classes/equip/growth_parts.h"
#include "Classes/equip/item_factory.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/functions.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/layout/component.h"

namespace {

const PanelLayout kWaysLayout{"pelk_bianqiang/ui_bianqiang.gui.xml",
                              {"zongzhanli", "tuijiannum", "huadong", "tiao1", "close"}};
const PanelOpener kWaysOpener{"KXGoStrength", [](const OpenerArgs&) { return KXGoStrength::node(); }};

constexpr TextId kLevelWord{1, 14};
constexpr TextId kOpensWord{1, 2031};

constexpr struct {
    int function;
    const char* panel;
    int tab = 0;
} kWayPanels[] = {
    {kSkillFunction, "SkillUI"},
    {kMagicCubeFunction, "KXMagicCube"},
    {kWarSpiritFunction, "FightSpriteUI"},
    {kTrainFunction, "KXEquipEnhance", INTENSIFY_TRAIN},
    {kStrengthenFunction, "KXEquipEnhance", INTENSIFY_STRENGTHEN},
    {kInlayFunction, "KXEquipEnhance", INTENSIFY_SET},
};

void followWay(int function) {
    // A function without a row in the table makes the tap do nothing.
    for (const auto& way : kWayPanels)
        if (way.function == function) openPanel(way.panel, {way.tab}, /*closeCurrent=*/true);
}

int functionOf(const sGoStrengthData& way, const KXUIEComponent* button) {
    // The second tag goes before the first. A way without a first tag takes the tag that the
    // layout gives the button, or 0 if there is no button.
    if (way.functionTag == 0) return button ? button->getEditUserTag() : 0;
    return way.secondFunctionTag != 0 ? way.secondFunctionTag : way.functionTag;
}

}  // namespace

bool KXGoStrength::init() {
    if (!openWindow(kWaysLayout)) return false;
    getSurface()->setTouchEnable(false);  // the game goes on beside the window
    updateStrengthContent();
    return true;
}

void KXGoStrength::updateStrengthContent() const {
    const sGoStrength& guide = store().goStrength;
    ui["zongzhanli"].setText(guide.fightPower);
    ui["tuijiannum"].setText(guide.recommendedFightPower);
    // The first row lies where the sample row does, and the others follow with a gap of 10.
    fillRows(ui["huadong"], ui["tiao1"], guide.ways, showWay, {.gap = {0, 10}, .origin = ui["tiao1"].position()});
}

void KXGoStrength::showWay(Widget row, const sGoStrengthData& way) {
    // Widened to 64 bits before multiplying: a value of 30,000,000 times 100 would not fit into 32
    // bits. A target of 0 gives 0 percent instead of a division by zero, and 250 of 200 is capped
    // from 125 to 100.
    const s64 percent = way.target == 0 ? 0 : std::min<s64>(s64{way.value} * 100 / way.target, 100);
    row["txt1"].setText(way.name);
    row["icon"].setPicture(kxStringFormat("pelkui/res/picture/bianqiang/{0%d}.png", way.iconId), /*stretch=*/false);
    row["qianghuaexp1"].setProgress(percent, 100, "pelkui/res/picture/bianqiang/exp.png");
    row["shuziexp"].setText(std::to_string(percent) + "%");
    // A level other than 0 marks a way that is still closed: its row shows the level text, and the
    // button below is hidden.
    row["wenzi1"].show(way.openLevel != 0).setText(Text(std::to_string(way.openLevel)) + kLevelWord + kOpensWord);
    const Widget button = row["but1"].show(way.openLevel == 0);
    // The function is worked out now and captured by value, so the tap needs neither the row's
    // data nor the store.
    button.onTap([function = functionOf(way, button.as<KXUIEComponent>())] { followWay(function); });
}

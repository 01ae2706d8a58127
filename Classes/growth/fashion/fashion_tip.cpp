/*
 * Builds a small panel with the new piece's icon and plays the level-up effect on it; the record
 * is read only while building, so the tip keeps no hold on it.
 */
#include "Classes/growth/fashion/fashion_tip.h"

#include "Classes/growth/fashion/fashion_comp.h"
#include "Classes/growth/fashion/fashion_preview.h"
#include "Classes/growth/growth_looks.h"

namespace {

const PanelLayout kFashionTipLayout{"shizhuanghecheng/ui_shizhuanghecheng2.gui.xml", {"2", "b1"}};

}  // namespace

FashionTip* FashionTip::node(const FashionCompResponse& compInfo) {
    FashionTip* const tip = engine::autoreleased(new FashionTip);
    // The pool already owns the tip, so a failed layout needs no delete here.
    if (!tip->open(kFashionTipLayout)) return nullptr;
    tip->onTap({{"b1", &Panel::setClosedEvent}});
    growthLooks::showIcon(tip->ui["2"], compInfo.iconId, compInfo.quality);
    fashionPreview::doCompSuccess(tip->ui);
    return tip;
}

bool FashionTip::checkController(MenuController* other) { return dynamic_cast<FashionComp*>(other) != nullptr; }

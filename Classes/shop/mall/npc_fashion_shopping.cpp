/*
 * Fits the common mall to an NPC's costumes, with its own layout, opener and two hot tabs. A tap
 * passes the duration filter first and then goes on to Mall, while purchases from the dress tab go
 * straight to buyItem().
 */
#include "Classes/shop/mall/npc_fashion_shopping.h"

#include "Classes/ui/kit/controls.h"
#include "Classes/ui/panel/openers.h"

namespace {

const PanelLayout kFashionMallLayout{"pelk_shizhuang/ui_shangcheng1.gui.xml",
                                     {"goodsshowarea", "goodsshowarea1", "goodsshowarea2", "goods1", "goods2",
                                      "shangcb", "roleshow", "timelimit", "timelimit2", "shijianbtn1", "backBtn"}};
const PanelOpener kFashionMallOpener{"NPCFashionShopping",
                                     [](const OpenerArgs&) { return NPCFashionShopping::node(); }};

}  // namespace

bool NPCFashionShopping::init() {
    if (!openMall(kFashionMallLayout, /*atNpc=*/true, {kFirstHotTab, kSecondHotTab})) return false;
    withoutPressEffect(ui["shixian"]);
    return true;
}

/// Any tap closes the filter's list.
void NPCFashionShopping::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    // Read before showLevLimit() changes it. An open list closes whatever was tapped, while a
    // closed one opens only from "shixian" or "sx1".
    const bool listed = ui["timelimit2"].isShown();
    if (listed || name == "shixian" || name == "sx1") goodsList().showLevLimit(!listed);
    Mall::onTouchInUE(name, widget);
}

void NPCFashionShopping::buyFromDressTab(const SHOPDETAIL& goods) {
    // Goods that fail fitsHero() are dropped here; the others are bought one at a time.
    if (fitsHero(goods)) buyItem({kDressTab, goods.goodsId, 1});
}

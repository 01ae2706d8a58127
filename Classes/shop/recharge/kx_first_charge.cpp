#include "Classes/shop/recharge/kx_first_charge.h"

#include "Classes/app/game_scene.h"
#include "Classes/items/item_slots.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/openers.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"

namespace {

const PanelLayout kFirstChargeLayout{"pelk_shouchong/ui_shouchong.gui.xml", {"item1", "close", "chongzhi"}};
const PanelOpener kFirstChargeOpener{"KXFirstCharge", [](const OpenerArgs&) { return KXFirstCharge::node(); }};

}  // namespace

bool KXFirstCharge::init() {
    if (!openWindow(kFirstChargeLayout)) return false;
    getSurface()->setTouchEnable(false);
    onTap({{"close", &KXFirstCharge::goOn}, {"chongzhi", &KXFirstCharge::goOn}});
    updateItems();
    return true;
}

void KXFirstCharge::updateItems() {
    ui["texiao1"].playUiEffect("money6888", /*loop=*/true);
    ui["texiao2"].disable().playUiEffect("fangkuang_guang",
                                         /*loop=*/true);
    for (int number = 1; const sFirstChargeInfo& gift : store().firstCharge.rewards)
        showReward(ui.at("item", number++), {gift.uid, static_cast<int>(gift.itemId), static_cast<int>(gift.count),
                                             gift.quality, Reward::kById, "rewardItem"});
}

void KXFirstCharge::goOn() {
    setClosedEvent();
    if (GameScene* const scene = GameScene::getInstance()) scene->showRechargeLayer(/*closeCurrent=*/true, 0);
}

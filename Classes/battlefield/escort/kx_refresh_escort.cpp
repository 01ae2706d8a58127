/*
 * Lets the player roll the multiplier of the escort's pay and slides each new number in from
 * below. As with the carts, opening by name only sends a request, and the reply builds the panel.
 * At most two numbers exist in the window: shown_ is the one at rest and sliding_ the one on its
 * way in. updateEnd turns the second into the first, whether the slide has run out, is cut short
 * or is skipped.
 */
#include "Classes/battlefield/escort/kx_refresh_escort.h"

#include "Classes/battlefield/escort/escort.h"
#include "Classes/battlefield/escort/kx_multiple_num_item.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/escort/escort_refreash_info.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/world_messages.h"
#include "engine/run/action.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kMultiplierLayout{"pelk_yunbiao/ui_shuabiao.gui.xml", {"bl", "bln", "shua", "duiwutuichu"}};

constexpr u16 kMultiplierRolled = 0x6A0C;
constexpr float kRollSeconds = 0.5f;

void onMultiplierOffered(GameWorld&, NetDataPackage& package) {
    EscortRefreashInfo offer;
    offer.read(&package);
    if (package.failed()) return;
    KXRefreshEscort* const panel = KXRefreshEscort::create();
    if (panel) panel->updateUI(offer, /*first=*/true);
    showPanel(panel, /*closeCurrent=*/true);
}

MenuController* askForMultiplier(const OpenerArgs&) {
    sendAndWait(kMultiplierOffered, KXSenderHandler::refreshBSiaocheMutipleUI);
    return nullptr;
}

const PanelOpener kMultiplierOpener{"KXRefreshEscort", askForMultiplier};
const WorldMessages kMultiplierMessages{{kMultiplierOffered, onMultiplierOffered}};

}  // namespace

bool KXRefreshEscort::init() {
    if (!open(kMultiplierLayout)) return false;
    onTap({{"duiwutuichu", &Panel::setClosedEvent},
           {"shua", [this] { requestQuietly(kMultiplierRolled, KXSenderHandler::biaocheMutipleRefresh); }}});
    onReply({{kMultiplierRolled, &KXRefreshEscort::onRolled}});
    ui["b"].disable();
    ui["c"].disable();
    ui["bln"].hide();
    // The window must clip, or the number waiting below it and the one leaving above it would be
    // seen outside.
    if (auto* const window = ui["bl"].as<UIBaseComponent>()) window->setClipBounds(true);
    return true;
}

void KXRefreshEscort::onRolled(NetDataPackage* package) {
    EscortRefreashInfo offer;
    offer.read(package);
    updateUI(offer, /*first=*/false);
}

void KXRefreshEscort::updateUI(const EscortRefreashInfo& offer, bool first) {
    // A roll may arrive before the last half second is over. Finishing that slide first frees
    // sliding_, which is overwritten below; the earlier number would otherwise stay in the window
    // with nobody to remove it.
    updateEnd();
    showCart(ui, "pz", offer.level);
    ui["w1"].setText(offer.value1);
    ui["w2"].setText(offer.value2);
    ui["w3"].setText(offer.value3);

    const Widget window = ui["bl"];
    // In a window 80 high the new number starts at y 80 and moves by -80 to rest at 0, while the
    // former one goes from 0 to -80.
    sliding_ = KXMultipleNumItem::create(offer.multiplier, ui).moveTo(0, window.size().height);
    window.add(sliding_.node());
    // The first number has nothing to push out and is put in place at once. If no copy could be
    // made, updateEnd does nothing and the former number stays.
    if (first || !sliding_) return updateEnd();
    const engine::Point up{0, -window.size().height};
    if (shown_) shown_.node()->runAction(engine::moveBy(kRollSeconds, up));
    sliding_.node()->runAction(
        engine::sequence({engine::moveBy(kRollSeconds, up), engine::callFunction([this] { updateEnd(); })}));
}

// Can be called at any time: sliding_ is emptied here, so a second call returns at once. Moving to
// 0 completes a slide that was cut short, and stopping the actions keeps the rest of it, with its
// callback, from running later.
void KXRefreshEscort::updateEnd() {
    if (!sliding_) return;
    if (shown_) shown_.node()->removeFromParent();
    shown_ = std::exchange(sliding_, {}).moveTo(0, 0);
    shown_.node()->stopAllActions();
}

/*
 * Runs the panel where the player tries for a better cart and sets out. Opening it by name only
 * sends a request; the panel is built when the offer arrives, filled from it and then shown. Later
 * refreshes bring just a level and a cost, which go through the same updateEscortState as the
 * first offer, so selection, price and buttons follow one set of rules. The start reply is heard
 * twice: the world handler sets the hero walking and the panel closes itself.
 */
#include "Classes/battlefield/escort/kx_escort_ui.h"

#include "Classes/battlefield/escort/escort.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/escort/escort_config_list_notify.h"
#include "Classes/net/records/escort/escort_list_reponse.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/world_messages.h"

namespace {

const PanelLayout kCartsLayout{"pelk_yunbiao/ui_yabiao.gui.xml",
                               {"diban", "biaoche", "shua", "kais", "jixu", "duiwutuichu"}};

constexpr TextId kEscortsToday{1, 86};
constexpr TextId kRefreshIsStillFree{6, 355};

enum CartCode : u16 { kEscortStarted = 0x6A04, kCartRefreshed = 0x6A06 };
constexpr u8 kTooFewDiamonds = 4;

void onCartsOffered(GameWorld&, NetDataPackage& package) {
    EscortListReponse offer;
    offer.read(&package);
    // A package cut short is dropped before a panel is made, so no half-filled one appears.
    if (package.failed()) return;
    KXEscortUI* const panel = KXEscortUI::create();
    if (panel) panel->updateUI(offer);
    showPanel(panel, /*closeCurrent=*/true);
}

// Returns no panel because there is nothing to show yet; onCartsOffered makes it from the reply.
MenuController* askForCarts(const OpenerArgs&) {
    sendAndWait(kCartsOffered, KXSenderHandler::getEscortUI);
    return nullptr;
}

const PanelOpener kCartsOpener{"KXEscortUI", askForCarts};

void onEscortStarts(GameWorld&, NetDataPackage&) {
    // Set here because this reply's fields are not read; the store then counts the escort as under
    // way without waiting for a state message.
    store().getEscortConfigList()->escortState = kEscortUnderWay;
    walkToEscort();
    if (store().isAutoFighting()) store().autoFightActionStop(/*tellServer=*/true);
}

const WorldMessages kCartsMessages{{kCartsOffered, onCartsOffered}, {kEscortStarted, onEscortStarts}};

}  // namespace

bool KXEscortUI::init() {
    if (!open(kCartsLayout)) return false;
    onTap({{"duiwutuichu", &Panel::setClosedEvent},
           {"shua", &KXEscortUI::refresh},
           {"kais", &KXEscortUI::askToStart},
           {"jixu", &KXEscortUI::start}});
    const auto offerRecharge = [](u8 result) {
        // Other refusals get no offer to recharge from this panel.
        if (result == kTooFewDiamonds) openPanel("RechargeConfirm");
    };
    onReply({{kEscortStarted, &Panel::setClosedEvent}, {kCartRefreshed, &KXEscortUI::onRefreshed, offerRecharge}});
    return true;
}

void KXEscortUI::updateUI(const EscortListReponse& offer) {
    // The row is built afresh for each offer. It must be complete before updateEscortState runs
    // below, which looks for the player's level among these carts.
    carts_.clear();
    const auto fillCard = [this](Widget card, const YQ_BIAOCHE_INFO& cart) { carts_.emplace_back(card, cart); };
    const Widget pattern = ui["biaoche"];
    // With a pattern 150 wide and a switch of 120 the gap is -30, so neighbours overlap by the
    // part that juts out.
    const float rest = pattern["b"].size().width - pattern.size().width;  // a cart is as wide as its switch
    fillRows(ui["diban"], pattern, offer.carts, fillCard, {.columns = 0, .gap = {rest, 0}});

    const bool escorting = offer.escorting != 0;
    ui["jixu"].show(escorting);
    // Without an escort and without carts, neither of the two buttons shows.
    ui["kais"].show(!escorting && !carts_.empty());
    ui.hideAll({"ts2", "ts3"});
    // Both labels were hidden just above, so only the fitting one is visible. With 5 allowed and 2
    // used it tells 3 of 5.
    ui[escorting ? "ts2" : "ts3"].show().setText(kEscortsToday(offer.timesMax - offer.timesUsed, offer.timesMax));
    updateEscortState(offer.currentLevel, offer.refreshCost, escorting, /*quiet=*/true);
}

void KXEscortUI::updateEscortState(u8 level, u32 cost, bool escorting, bool quiet) {
    for (const BiaoCheItem& cart : carts_) cart.setSelected(cart.getLevel() == level, quiet);
    refreshCost_ = cost;
    // Relies on the carts coming from the poorest to the best: holding the level of the last one
    // means that there is nothing better to try for.
    hasTopCart_ = !carts_.empty() && carts_.back().getLevel() == level;
    const bool mayRefresh = !escorting && !hasTopCart_ && !carts_.empty();
    ui["ts1"].show(hasTopCart_);
    ui["shua"].show(mayRefresh);
    // A refresh that costs nothing shows "ts"; a paid one shows "m3" and the price in "w3". When
    // no refresh is possible, all three are hidden.
    ui["ts"].show(mayRefresh && cost == 0);
    ui["m3"].show(mayRefresh && cost != 0);
    ui["w3"].show(mayRefresh && cost != 0).setText(cost);
}

void KXEscortUI::refresh() {
    // A question still open from askToStart was about the state before this refresh, so it must
    // not be answered afterwards.
    closeQuestion();
    requestQuietly({kCartRefreshed, kEscortStarted}, KXSenderHandler::refreshEscort);
}

void KXEscortUI::askToStart() {
    // The question is worth asking only while a better cart can still be had for nothing. With the
    // best cart, or a refresh that costs something, the escort starts at once.
    if (hasTopCart_ || refreshCost_ != 0) return start();
    ask({.text = kRefreshIsStillFree, .yes = [this] { start(); }});
}

void KXEscortUI::start() { requestQuietly({kEscortStarted, kCartRefreshed}, KXSenderHandler::startEscort); }

void KXEscortUI::onRefreshed(NetDataPackage* package) {
    u8 level = 0;
    u32 cost = 0;
    readFields(package, level, cost);
    // A cart won by a refresh flashes, unlike the one shown when the panel opens.
    updateEscortState(level, cost, /*escorting=*/false, /*quiet=*/false);
}

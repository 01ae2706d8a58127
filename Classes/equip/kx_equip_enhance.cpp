/*
 * Runs the hub's tabs from one table. A tap or the first opening asks the server for a tab's data;
 * the reply goes into the store, and only then is the tab built from it. Whether that works or
 * not, the path ends in showFrame, which makes the hub visible and sets the checked button. Hooks
 * registered here let other code reach the open hub, and an errand left through them is handed to
 * the next train tab.
 */
#include "Classes/equip/kx_equip_enhance.h"

#include <algorithm>

#include "Classes/equip/growth_parts.h"
#include "Classes/equip/growth_replies.h"
#include "Classes/equip/train/kx_equip_train.h"
#include "Classes/items/detail/detail_hooks.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/script/script_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/soft_guide.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"

namespace {

const PanelLayout kHubLayout{"pelk_chengzhang/ui_chengzhang_yq_1.gui.xml",
                             {"zbtisheng", "lianti", "xiangqian", "backBtn"}};

enum HubReply : u16 { kTrainData = 0x2826, kStrengthenData = 0x7901, kInlayData = 0x7905 };

struct HubTab {
    _INTENSIFY_INDEX index;
    const char* button;
    GrowthFunction function;
    void (*ask)();
    u16 reply;
    bool (*keep)(NetDataPackage*);
};
// The rows stand in the order of the _INTENSIFY_INDEX values, because askForTab and onTabAnswered
// use the index as the array position. A new tab needs its row at the matching place.
constexpr HubTab kHubTabs[] = {
    {INTENSIFY_TRAIN, "zbtisheng", kTrainFunction, KXSenderHandler::reqEquipTrainDesc, kTrainData, storeTrainData},
    {INTENSIFY_STRENGTHEN, "lianti", kStrengthenFunction, KXSenderHandler::reqPartStrengthenDesc, kStrengthenData,
     storeStrengthenData},
    {INTENSIFY_SET, "xiangqian", kInlayFunction, KXSenderHandler::reqPartSetInitData, kInlayData, storeInlayData},
};

constexpr SoftGuide kStrengthenGuide{"QiangHua", 3, "IsThird", "QiangHua.ini"};
constexpr SoftGuide kTrainGuide{"PeiYang", 3, "IsThird", "PeiYang.ini"};

// Without a running world only the guide's own count decides; with one, an event flag other than 0
// holds the guide back.
bool mayGuide(const SoftGuide& guide) {
    return guide.isDue() && (!running::world() || running::world()->getEventFlag() == 0);
}

// A function that the cache does not list counts as locked. If it is listed twice, the last entry
// decides.
bool isTabUnlocked(int function) {
    bool unlocked = false;
    for (const sHeadFuncInfo& head : store().funcUnlockCache.headFuncs)
        for (const sHeadSubFuncInfo& sub : head.subFuncs)
            if (sub.id == function) unlocked = sub.unlocked;
    return unlocked;
}

KXEquipEnhance* openHub() { return KXEquipEnhance::getInstance(); }

const PanelOpener kHubOpener{"KXEquipEnhance", [](const OpenerArgs& args) { return KXEquipEnhance::node(args[0]); }};
// The hooks exist whether or not a hub is open, so each one checks openHub() first.
const HookFilling kTrainUnlockedHook{isTrainTabUnlocked, [] { return openHub() && openHub()->isTrainOpen(); }};
const HookFilling kStrengtheningHook{detailHooks::isStrengthening,
                                     [] { return openHub() && openHub()->showsTab(INTENSIFY_STRENGTHEN); }};
const HookFilling kTrainBagPieceHook{detailHooks::trainBagPiece, [](EquipDetail* piece) {
                                         if (openHub()) openHub()->setTrainEquipDetailWithRoleBag(piece);
                                     }};
const HookFilling kTrainWornPieceHook{detailHooks::trainWornPiece, [](int part) {
                                          if (openHub()) openHub()->setTrainEquipPosWithRoleBag(part);
                                      }};

}  // namespace

// If a hub is already open, `tab` is ignored and the hub stays on the tab it shows.
KXEquipEnhance* KXEquipEnhance::node(int tab) { return openHub() ? openHub() : initPanel(new KXEquipEnhance(tab)); }

bool KXEquipEnhance::init() {
    if (!openFunction(kHubLayout, kEquipGrowthFunction)) return false;
    setGrowing();
    // checkThird_peiyang sets this only when training is open and worthwhile, so a value from an
    // earlier hub would otherwise stay.
    store().equipTrainThird = false;
    // startGuides judges pieces by this list, so it has to be loaded before that call.
    checkAttrList_ = loadCheckAttrList(store().weaponType);

    ui.hide()["totalcontainers"].disable();
    ui.makeTabs({"zbtisheng", "lianti", "xiangqian"}, -1);
    for (const HubTab& tab : kHubTabs) {
        // The handlers may keep a reference to `tab` beyond the loop because the table is static.
        onTap({{tab.button, [this, &tab] { askForTab(tab.index); }}});
        const auto onData = [this, &tab](NetDataPackage* reply) {
            // The tab is built before onTabAnswered runs: showFrame clears the errand that
            // leadToPiece reads, and checks the button by the index that createMenu sets. If
            // `keep` refuses the reply, the old tab stays but the frame still shows.
            if (tab.keep(reply)) createMenu(tab.index);
            onTabAnswered(tab.index);
        };
        onReply({{tab.reply, onData, [this, &tab] { onTabAnswered(tab.index); }}});
        redPoints_.emplace_back(tab.function, ui[tab.button].node());
    }
    // This sets isTrainOpen_, which the choice of the first tab and startGuides both read.
    updateSubFuncState();
    askForTab(firstTab_ != INTENSIFY_AUTO ? firstTab_ : isTrainOpen_ ? INTENSIFY_TRAIN : INTENSIFY_STRENGTHEN);
    startGuides();
    scheduleUpdate();
    return true;
}

void KXEquipEnhance::onExit() {
    store().haveItemForLua = false;
    Panel::onExit();
}

/// Only the way back waits for the hub to have appeared: a tab's button has checked itself already.
void KXEquipEnhance::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    if (name != "backBtn" || hasAppeared()) Panel::onTouchInUE(name, widget);
}

// ---- Tabs ----

/// The buttons of the unlocked tabs move up into the first places.
void KXEquipEnhance::updateSubFuncState() {
    // All positions are read before a button moves, or a moved button would spoil a later place.
    // The topmost place is that of "lianti". If training is locked, the strengthen button takes
    // that one and the inlay button takes the place of "zbtisheng".
    const engine::Point places[] = {ui["lianti"].position(), ui["zbtisheng"].position(), ui["xiangqian"].position()};
    for (const engine::Point* place = places; const HubTab& tab : kHubTabs) {
        if (!ui[tab.button].show(isTabUnlocked(tab.function)).isShown()) continue;
        ui[tab.button].moveTo(place->x, place->y);
        ++place;
    }
    isTrainOpen_ = isTabUnlocked(kTrainFunction);
}

void KXEquipEnhance::askForTab(_INTENSIFY_INDEX index) {
    // Keeps the table access in range; INTENSIFY_AUTO, which is 3, ends here too.
    if (index < INTENSIFY_TRAIN || index > INTENSIFY_SET) return;
    const HubTab& tab = kHubTabs[index];
    ui[tab.button].showFinger(false);
    const auto giveUp = [this] { showFrame(); };
    // Until the frame shows only the sign holds the taps. From then on each counts, so that the last tab tapped stays.
    const bool sent =
        ui.isShown() ? requests.requestEach(tab.reply, tab.ask, giveUp) : request(tab.reply, tab.ask, giveUp);
    // When nothing was sent and no earlier request for this reply is waiting, no answer will come
    // to show the frame, so it is shown now. If one is waiting, its answer does it.
    if (!sent && !requests.isWaiting(tab.reply)) giveUp();
}

void KXEquipEnhance::onTabAnswered(_INTENSIFY_INDEX index) {
    RedPoints::funcRedClicked(kHubTabs[index].function);
    showFrame();
}

void KXEquipEnhance::createMenu(_INTENSIFY_INDEX index) {
    ItemMenu* const tab = ItemFactory::createItemMenu(index);
    // Without a tab the current one stays, and curTabIndex_ still names it.
    if (!tab) return;
    menuManage_.setMenuController(tab, /*closeCurrent=*/true, /*toFront=*/true);
    curTabIndex_ = index;
    if (auto* const train = dynamic_cast<KXEquipTrain*>(tab)) leadToPiece(*train);
}

void KXEquipEnhance::leadToPiece(KXEquipTrain& tab) const {
    const auto [part, piece, isOfStrengthening] = trainErrand_;
    // The strengthen errand needs the part and the piece in a single call. Otherwise either can
    // come alone, with -1 standing for no part, and the part is chosen before the piece.
    if (isOfStrengthening) return tab.trainEquipByStreng(part, piece.get());
    if (part != -1) tab.touchEquipWithEquipPack(part);
    if (piece) tab.touchEquipWithDataPack(piece.get());
}

/// The frame shows also when no tab came: the way back is in the frame, and a checked button would take no second try.
void KXEquipEnhance::showFrame() {
    // An answer for another tab can arrive while the train data is still on its way; the errand
    // has to survive that.
    if (!requests.isWaiting(kTrainData)) trainErrand_ = {};
    ui.show();
    // A tap checks its button at once, so after a failed request this moves the check back to the
    // tab that is really shown.
    for (const HubTab& tab : kHubTabs) ui[tab.button].check(showsTab(tab.index));
}

// ---- Red points and guides ----

bool KXEquipEnhance::isShowRedPoint(int part) const {
    // A part with nothing worn has nothing to compare with, and so no red point.
    const EquipDetail* const worn = wornOn(part) ? wornOn(part)->getDetailInfo() : nullptr;
    if (!worn) return false;
    const int allowance = attributeAllowance();
    const std::vector<SwallowCandidate> candidates = filterEquipByPart(part, *worn);
    return std::any_of(candidates.begin(), candidates.end(), [&](const SwallowCandidate& candidate) {
        // The verdict comes first, so attributes are compared only for pieces that offer
        // something.
        return candidate.verdict.offersSomething &&
               wantedAttribute(*candidate.item->getDetailInfo(), *worn, allowance, checkAttrList_);
    });
}

bool KXEquipEnhance::isAnyPartWorthTraining() const {
    return std::any_of(kGrowthParts.begin(), kGrowthParts.end(),
                       [this](const GrowthPart& known) { return isShowRedPoint(known.part); });
}

bool KXEquipEnhance::checkThird_qianghua() { return mayGuide(kStrengthenGuide); }

void KXEquipEnhance::checkThird_peiyang() { store().equipTrainThird = mayGuide(kTrainGuide); }

void KXEquipEnhance::startGuides() {
    if (isAnyPartWorthTraining()) {
        RedPoints::updateRedPointExt(ui["zbtisheng"].node(), 1);
        // This has to run before the finger is decided below, which reads equipTrainThird.
        if (isTrainOpen_) checkThird_peiyang();
    }
    isQianghuaGuide_ = hasRedPoint(kStrengthenFunction) && checkThird_qianghua();
    const bool opensOnTraining = firstTab_ == INTENSIFY_AUTO && isTrainOpen_;
    // The finger points to strengthening only if the hub itself chose to open on training and the
    // training guide is not due, so two guides never start together.
    ui["lianti"].showFinger(isQianghuaGuide_ && opensOnTraining && !store().equipTrainThird);
}

void KXEquipEnhance::saveThird_qianghua() {
    // The exchange clears the flag as it reads it, so further calls do not count the guide again.
    if (std::exchange(isQianghuaGuide_, false)) kStrengthenGuide.used();
}

void KXEquipEnhance::saveThird_peiyang() {
    if (std::exchange(store().equipTrainThird, false)) kTrainGuide.used();
}

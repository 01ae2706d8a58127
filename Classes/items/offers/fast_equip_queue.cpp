/*
 * Keeps the offers of new equipment and chests in the store's map and shows them one at a time as
 * a card in the HUD. Each new item starts update(), which runs every frame until the map is empty
 * and takes the first entry once nothing stands in the way. While shown_ is set it does nothing;
 * the card's killit() calls addtorelease(), which clears the flag and so lets the next offer come.
 * Fresh spoils put a wait in front of all this, with shown_ set although no card is there.
 */
#include "Classes/items/offers/fast_equip_queue.h"

#include "Classes/app/game_scene.h"
#include "Classes/hud/main_ui.h"
#include "Classes/items/item_kinds.h"
#include "Classes/items/offers/fast_equip_ui.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

namespace {

constexpr u8 kNeverOfferedPart = 25;
constexpr u8 kMapWithoutOffers = 6;  // a tips type
constexpr float kSpoilsSeconds = 4;
constexpr float kSpoilsPollSeconds = 0.1f;
constexpr int kOfferOrder = 1000;
constexpr int kOfferTag = 1234;

// No world counts as an event too, so code that runs after a false result may use the world
// without a check.
bool isEventRunning() { return !running::world() || running::world()->getEventFlag() != 0; }

}  // namespace

FastEquipDate* FastEquipDate::getInstence() {
    GameScene* const scene = GameScene::getInstance();
    // The scene owns the node, so one that belongs to a former scene is passed over and a new one
    // made.
    if (instance_ && instance_->getParent() == scene) return instance_;
    instance_ = engine::autoreleased(new FastEquipDate);
    if (scene) scene->put(instance_, kWorldLayer);
    return instance_;
}

FastEquipDate::FastEquipDate() = default;

FastEquipDate::~FastEquipDate() {
    // A newer instance may have taken the place already, and must not be forgotten with this one.
    if (instance_ == this) instance_ = nullptr;
}

void FastEquipDate::closeOffer() {
    if (instance_ && instance_->offer_) instance_->offer_->killit();
}

// ---- The queue ----

void FastEquipDate::judgeIsNiuEquip(const PropItemDisplay& item) {
    const bool isChest = item.itemType == kChestItem;
    if (!isChest && item.itemType != kEquipmentItem) return;
    const FastEquipDate_Struct candidate{static_cast<u8>(item.quality),
                                         static_cast<u16>(item.iconId),
                                         item.part,
                                         item.name,
                                         item.unitId,
                                         item.score,
                                         0,
                                         static_cast<u16>(item.slot),
                                         item.nameSuffix,
                                         item.itemType,
                                         item.count};
    // Equipment is keyed by part, so one piece waits for each; a chest is keyed by its own id.
    // With a score of 500 waiting, 480 or another 500 changes nothing and 520 takes the place. A
    // chest that is queued again replaces its entry, which brings the count up to date.
    const auto [place, isFirst] = store().fastEquipMap.try_emplace(isChest ? item.unitId : item.part, candidate);
    if (!isFirst && (isChest || item.score > place->second.score)) place->second = candidate;
    judgecanupdate();
}

std::optional<FastEquipDate_Struct> FastEquipDate::popDate() {
    auto& queue = store().fastEquipMap;
    if (queue.empty()) return {};
    return std::move(queue.extract(queue.begin()).mapped());
}

/// Notes what equipment would gain.
bool FastEquipDate::isWorthOffering(FastEquipDate_Struct& candidate) {
    if (!store().getPacksack() || !store().getPacksack()->getItemByUnitId(candidate.unitId)) return false;
    if (candidate.itemType == kChestItem) return true;
    const u32 worn = FastEquipUI::wornScore(candidate.part);
    // Written into the queue's own entry, so the card gets it from popDate(). A score of 520
    // against 480 worn notes 40 and passes; equal scores note 0 and fail.
    candidate.scoreGain = static_cast<int>(candidate.score - worn);
    return candidate.part != kNeverOfferedPart && candidate.score > worn;
}

// ---- When to offer ----

void FastEquipDate::judgecanupdate() { scheduleUpdate(); }

void FastEquipDate::addtorelease() {
    shown_ = false;
    judgecanupdate();
}

void FastEquipDate::update(float) {
    if (isEventRunning()) {
        // A card that is up when an event begins counts as gone, so the first update() after the
        // event removes it.
        shown_ = false;
        return;
    }
    if (shown_) return;
    // This has to come before the look at the queue: a card that was not closed by killit() puts
    // its candidate back as it is destroyed.
    if (offer_) std::exchange(offer_, nullptr)->removeFromParent();
    auto& queue = store().fastEquipMap;
    if (queue.empty()) return unscheduleUpdate();
    if (!running::panels() || !running::panels()->menuEmpty() || store().isInSingleMode()) return;
    // One entry is dropped per frame; the next frame looks at the one behind it.
    if (!isWorthOffering(queue.begin()->second)) return void(queue.erase(queue.begin()));

    const MainUI* const hud = MainUI::getInstance();
    if (store().getTipsType() == kMapWithoutOffers || !hud || !hud->getFuncUnLockEndState()) return;
    if (store().tempBagNew) {
        // Keeps the following frames from starting the wait over again.
        shown_ = true;
        delay_.after(kSpoilsSeconds, [this] { DelayOpen(); });
    } else if (running::world()->getUser()->getLevel() > 1) {
        openFastEquipUI();
    }
}

void FastEquipDate::DelayOpen() {
    delay_.every(kSpoilsPollSeconds, [this] { openAfterSpoils(); });
}

/// Once the spoils have been looked at, the offer goes its usual way.
void FastEquipDate::openAfterSpoils() {
    // An event ends the wait even with a panel open; update() then holds the offer back by itself.
    if (!isEventRunning() && (isPanelOpen("TempBagUI") || isPanelOpen("UndercityRankChangeUI"))) return;
    delay_.stop();
    store().tempBagNew = false;
    addtorelease();
}

void FastEquipDate::openFastEquipUI() {
    // update() has just seen an entry in the queue, so popDate() has a value. If the card can't be
    // built, shown_ stays false and the next frame goes on with the next entry.
    offer_ = FastEquipUI::create(*popDate());
    if (!offer_) return;
    offer_->setPosition(0, KXUIEditDecode::getRealUsedScreenSize().height);
    MainUI::getInstance()->addChild(offer_.get(), kOfferOrder, kOfferTag);
    shown_ = true;
}

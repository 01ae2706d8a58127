#include "Classes/shop/recharge/kx_first_recharge_layer.h"

#include <algorithm>

#include "Classes/app/game_scene.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/settings/colours.h"
#include "Classes/settings/platform_kind.h"
#include "Classes/shop/recharge/kx_first_charge.h"
#include "Classes/shop/recharge/recharge_codes.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "engine/nodes/label.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"

namespace {

const PanelLayout kTiersLayout{"pelk_chongzhi2/ui_chongzhi.gui.xml",
                               {"huadong", "tiao0", "copy", "kuang", "goumai", "goumai1", "backBtn"}};

enum TierTag { kRewardPageTag = 6336, kStrikeLineTag = 6337, kDiscountTag = 6338 };

constexpr TextId kTierSlogan{11, 65};
constexpr TextId kMaskedDiscount{11, 66};
constexpr TextId kMaskedHead{11, 67};
constexpr TextId kMaskedFoot{11, 68};
constexpr TextId kRewardsFlip{11, 70};
constexpr TextId kPricesFlip{11, 71};

constexpr std::size_t kRewardsPerPage = 6;
constexpr float kFlipEverySeconds = 7;

std::string discountText(const RechargeItems& tier) { return std::to_string(tier.discount) + "%"; }

/// Folds the node to a line, and opens it again with its other side.
void flipOver(engine::Node* node, const engine::Point& folded, std::function<void()> change) {
    using namespace engine;
    node->runAction(sequence(
        {scaleTo(0.8f, folded.x, folded.y), delay(0.1f), callFunction(std::move(change)), scaleTo(0.8f, 1, 1)}));
}

}  // namespace

bool KXFirstRechargeLayer::init() {
    if (!openFullScreen(kTiersLayout)) return false;
    setGrowing();
    ui.hideAll({"tiao0", "copy", "chongzhi", "tipstc"});
    ui["huadong"].enable().showSideBar(false).bounce(true);
    onTap({{"backBtn", [this] { setClosed(true); }},
           {"shouchong", [] { showPanel(KXFirstCharge::node(), /*closeCurrent=*/true); }}});
    onReply(
        {{kLimitedOffers, &KXFirstRechargeLayer::onLimitedOffers}, {kRechargeList, &KXFirstRechargeLayer::onTiers}});
    request(kLimitedOffers, [] { KXSenderHandler::reqGetLimitedBuyInfo(platformKind()); });
    return true;
}

void KXFirstRechargeLayer::onExit() {
    countdown_.stop();
    GameScene::removeFunction(GameScene::kRechargeOffer);
    Panel::onExit();
}

void KXFirstRechargeLayer::onLimitedOffers(NetDataPackage* reply) {
    if (reply->getResult() == 0) {
        dropCells();
        readList<u16>(reply, tiers_);
        if (reply->failed()) tiers_.clear();
        for (RechargeItems& tier : tiers_) tier.limited = true;
    }
    request(kRechargeList, [] { KXSenderHandler::getCardRechargeList(platformKind()); });
}

void KXFirstRechargeLayer::onTiers(NetDataPackage* reply) {
    dropCells();
    std::erase_if(tiers_, [](const RechargeItems& tier) { return !tier.limited; });
    readRows(reply, reply->popU16(), tiers_);
    setRechargeInfo();
}

void KXFirstRechargeLayer::dropCells() {
    for (Timer* const timer : {&countdown_, &rewardFlip_, &priceFlip_}) timer->stop();
    ui["huadong"].clear();
    cells_.clear();
}

void KXFirstRechargeLayer::setRechargeInfo() {
    const Widget strip = ui["huadong"];
    const float top = (strip.size().height - ui["tiao0"].size().height) / 2;
    for (const Widget& row : makeRows(strip, ui["tiao0"], tiers_.size(), {0, {30, 0}, {20, top}}))
        cells_.push_back({.root = row});
    for (std::size_t i = 0; i < cells_.size(); ++i) fillCell(cells_[i], tiers_[i]);

    limitedUpdate();
    if (std::ranges::any_of(tiers_, &RechargeItems::limited)) countdown_.every(0.5f, [this] { limitedUpdate(); });
    if (kRewardsFlip.str() == "true") rewardFlip_.every(kFlipEverySeconds, [this] { doItemReversalUpdate(); });
    if (kPricesFlip.str() == "true") priceFlip_.every(kFlipEverySeconds, [this] { doTextReversalUpdate(); });
}

void KXFirstRechargeLayer::fillCell(Cell& cell, const RechargeItems& tier) {
    const Widget row = cell.root;
    row["biaoti1"].show().setText(tier.amount);
    row["wenzijg"].setText(kRealPrice(tier.price));
    row.hideAll({"kuang", "zhezhao", "wenzi", "di1", "time"});
    for (const char* const button : {"goumai", "goumai1"})
        row[button].onTap([this, product = Product(tier)] { wantBuy(product); });

    if (!tier.isMasked()) {
        setItemsShow(cell, tier);
        return setRecmmondOrNot(cell, tier);
    }
    row["zhezhao"].show();
    row.hideAll({"zhekou", "zhekou1"});
    row["zhekousm"].setText(kMaskedHead);
    row["zhekousm2"].setText(kMaskedDiscount(tier.discount));
    row["zhekousm3"].setText(kMaskedFoot);
}

void KXFirstRechargeLayer::setItemsShow(Cell& cell, const RechargeItems& tier) {
    cell.root["tubiao"].hide();
    const Widget frame = cell.root["kuang"].show();
    if (!frame) return;
    cell.rewardPage = engine::Node::create();
    cell.rewardPage->setPosition({frame.middle().x, 0});
    frame.node()->addChild(cell.rewardPage, 0, kRewardPageTag);
    makeRows(cell.rewardPage, ui["copy"], kRewardsPerPage, {3, {3, 6}, {8 - frame.middle().x, 3}});
    showRewardPage(cell, tier);
}

void KXFirstRechargeLayer::showRewardPage(const Cell& cell, const RechargeItems& tier) {
    std::size_t index = cell.onSecondPage ? kRewardsPerPage : 0;
    for (const Widget& place : rowsOf(cell.rewardPage)) {
        if (index >= tier.rewards.size()) {
            showItem(place, nullptr);
            continue;
        }
        const std::size_t number = (static_cast<std::size_t>(cell.root.tag()) + 1) * 100 + index;
        const RewardItems_Recharge& gift = tier.rewards[index++];
        ItemShow* const slot =
            showReward(place, {gift.uid, static_cast<int>(gift.itemId), gift.count, gift.quality, Reward::kByTemplate});
        slot->setNewIcon(gift.isNew != 0);
        slot->setAction("item" + std::to_string(number));  // a guide can wait for any of them
    }
}

void KXFirstRechargeLayer::setRecmmondOrNot(Cell& cell, const RechargeItems& tier) {
    const Widget row = cell.root;
    row["di1"].show(tier.recommended != 0);
    row.showAll({"goumai", "zhekou"}, tier.recommended == 0);
    if (tier.recommended) {
        row["zhekou1"].setText(discountText(tier));
        return lightUpButton(row["goumai1"], 1.9f);
    }
    const Widget line = updateIcon(row["zhekou"].node(), "pelkui/res/picture/chongzhi/hentiao1.png", kStrikeLineTag,
                                   /*fit=*/false, /*inside=*/true);
    if (!line) return;
    engine::Label* const label = engine::Label::create(discountText(tier), "Helvetica-Bold", 26);
    label->setColor(KXUtilExt::getInstance()->getColor3B(kParchment));
    label->setScaleY(-1);
    label->setPosition(line.middle());
    line.node()->setScaleY(1);
    line.node()->addChild(label, 0, kDiscountTag);
    cell.strikeLine = line.node();
    if (tier.offerFlag != 0 && !tier.limited) cell.discount = label;
}

void KXFirstRechargeLayer::limitedUpdate() {
    const Text left = timeLeftToday();
    for (std::size_t i = 0; i < cells_.size() && tiers_[i].limited; ++i) cells_[i].root["time"].show().setText(left);
}

// The flips end with their cells, so an index stays good while they run.

void KXFirstRechargeLayer::doItemReversalUpdate() {
    for (std::size_t i = 0; i < cells_.size(); ++i) {
        if (!cells_[i].rewardPage || tiers_[i].rewards.size() <= kRewardsPerPage) continue;
        flipOver(cells_[i].rewardPage, {0.01f, 1}, [this, i] { changeItem(cells_[i], tiers_[i]); });
    }
}

void KXFirstRechargeLayer::doTextReversalUpdate() {
    for (std::size_t i = 0; i < cells_.size(); ++i) {
        if (!cells_[i].discount) continue;
        flipOver(cells_[i].strikeLine, {1, 0.01f}, [this, i] { changeText(cells_[i], tiers_[i]); });
    }
}

void KXFirstRechargeLayer::changeItem(Cell& cell, const RechargeItems& tier) {
    cell.onSecondPage = !cell.onSecondPage;
    showRewardPage(cell, tier);
}

void KXFirstRechargeLayer::changeText(Cell& cell, const RechargeItems& tier) {
    cell.onSlogan = !cell.onSlogan;
    cell.discount->setString(cell.onSlogan ? kTierSlogan.str() : discountText(tier));
}

void KXFirstRechargeLayer::wantBuy(const Product& product) {
    buyProduct(product);
    setClosed(true);
}

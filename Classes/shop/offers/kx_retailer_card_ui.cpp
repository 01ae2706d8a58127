#include "Classes/shop/offers/kx_retailer_card_ui.h"

#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/shop/retailer_card.h"
#include "Classes/store/hud_requests.h"
#include "Classes/ui/kit/rows.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kCampaignLayout{"pelk_jdk/ui_jdk.gui.xml", {"huadong", "item0", "lingqu0", "chongzhi", "close0"}};
const HookFilling kCampaignOpening{openRetailerCard,
                                   [](const RetailerCard& card) { showPanel(KXRetailerCardUI::node(card)); }};

constexpr u16 kCampaignDayClaimed = 0x3C1B;
enum CampaignState : u8 { kToBePaid = 1, kToBeClaimed, kClaimedToday, kAllClaimed };
constexpr u8 kDayIsClaimed = 2;

constexpr TextId kCampaignDay{11, 41};
constexpr TextId kCampaignLevel{11, 42};
constexpr TextId kCampaignIsOver{11, 47};
constexpr TextId kNextDayTomorrow{11, 48};

void fillCampaignDay(Widget row, const RetailerCardDay& day) {
    row["day"].setText(kCampaignDay(int{day.day}));
    row["itemname"].setText(day.name);
    row["yilingqu"].show(day.status == kDayIsClaimed);
    if (day.level != 0) row["level"].setText(kCampaignLevel(int{day.level}));
    showReward(row["item"], {day.itemId, static_cast<int>(day.iconId), 1, day.quality, Reward::kByTemplate});
}

}  // namespace

KXRetailerCardUI* KXRetailerCardUI::node(const RetailerCard& card) {
    if (getInstance()) return getInstance();
    KXRetailerCardUI* const panel = initPanel(
        new KXRetailerCardUI({card.rechargeId, card.rechargeCardId, card.rechargePrice, card.rechargeAmount}));
    if (panel) panel->setInfo(card);
    return panel;
}

bool KXRetailerCardUI::init() {
    const auto close = [this] { setClosed(); };
    onTap({{"close0", close},
           {"totalcontainers", close},
           {"hdgzbut", [this] { ui["hdgz"].show(); }},
           {"close1", [this] { ui["hdgz"].hide(); }},
           {"lingqu0", [this] { requestQuietly(kCampaignDayClaimed, KXSenderHandler::reqGetRetailerCardReward); }},
           {"chongzhi", [this] {
                buyProduct(product_);
                setClosed();
            }}});
    onReply({{kCampaignDayClaimed, &KXRetailerCardUI::onClaimed}});
    if (!open(kCampaignLayout)) return false;
    ui["hdgz"].hide();
    return true;
}

void KXRetailerCardUI::setInfo(const RetailerCard& card) {
    if (ui["chongzhi"].show(card.state == kToBePaid).isShown()) lightUpButton(ui["chongzhi"], 3.2f);
    ui["lingqu0"].show(card.state == kToBeClaimed);
    ui["shuoming1"]
        .show(card.state == kClaimedToday || card.state == kAllClaimed)
        .setText(card.state == kAllClaimed ? kCampaignIsOver : kNextDayTomorrow);
    fillRows(ui["huadong"], ui["item0"], card.days, fillCampaignDay, {.columns = 0, .origin = {1, 0}});
}

void KXRetailerCardUI::onClaimed(NetDataPackage* reply) {
    const auto card = engine::Ref<RetailerCard>::adopt(new RetailerCard);
    card->read(reply, /*full=*/false);
    if (!reply->failed()) setInfo(*card);
}

/*
 * Turns taps on the offer buttons into panels: some open at once, while the activity list and the
 * gift card are first requested and open when their reply arrives. init binds taps and replies,
 * hides the group and then asks whether the gift card is offered. That answer is kept in
 * giftCardOffered_, which layOutGroup reads the next time the group is toggled. The HUD is told
 * whenever the group opens or closes, so that its activity effect follows.
 */
#include "Classes/hud/panels/kx_main_tool_bar.h"

#include "Classes/hud/main_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/shop/retailer_card.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/hud_requests.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"
#include "kxtek/layout/component.h"

namespace {

const PanelLayout kToolBarLayout{"pelk_mainui/ui_anniu_1.gui.xml",
                                 {"btns", "chongzhi", "shouchong", "btn1", "zhankai", "huodong", "fuli"}};

enum ToolBarCode : u16 { kGiftCardSwitch = 0x3C17, kGiftCard = 0x3C19, kActivityList = 0x4F31 };
enum ToolBarPoint { kGroupPoint = 309, kActivityPoint = 310, kWelfarePoint = 450, kGiftCardPoint = 9998 };

void onActivityList(NetDataPackage* package) {
    std::vector<sHuoDongItem> items;
    readList<u8>(package, items, [package](sHuoDongItem& item) {
        readFields(package, item.activityId, item.isOpen, item.value1, item.value2, item.value3, item.name,
                   item.activityType, item.picture1, item.picture2);
    });
    if (package->failed()) return;
    // Added after the failure check and before the store is replaced: a broken reply leaves the
    // former list as it was, and an empty one still yields this single entry.
    items.push_back({.isOpen = 1, .name = "", .activityType = 988, .picture1 = "gg", .picture2 = "gdhd"});  // the news
    store().activityItems = std::move(items);
    if (!isPanelOpen("ActivitesUI")) openPanel("ActivitesUI");
}

void onGiftCard(NetDataPackage* package) {
    RedPoints::funcRedClicked(kGiftCardPoint);
    const auto card = engine::Ref<RetailerCard>::adopt(new RetailerCard);
    card->read(package, /*full=*/true);
    if (!package->failed()) openRetailerCard(*card);
}

}  // namespace

// A second bar takes over the pointer while the first may still exist, and a failed init leaves it
// null.
KXMainToolBar* KXMainToolBar::node() { return instance_ = initPanel(new KXMainToolBar); }

KXMainToolBar::~KXMainToolBar() {
    // An older bar can be destroyed after its successor was made, and must not clear the
    // successor's pointer.
    if (instance_ == this) instance_ = nullptr;
}

bool KXMainToolBar::init() {
    if (!openHud(kToolBarLayout, {"btns"})) return false;
    onTap({
        {"chongzhi", [] { showRecharge(); }},
        {"shouchong", [] { openPanel("KXFirstCharge"); }},
        {"btn1", &KXMainToolBar::toggleGroup},
        {"huodong", [] { KXSenderHandler::requestHuodongInfo(); }},
        {"fuli", [] { openPanel("KXWelfare"); }},
        {"jdk", [] { KXSenderHandler::reqGetRetailerCardUI(); }},
    });
    onReply({
        {kActivityList, &onActivityList},
        {kGiftCard, &onGiftCard, [] { RedPoints::funcRedClicked(kGiftCardPoint); }},
        {kGiftCardSwitch, &KXMainToolBar::onGiftCardSwitch},
    });
    ui.hideAll({"huodong", "fuli", "jdk", "zhankai"});
    ui["btn1"].showRedPoint(kGroupPoint);
    ui["huodong"].showRedPoint(kActivityPoint);
    ui["fuli"].showRedPoint(kWelfarePoint);
    KXSenderHandler::reqGetIsOpenRetailerCard();
    return true;
}

int KXMainToolBar::getUnLockAWNums() {
    // Adds two bools, so the result is 0, 1 or 2. The gift card doesn't count.
    return isExistFuncWithUnLockToolBar(kActivityFunction) + isExistFuncWithUnLockToolBar(kWelfareFunction);
}

// ---- The group ----

bool KXMainToolBar::closeGroup() {
    // Read before the hiding below, which changes the answer.
    const bool wasOpen = isGroupShown();
    ui["zhankai"].hide();
    if (MainUI* const hud = running::hud()) hud->isShowActivityEffect(false);
    return wasOpen;
}

void KXMainToolBar::toggleGroup() {
    RedPoints::funcRedClicked(kGroupPoint);
    layOutGroup();
    // While the world has an event flag, the group can't be toggled shut: shown with flag 0 gives
    // false and closes, shown with flag 3 gives true and stays.
    const bool open = !isGroupShown() || (running::world() && running::world()->getEventFlag() != 0);
    ui["zhankai"].show(open);
    if (MainUI* const hud = running::hud()) hud->isShowActivityEffect(open);
}

/// The buttons that there are take the layout's places from the first on, before a backing of their width.
void KXMainToolBar::layOutGroup() {
    constexpr const char* kButtons[] = {"fuli", "huodong", "jdk"};
    constexpr const char* kBackings[] = {"fuli_di", "hdfl_di", "jdk_di"};
    if (getUnLockAWNums() == 0) return;
    const bool isThere[] = {isExistFuncWithUnLockToolBar(kWelfareFunction),
                            isExistFuncWithUnLockToolBar(kActivityFunction), giftCardOffered_};
    std::size_t count = 0;
    for (std::size_t i = 0; i < std::size(kButtons); ++i) {
        if (!isThere[i] || !ui[kButtons[i]]) continue;
        // Places are the original positions of the buttons themselves, since a current one may
        // have been moved by an earlier call. Without welfare, but with activities and the gift
        // card, "huodong" goes to the place of "fuli" and "jdk" to that of "huodong"; count ends
        // at 2.
        const auto* const place = ui[kButtons[count++]].as<KXUIEComponent>();
        if (place) ui[kButtons[i]].moveTo(place->getOriginPos().x, place->getOriginPos().y);
    }
    ui["jdk"].show(giftCardOffered_);
    // The backing is picked by the count, not by which buttons are there: 2 shows "hdfl_di" alone,
    // 0 shows none.
    for (std::size_t i = 0; i < std::size(kBackings); ++i) ui[kBackings[i]].show(i + 1 == count);
}

void KXMainToolBar::onGiftCardSwitch(NetDataPackage* package) {
    bool offered = false;
    bool isNews = false;
    readFields(package, offered, isNews);
    if (package->failed()) return;
    // An offer holds for as long as this bar lives; a later reply without one doesn't withdraw it.
    giftCardOffered_ |= offered;
    if (!isNews) return;
    // Looked up before the points are touched below, so it tells about earlier news. Only the
    // first news raises the two points, welfare's included.
    const bool toldBefore = store().funcRedMap.contains(kGiftCardPoint);
    ui["jdk"].showRedPoint(kGiftCardPoint);
    if (toldBefore) return;
    for (const int point : {kGiftCardPoint, kWelfarePoint}) RedPoints::updateFuncRedWithDetail(point, 1);
}

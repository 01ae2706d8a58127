#include "Classes/hud/panels/kx_main_tool_bar.h"

#include "Classes/hud/main_ui.h"
#include "Classes/hud/panels/hud_layout.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/shop/retailer_card.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/hud_requests.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/layout/component.h"

namespace {

const PanelLayout kToolBarLayout{"pelk_mainui/ui_anniu_1.gui.xml",
                                 {"btns", "chongzhi", "shouchong", "btn1", "zhankai", "huodong", "fuli"}};

enum ToolBarCode : u16 { kGiftCardSwitch = 0x3C17, kGiftCard = 0x3C19, kActivityList = 0x4F31 };
enum ToolBarPoint { kGroupPoint = 309, kActivityPoint = 310, kWelfarePoint = 450, kGiftCardPoint = 9998 };

void onActivityList(NetDataPackage* package) {
    if (refused(package)) return;
    std::vector<sHuoDongItem> items;
    readList<u8>(package, items, [package](sHuoDongItem& item) {
        readFields(package, item.activityId, item.isOpen, item.value1, item.value2, item.value3, item.name,
                   item.activityType, item.picture1, item.picture2);
    });
    if (package->failed()) return;
    items.push_back({.isOpen = 1, .name = "", .activityType = 988, .picture1 = "gg", .picture2 = "gdhd"});  // the news
    store().activityItems = std::move(items);
    if (!isPanelOpen("ActivitesUI")) openPanel("ActivitesUI");
}

void onGiftCard(NetDataPackage* package) {
    RedPoints::funcRedClicked(kGiftCardPoint);
    if (package->getResult() != 0) return;
    const auto card = engine::Ref<RetailerCard>::adopt(new RetailerCard);
    card->read(package, /*full=*/true);
    if (!package->failed()) openRetailerCard(*card);
}

}  // namespace

KXMainToolBar* KXMainToolBar::node() {
    auto* const bar = engine::autoreleased(new KXMainToolBar);
    return bar->init() ? instance_ = bar : nullptr;
}

KXMainToolBar::KXMainToolBar() : replies_(this, {kGiftCardSwitch, kGiftCard, kActivityList}) {}

KXMainToolBar::~KXMainToolBar() {
    if (instance_ == this) instance_ = nullptr;
}

bool KXMainToolBar::init() {
    surface_ = openHudLayout(kToolBarLayout, *this, this, {"btns"});
    if (!surface_) return false;
    KXSenderHandler::reqGetIsOpenRetailerCard();
    for (const char* const name : {"huodong", "fuli", "jdk", "zhankai"}) uiShowNode(surface_, name, false);
    redPoints_.emplace_back(kGroupPoint, surface_->getUINode("btn1"));
    redPoints_.emplace_back(kActivityPoint, surface_->getUINode("huodong"));
    redPoints_.emplace_back(kWelfarePoint, surface_->getUINode("fuli"));
    return true;
}

engine::Size KXMainToolBar::getToolBarContentSize() const { return surface_->getMainRoot()->getContentSize(); }

int KXMainToolBar::getUnLockAWNums() { return isToolUnlocked(kActivityFunction) + isToolUnlocked(kWelfareFunction); }

// ---- The group ----

bool KXMainToolBar::isGroupShown() const { return surface_->getUINode("zhankai")->isVisible(); }

bool KXMainToolBar::closeGroup() {
    const bool wasOpen = isGroupShown();
    uiShowNode(surface_, "zhankai", false);
    return wasOpen;
}

void KXMainToolBar::toggleGroup() {
    RedPoints::funcRedClicked(kGroupPoint);
    layOutGroup();
    engine::Node* const group = surface_->getUINode("zhankai");
    const bool open = !group->isVisible() || running::world()->getEventFlag() != 0;
    group->setVisible(open);
    running::hud()->isShowActivityEffect(open);
}

void KXMainToolBar::layOutGroup() {
    constexpr const char* kBackings[] = {"fuli_di", "hdfl_di", "jdk_di"};
    const int unlocked = getUnLockAWNums();
    if (unlocked == 0) return;
    int buttons = 0;
    // From the first place on, without gaps.
    const KXUIEComponent* const places[] = {surface_->getUINode("fuli"), surface_->getUINode("huodong"),
                                            surface_->getUINode("jdk")};
    const auto put = [&](const char* name, bool shown) {
        KXUIEComponent* const button = surface_->getUINode(name);
        if (button && shown) button->setPosition(places[buttons++]->getOriginPos());
    };
    put("fuli", isToolUnlocked(kWelfareFunction));
    put("huodong", isToolUnlocked(kActivityFunction));
    put("jdk", giftCardOffered_);
    uiShowNode(surface_, "jdk", giftCardOffered_);
    for (int i = 0; i < std::ssize(kBackings); ++i) uiShowNode(surface_, kBackings[i], i + 1 == buttons);
}

void KXMainToolBar::onTouchInUE(const std::string& name, UIBaseComponent*) {
    if (!running::world() || !running::hud()) return;
    if (name == "chongzhi") showRecharge();
    if (name == "shouchong") openPanel("KXFirstCharge");
    if (name == "btn1") toggleGroup();
    if (name == "huodong") KXSenderHandler::requestHuodongInfo();
    if (name == "fuli") openPanel("KXWelfare");
    if (name == "jdk") KXSenderHandler::reqGetRetailerCardUI();
}

void KXMainToolBar::onReceived(NetDataPackage* package) {
    switch (package->getType()) {
        case kActivityList:
            return onActivityList(package);
        case kGiftCard:
            return onGiftCard(package);
        case kGiftCardSwitch:
            return onGiftCardSwitch(package);
    }
}

void KXMainToolBar::onGiftCardSwitch(NetDataPackage* package) {
    bool offered = false;
    bool isNews = false;
    readFields(package, offered, isNews);
    if (package->getResult() != 0 || package->failed()) return;
    giftCardOffered_ |= offered;
    if (!isNews) return;
    const bool toldBefore = store().funcRedMap.contains(kGiftCardPoint);
    giftCardPoint_ = {};
    giftCardPoint_ = {kGiftCardPoint, surface_->getUINode("jdk")};
    if (toldBefore) return;
    for (const int point : {kGiftCardPoint, kWelfarePoint}) RedPoints::updateFuncRedWithDetail(point, 1, 0);
}

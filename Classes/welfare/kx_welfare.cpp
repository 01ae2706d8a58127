/*
 * Builds the hub's picture buttons from the functions in the store and opens the panel behind the
 * one that is tapped. updateFuncBtnState does the work, both in init and through refresh:
 * listedHubButtons picks the entries of kHubButtons to show, and each is then placed and filled.
 * One running index ties a button's place to that of its companion node, which belongs to the
 * layout and not to the list.
 */
#include "Classes/welfare/kx_welfare.h"

#include <algorithm>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/welfare/welfare_looks.h"
#include "Classes/world/functions.h"
#include "Classes/world/red_points.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/layout/button.h"
#include "kxtek/ui/base_image.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kHubLayout{"pelk_mainui/ui_gongneng_fuli_1.gui.xml", {"close", "scroll", "fuli1"}};
const PanelOpener kHubOpener{"KXWelfare", [](const OpenerArgs&) { return KXWelfare::createWelfare(); }};

constexpr int kHubPoint = 450;
constexpr int kInvitationLevel = 30;
constexpr int kHubColumns = 4, kHubPage = 8;

struct HubButton {
    int id;
    const char* picture;  // with "1" behind it when pressed
    const char* opener;   // null: the server's reply opens it
    // A layout may hold a fixed button for it, which isn't used, and a node that belongs at that button's middle.
    const char* placeholder;
    const char* companion;
};
constexpr HubButton kHubButtons[] = {
    {KXWelfare::kDailyMissions, "meirirenwu", "KXDailyMission", "btn2", "btn02"},
    {KXWelfare::kLoginAward, "icon4500", nullptr, "btn6", "btn06"},
    {KXWelfare::kBlessings, "zhfujiangli", "KXBlessAwardUI", "btn8", "btn08"},
    {KXWelfare::kRedPackets, "icon4510", "DistributeMoneyUI", "btn1", "btn01"},
    {KXWelfare::kDungeonRanking, "mingjing", "UndercityRankUI", "btn3", "btn03"},
    {KXWelfare::kGiftCode, "icon4540", "KXCDKeyExchange", "btn7", ""},
    {KXWelfare::kCompensation, "icon4560", "KXMaintainReward", "btn5", "btn04"},
    {KXWelfare::kInvitation, "icon4590", "KXTwoDCode", "btn9", "btn09"},
};

// Both must hold: the store's login reward, and a config value that reads exactly "true".
bool offersLoginAward() {
    return store().loginReward &&
           KXUtilExt::getInstance()->getStringByConfig("willback", "MEIRIDENGLU", "show", "") == "true";
}

std::vector<HubButton> listedHubButtons() {
    std::vector<HubButton> listed;
    const auto add = [&listed](int id) {
        // An id without an entry in the table is dropped, so a function that the server adds gets
        // no button until it has one.
        if (const auto* const button = std::ranges::find(kHubButtons, id, &HubButton::id);
            button != std::end(kHubButtons))
            listed.push_back(*button);
    };
    for (const sToolBarFuncInfo& function : store().funcUnlockCache.toolBarFuncs) {
        // The sub-functions of this one toolbar function are the hub's; the others are passed
        // over.
        if (function.funcId != kWelfareFunction) continue;
        for (const auto& [id, shown] : function.subFuncs)
            if (shown && id != KXWelfare::kCompensation && (id != KXWelfare::kLoginAward || offersLoginAward()))
                add(id);
    }
    // Compensation is skipped in the loop above and added here, so the store's flag alone decides
    // on it, and it comes last.
    if (store().maintainRewardFlag) add(KXWelfare::kCompensation);
    return listed;
}

// Red packets and gift codes get no red point, and the invitation gets one from level 30 on.
bool wearsRedPoint(int id) {
    return id != KXWelfare::kRedPackets && id != KXWelfare::kGiftCode &&
           (id != KXWelfare::kInvitation || store().level >= kInvitationLevel);
}

void pressHubButton(const HubButton& button) {
    // The login award has no opener: this asks for its data, and the reply opens the panel.
    if (!button.opener) return KXSenderHandler::getContinueLoginConfig();
    openPanel(button.opener);
    if (button.id == KXWelfare::kBlessings) RedPoints::updateFuncRedWithDetail(KXWelfare::kGiftCode, 0);
    // The same test as in fillHubItem, so the point is cleared only at a level at which the button
    // can wear it.
    if (button.id == KXWelfare::kInvitation && wearsRedPoint(KXWelfare::kInvitation))
        RedPoints::updateFuncRedWithDetail(KXWelfare::kInvitation, 0);
}

void fillHubItem(Widget item, const HubButton& button) {
    const std::string picture = std::string("pelkui/res/picture/ui_icon/") + button.picture;
    // The button is captured by value, as the list it comes from is local to updateFuncBtnState.
    const Widget tapped = item["btn1"].enable().onTap([button] { pressHubButton(button); }, std::to_string(button.id));
    // Without a KXUIButton the pictures are left out, but the tap, the red point and the tag still
    // apply.
    if (auto* const face = tapped.as<KXUIButton>()) {
        face->setImgTextUp(UIBaseImage::createFromPath(picture + ".png"));
        face->setImgTextDown(UIBaseImage::createFromPath(picture + "1.png"));
    }
    if (wearsRedPoint(button.id)) item["btn01"].showRedPoint(button.id);
    item.setTag(button.id);
}

/// Only the layout's own widgets: the file of an item has two of the same names.
Widget fixedWidget(Widget ui, const char* name) {
    const auto* const surface = ui.as<TopUIEditNode>();
    return surface ? surface->getUINode(name) : nullptr;
}

void placeCompanion(Widget ui, const HubButton& button, int index) {
    // Index 5 is in column 1 of the second line: 23 + 153 = 176 and 60 + 123 = 183.
    const engine::Point corner{static_cast<float>(23 + 153 * (index % kHubColumns)),
                               static_cast<float>(60 + 123 * (index / kHubColumns))};
    const Widget companion = fixedWidget(ui, button.companion);
    // The placeholder's middle serves as an offset from the corner, and taking off the companion's
    // own middle centres it there.
    const engine::Point place = corner + fixedWidget(ui, button.placeholder).middle() - companion.middle();
    companion.moveTo(place.x, place.y);
}

void placeHubItem(Widget item, int index, int pageWidth) {
    const int page = index / kHubPage, line = index % kHubPage / kHubColumns, column = index % kHubColumns;
    item.moveTo(static_cast<float>(45 + 150 * column + pageWidth * page),
                static_cast<float>(85 + 128 * line) - item.middle().y);
}

}  // namespace

KXWelfare* KXWelfare::createWelfare() {
    if (auto* const open = getInstance()) return open;
    return initPanel(new KXWelfare);
}

void KXWelfare::refresh() {
    if (KXWelfare* const hub = getInstance()) hub->updateFuncBtnState();
}

bool KXWelfare::init() {
    RedPoints::funcRedClicked(kHubPoint);
    // updateFuncBtnState uses the scroll node without a test, so the hub doesn't open without one.
    if (!openWindow(kHubLayout) || !ui["scroll"].scrollNode()) return false;
    onTapBeside("totalcontainers", &Panel::setClosedEvent);
    onTap({
        {"left_jt", [this] { welfareLooks::turnPage(ui["scroll"], /*forward=*/false); }},
        {"right_jt", [this] { welfareLooks::turnPage(ui["scroll"], /*forward=*/true); }},
    });
    welfareLooks::scrollByPages(ui["scroll"]);
    ui["scroll"].scrollNode()->setCompleteFunc(this, &KXWelfare::Nextpage);
    // Hidden but kept, as placeCompanion still measures where their middles are.
    for (const HubButton& button : kHubButtons) fixedWidget(ui, button.placeholder).hide();
    updateFuncBtnState();
    return true;
}

void KXWelfare::updateFuncBtnState() {
    const Widget list = ui["scroll"];
    const int pageWidth = static_cast<int>(list.scrollNode()->getScrollRect().width);
    const std::vector<HubButton> buttons = listedHubButtons();
    int index = 0;
    fillRows(list, ui["fuli1"], buttons, [&](Widget item, const HubButton& button) {
        // index must rise after both placements, which have to see the same value.
        placeCompanion(ui, button, index);
        placeHubItem(item, index, pageWidth);
        fillHubItem(item, button);
        ++index;
    });
    // index has become the number of buttons by now.
    welfareLooks::fillUpPages(list, index, kHubPage);
    list.scrollNode()->resetBounds();
    // Up to eight buttons fit on one page, and the arrows are left as they are.
    if (index <= kHubPage) return;
    hasMorePages_ = true;
    ui["left_jt"].show();
}

void KXWelfare::Nextpage(engine::Node*) {
    if (hasMorePages_) ui.showAll({"left_jt", "right_jt"});
}

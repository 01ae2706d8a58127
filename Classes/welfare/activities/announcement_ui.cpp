/*
 * Shows a board of announcements, with a tab for each and a pane for the text of the chosen one.
 * Opening it sends a request, and the reply is turned into tabs and shows its first announcement
 * at once. Each tab keeps a copy of its announcement, so changing tabs needs no further request.
 * The text pane is cleared, filled and measured anew for each announcement.
 */
#include "Classes/welfare/activities/announcement_ui.h"

#include <algorithm>

#include "Classes/app/game_scene.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/welfare/welfare_looks.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/switch_button.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/platform/cc_platform_config_ext.h"
#include "kxtek/ui/base_image.h"
#include "kxtek/ui/base_rect.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kBoardLayout{"pelk_gonggao/ui_gonggao_1.gui.xml",
                               {"huadong1", "huadong2", "biaoqian", "biaoti", "neirong", "close"}};
const PanelOpener kBoardOpener{"AnnouncementUI", [](const OpenerArgs&) { return AnnouncementUI::node(); }};

constexpr int kFunctionNameTexts = 10000;  // of table 1, plus the function's id

std::unique_ptr<UIBaseImage> tabPicture(u32 number) {
    return UIBaseImage::createFromPath(kxStringFormat("pelkui/res/picture/gonggao/{0%d}.png", number));
}

void dressTab(KXUISwitchButtonExt& tab, const stAnnoucement& announcement) {
    tab.setBtnTouchEffect(false);
    // The picture is tested because its image is used right away; without it the tab keeps the
    // background that it has.
    if (const auto picture = tabPicture(announcement.tabImage))
        tab.setBaseRect(UIBaseRect::createWithImage(picture->getImage(), UIBaseStyle::IMAGE_STYLE_BACK_4_CENTER, 70));
    tab.setImgTextDown(tabPicture(announcement.tabDownImage));
}

void openAnnouncedFunction(int id) {
    // The guild to equipment growth test takes in every id between the two, so it rests on how
    // those constants are numbered. An id that matches nothing here is ignored.
    if (id == kFriendFunction)
        openPanel("ChildMenuUI::friendList", {4, 28, 0}, /*closeCurrent=*/true);
    else if ((id >= kGuildFunction && id <= kEquipGrowthFunction) || id == kTeamFunction || id == kWingFunction)
        GameWorld::openFunc(id);
}

}  // namespace

bool AnnouncementUI::init() {
    if (!openWindow(kBoardLayout)) return false;
    for (const char* const pane : {"huadong1", "huadong2"})
        ui[pane].enable().scrollVertically().showSideBar(false).bounce(false);
    // The handler is in place before the request goes out, so the reply can't miss it.
    onReply({{kAnnouncementsReply, &AnnouncementUI::showList}});
    KXSenderHandler::getAnnouncement(0, 0);
    return true;
}

void AnnouncementUI::onExit() {
    GameScene::removeFunction(GameScene::kAnnouncement);
    SteadyPanel::onExit();
}

void AnnouncementUI::showList(NetDataPackage* package) {
    const std::vector<stAnnoucement> announcements = readAnnouncements(package);
    // A reply that is cut short leaves the tabs and the text as they are.
    if (package->failed()) return;
    std::vector<KXUISwitchButtonExt*> tabs;
    fillRows(ui["huadong1"], ui["biaoqian"], announcements, [&](Widget row, const stAnnoucement& announcement) {
        // No tab has been collected yet when the first row is filled, so that one alone starts
        // checked, in keeping with the announcement shown at the end.
        const Widget tab = row["btn"].check(tabs.empty()).onTap([this, announcement] { showNotify(announcement); });
        tabs.push_back(tab.as<KXUISwitchButtonExt>());
        if (tabs.back()) dressTab(*tabs.back(), announcement);
    });
    // The group can be formed only after the loop, when all its tabs are known.
    KXUISwitchButtonExt::formGroup(tabs);
    if (!announcements.empty()) showNotify(announcements.front());
}

void AnnouncementUI::showNotify(const stAnnoucement& announcement) {
    ui["biaoti"].setRichText(markup(announcement.title),
                             {.size = 24, .color = kGoldYellow, .anchor = TEXT_ANCHOR_CENTER});

    const Widget area = ui["neirong"].clear();
    if (!area) return;
    // There is one button at most, however high the count is; below, the count only decides how
    // wide a column is.
    const std::vector<Widget> buttons = makeRows(area, ui["but1"], announcement.buttonCount > 0 ? 1 : 0);
    // The height starts as that of the text plus a gap of 30, and the button is placed from there.
    float height = area.setRichText(markup(announcement.content), {.links = this})->getHeigh() + 30;
    for (const Widget& button : buttons) {
        // Copied out so that the tap handler holds a plain number and no reference to the
        // announcement.
        const int id = announcement.buttonFuncId;
        // In an area 600 wide, a count of 1 gives a column of 600 with its middle at 300, a count
        // of 2 gives 300 and 150, and 3 or more give 200 and 100. The loop runs only for counts
        // above 0, so the divisor is never 0.
        const int column = static_cast<int>(area.size().width) / std::min<int>(announcement.buttonCount, 3);
        button.rename(std::to_string(id)).setText(TextId{1, kFunctionNameTexts + id});
        button.onTap([id] { openAnnouncedFunction(id); });
        button.moveTo(static_cast<float>(column / 2) - button.middle().x, height + button.size().height);
        // The button takes twice its height: with text and gap at 300 and a button 40 high, it is
        // placed at 340 and the area ends at 380.
        height += 2 * button.size().height;
    }
    // The area gets its new size before the bounds are reset, as they have to follow the new
    // content; the scroll back to the start comes last, so a short text doesn't open at the
    // position of a longer one.
    area.node()->setContentSize({area.size().width, height});
    if (KXUIScrollNode* const list = ui["huadong2"].scrollNode()) list->resetBounds();
    ui["huadong2"].scrollTo(0, 0);
}

void AnnouncementUI::textLink(const std::string& link, engine::Point) { CCPlatformConfigExt::openURL(link); }

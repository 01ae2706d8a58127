/*
 * Shows help as pages side by side, with tabs that follow the page. The mode picks a Topic once,
 * and title, pictures, captions and texts all come from it. init() opens the layout, and
 * setScrollInfo() makes as many pages as the settings give pictures for, each filled by
 * fillPage(). Tabs and pages steer each other: turnTo() scrolls to a page, and the end of a scroll
 * marks its tab.
 */
#include "Classes/battlefield/big_world/big_world_and_mo_ba_help_ui.h"

#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "engine/nodes/sprite.h"
#include "kxtek/base/strings.h"

// What differs between the two kinds of help. Pictures and captions are file name prefixes
// numbered from 1 across all pages, while the texts go up by one per page.
struct BigWorldAndMoBaHelpUI::Topic {
    const char* title;    // a widget
    const char* section;  // of the settings
    const char* pictures;
    const char* captions;
    int firstText;  // of table 7
    bool hasThirdTab;
};

namespace {

const PanelLayout kHelpPagesLayout{
    "pelk_moba/bangzhujiemian.gui.xml", {"gundongdo111", "di100", "guanbianniu"}, {"gundongdi"}};
const PanelOpener kHelpPagesOpener{"BigWorldAndMoBaHelpUI",
                                   [](const OpenerArgs& args) { return BigWorldAndMoBaHelpUI::node(args[0]); }};

constexpr BigWorldAndMoBaHelpUI::Topic kBigWorldTopic{"dashijiebiaoti", "BIGWORLDMAP", "dashijietu_",
                                                      "dashijiezi_",    401,           false};
constexpr BigWorldAndMoBaHelpUI::Topic kArenaTopic{"mobabiaoti", "MOBAMAP", "mobatu_", "mobazi_", 501, true};

constexpr int kCellsOfAHelpPage = 4;
constexpr int kHelpTabs = 3;
constexpr float kHelpCellGap = 18;
// The direction passed to the page calls of the scroll node.
constexpr short kSideways = 1;

/// With its middle at this share of the cell's height. False without the picture.
bool addHelpPicture(Widget cell, const char* prefix, int number, float height) {
    const std::string file = kxStringFormat("pelkui/res/picture/moba1/{0%s}{1%d}.png", prefix, number);
    // Gives the two pictures of a cell different tags; a height of 0.5 becomes 50.
    const int tag = static_cast<int>(height * 100);
    const Widget picture = updateIcon(cell.node(), file, tag, /*fit=*/false, /*inside=*/true);
    return static_cast<bool>(picture.moveTo(cell.middle().x, cell.size().height * height));
}

}  // namespace

BigWorldAndMoBaHelpUI* BigWorldAndMoBaHelpUI::node(int mode) {
    // An open panel keeps its topic, whatever mode is asked for now.
    if (getInstance()) return getInstance();
    return initPanel(new BigWorldAndMoBaHelpUI(mode == kBigWorld ? kBigWorldTopic : kArenaTopic));
}

bool BigWorldAndMoBaHelpUI::init() {
    if (!openWindow(kHelpPagesLayout) || !ui["gundongdi"].scrollNode()) return false;
    ui["gundongdo111"].hide();
    onTap({{"qiehuan#", &BigWorldAndMoBaHelpUI::turnTo}});
    ui.hideAll({kBigWorldTopic.title, kArenaTopic.title});
    ui[topic_.title].show();
    ui["qiehuan3"].show(topic_.hasThirdTab);
    setSwitchBtn(1);
    setScrollInfo();
    return true;
}

void BigWorldAndMoBaHelpUI::setScrollInfo() {
    KXUIScrollNode& pages = *ui["gundongdi"].enable().scrollHorizontally().scrollNode();
    pages.setViewPortAlignPage(true);
    pages.setSpeedToChangePage(1);
    pages.setDelegate(this);

    const int pictures =
        stringToInt(KXUtilExt::getInstance()->getStringByConfig("willback", topic_.section, "count", ""));
    const Widget pattern = ui["gundongdo111"];
    // The gap fills up what a page lacks to the width of the view, so each page starts one view
    // further on. With a view of 800 and a page of 760 it is 40.
    const Grid sideBySide{.columns = 0, .gap = {pages.getContentSize().width - pattern.size().width, 0}};
    ui["di100"].hide();
    int index = 0;
    // Only full pages are made: 12 pictures give three, and a remainder below four gets none. A
    // negative count is taken as 0.
    for (const Widget& page : makeRows(ui["gundongdi"], pattern, std::max(pictures, 0) / kCellsOfAHelpPage, sideBySide))
        fillPage(page, index++);
}

void BigWorldAndMoBaHelpUI::fillPage(Widget page, int index) const {
    const Widget pattern = ui["di100"];
    const Grid inLine{.columns = 0, .gap = {kHelpCellGap, 0}, .origin = {kHelpCellGap, pattern.position().y - 3}};
    // Page index 2 starts from 8, so its cells take pictures 9 to 12.
    int number = index * kCellsOfAHelpPage;
    for (const Widget& cell : makeRows(page, pattern, kCellsOfAHelpPage, inLine)) {
        ++number;
        // A cell is shown only with both its picture and its caption; without the picture the
        // caption isn't tried.
        cell.show(addHelpPicture(cell, topic_.pictures, number, 0.5f) &&
                  addHelpPicture(cell, topic_.captions, number, 0.9f));
    }

    constexpr int kMargin = 30;
    // The margin is taken off both sides: a page 760 wide leaves 700 for the text.
    KXTextShow* const text = KXTextShow::node(static_cast<int>(page.size().width) - 2 * kMargin, 0, {0, 0, 0, 1});
    text->addText(TextId{7, topic_.firstText + index});
    text->setAnchorPoint({0, 0.5f});
    // With the anchor at half its height, the text is centred on this line however many rows it
    // has. A page 400 high puts it at 365.
    text->setPosition(kMargin, page.size().height / 8 * 7 + 15);
    page.add(text);
}

void BigWorldAndMoBaHelpUI::turnTo(int tab) {
    setSwitchBtn(tab);
    KXUIScrollNode& pages = *ui["gundongdi"].scrollNode();
    // Tabs count from 1 and pages from 0, so tab 2 is page 1. Without the check, a tap on the
    // current tab would start a scroll to the page already shown.
    if (pages.getPageIndex(kSideways) != tab - 1)
        pages.setPageIndex(kSideways, static_cast<short>(tab - 1), /*animate=*/true);
}

// Keeps the tabs right when the player swipes instead of tapping one.
void BigWorldAndMoBaHelpUI::scrollNodeMoveFinish(KXUIScrollNode* pages) {
    setSwitchBtn(pages->getPageIndex(kSideways) + 1);
}

void BigWorldAndMoBaHelpUI::setSwitchBtn(int tab) const {
    // Going through all the tabs clears the old mark and sets the new one in one pass.
    for (int each = 1; each <= kHelpTabs; ++each) ui.at("qiehuan", each).check(each == tab);
}

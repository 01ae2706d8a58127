/*
 * Runs a full-screen panel with two tabs, one for achievements and one for titles. A tap on a tab
 * only sends a request; the handler of the reply reads the package into the store and then has the
 * page drawn from there. Both pages work on the panel's own widgets and requests.
 */
#include "Classes/welfare/achievements/kx_achievement_and_title.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/welfare/achievements/achievement_reader.h"
#include "Classes/welfare/welfare_codes.h"
#include "Classes/world/red_points.h"

namespace {

const PanelLayout kAchievementLayout{
    "pelk_chengjiu/ui_chengjiu.gui.xml",
    {"chengjiu", "chenghao", "chengjiudi", "chenghaodi", "lei1", "cjgd", "gdin", "rq", "rqin", "qiyong", "backBtn"}};
const PanelOpener kAchievementOpener{"KXAchievementAndTitle",
                                     [](const OpenerArgs&) { return KXAchievementAndTitle::node(); }};

constexpr u16 kAchievementPage = 0x5337;
enum PagePoint { kAchievementsPoint = 201, kTitlesPoint = 202 };

}  // namespace

KXAchievementAndTitle* KXAchievementAndTitle::node() {
    if (auto* const open = getInstance()) return open;
    return initPanel(new KXAchievementAndTitle);
}

bool KXAchievementAndTitle::init() {
    if (!openFullScreen(kAchievementLayout)) return false;
    setGrowing();
    // The pages take their widgets from the layout, so they are made after openFullScreen has
    // succeeded and before updateListData draws the first one.
    achievements_.emplace(this, ui, requests);
    titles_.emplace(this, ui, requests);
    ui.makeTabs({"chengjiu", "chenghao"});
    ui["chengjiu"].showRedPoint(kAchievementsPoint);
    ui["chenghao"].showRedPoint(kTitlesPoint);
    // A tap doesn't switch the page by itself, so markShownPage is handed over to put the check
    // back on the tab whose page is still in view.
    const auto askFor = [this](u16 page, const std::function<void()>& send) {
        requests.requestTab(page, {kAchievementPage, kTitleList}, send, [this] { markShownPage(); });
    };
    // The titles' request goes through their page, which also moves the guiding finger on from the
    // tab.
    onTap({{"chengjiu", [=] { askFor(kAchievementPage, KXSenderHandler::reqAchievementUpdateInfo); }},
           {"chenghao", [=, this] { askFor(kTitleList, [this] { titles_->onTabTouched(); }); }}});
    onReply({
        {kAchievementPage, &KXAchievementAndTitle::onAchievements,
         [] { RedPoints::funcRedClicked(kAchievementsPoint); }},
        {kTitleList, &KXAchievementAndTitle::onTitles, [] { RedPoints::funcRedClicked(kTitlesPoint); }},
    });
    updateListData(kAchievements);
    return true;
}

void KXAchievementAndTitle::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    // Touches that come before the panel has appeared are dropped, not kept for later.
    if (hasAppeared()) Panel::onTouchInUE(name, widget);
}

// The visible background is the only record of the current page, so there is no field that could
// fall out of step with it.
void KXAchievementAndTitle::markShownPage() const { ui[ui["chenghaodi"].isShown() ? "chenghao" : "chengjiu"].check(); }

void KXAchievementAndTitle::updateListData(eATType page) {
    ui["chengjiudi"].show(page == kAchievements);
    ui["chenghaodi"].show(page == kTitles);
    if (page == kAchievements)
        achievements_->updateAchievementList();
    else
        titles_->updateTitleList();
}

// A package that fails leaves the store as it was, and the page is then drawn again from the old
// records.
void KXAchievementAndTitle::onAchievements(NetDataPackage* package) {
    RedPoints::funcRedClicked(kAchievementsPoint);
    readAchievements(package, store().achievement);
    ui["lei1"].check();
    updateListData(kAchievements);
}

void KXAchievementAndTitle::onTitles(NetDataPackage* package) {
    RedPoints::funcRedClicked(kTitlesPoint);
    readTitles(package, store().titles);
    updateListData(kTitles);
}

/*
 * Keeps makers of panels until the state of the world lets the panels open, then runs the maker
 * and hands the result to the menu manager. The dungeon score and the link to the panel whose turn
 * it is belong to the object; the other waiting lists are file-level, so the static methods can
 * fill them without a world. The steps of update run in a fixed order, and each checks the event
 * flag for itself where it matters. The activity notice has its own step, which also watches how
 * long the player has been idle.
 */
#include "Classes/world/waiting_panels.h"

#include <deque>
#include <optional>
#include <utility>
#include <vector>

#include "Classes/app/game_scene.h"
#include "Classes/store/lasting.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_controller.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_tools.h"
#include "Classes/world/yq_event_manager.h"
#include "engine/run/director.h"
#include "kxtek/base/strings.h"

namespace {

constexpr TextId kIdleSeconds{6, 901};

MenuController* frontPanel() { return running::panels() ? running::panels()->getController() : nullptr; }

struct ActivityNotice {
    u8 id;
    std::string text;
};

// The server tells of these once, and the way to the next map may come first.
PerRole<WaitingPanels::Maker> contestResult;
PerRole<std::optional<ActivityNotice>> activityNotice;
PerRole<std::deque<WaitingPanels::Maker>> panelsInTurn;

struct Unasked {
    WaitingPanels::Maker panel;
    bool toFront;
};
PerRole<std::vector<Unasked>> unaskedPanels;

// Gives back what the maker made, null included, even when there is no menu manager to show it.
MenuController* openWaiting(const WaitingPanels::Maker& makePanel, bool closeCurrent, bool toFront = true) {
    MenuController* const panel = makePanel();
    if (MenuManage* const panels = running::panels()) panels->setMenuController(panel, closeCurrent, toFront);
    return panel;
}

void openActivityNotice(u8 id, const std::string& text) {
    openPanel("ActivityNoticeUI", {id, text}, /*closeCurrent=*/false, /*toFront=*/false);
}

}  // namespace

WaitingPanels::WaitingPanels(GameWorld& world) : world_(world), idleLimit_(stringToFloat(kIdleSeconds.str())) {}

void WaitingPanels::showDungeonScore(Maker panel) {
    // A second score replaces the one that waits and starts the pause again.
    dungeonScore_ = std::move(panel);
    dungeonScoreAge_ = 0;
}

void WaitingPanels::showContestResult(Maker panel) { contestResult = std::move(panel); }

void WaitingPanels::showActivityNotice(u8 id, std::string text) {
    activityNotice = ActivityNotice{id, std::move(text)};
}

void WaitingPanels::showInTurn(Maker panel) {
    std::deque<Maker>& waiting = panelsInTurn;
    waiting.push_back(std::move(panel));
}

void WaitingPanels::showUnasked(Maker panel, bool toFront) {
    std::vector<Unasked>& waiting = unaskedPanels;
    waiting.push_back({std::move(panel), toFront});
}

// Drops only the score. What waits in the file-level lists stays for later.
void WaitingPanels::clear() { dungeonScore_ = nullptr; }

void WaitingPanels::update(float dt) {
    updateDungeonScore(dt);
    const Maker& result = contestResult;
    // The maker is taken out before it runs, so the result opens once. updateTurn doesn't look at
    // the front panel, so it may still open one in the same frame.
    if (result && world_.getEventFlag() == 0 && !frontPanel())
        openWaiting(contestResult.take(), /*closeCurrent=*/false);
    updateTurn();
    updateUnasked();
    updateEventVisibility();
}

void WaitingPanels::updateDungeonScore(float dt) {
    if (!dungeonScore_) return;
    dungeonScoreAge_ += dt;
    if (dungeonScoreAge_ <= worldTools::tuning("set6", "v1")) return;
    YQEventManager::getEventManager()->clearEvents();
    // The member is emptied before the maker runs; a score that is set from within the maker is
    // therefore kept.
    openWaiting(std::exchange(dungeonScore_, nullptr), /*closeCurrent=*/true);
}

void WaitingPanels::updateTurn() {
    std::deque<Maker>& waiting = panelsInTurn;
    // The link answers while the last panel of this queue lives, so only one of them is open at a
    // time.
    if (waiting.empty() || inTurn_.get() || world_.getEventFlag() != 0) return;
    const Maker next = std::move(waiting.front());
    waiting.pop_front();
    // A maker that answers null has used up its turn: the link stays empty and the next maker is
    // tried in the next frame.
    if (const MenuController* const panel = openWaiting(next, /*closeCurrent=*/false)) inTurn_ = panel->link();
}

void WaitingPanels::updateUnasked() {
    if (world_.getEventFlag() != 0) return;
    // The whole list is taken first, so a maker may add to the waiting list without disturbing
    // this loop. Unlike those in turn, all of them open in one frame.
    for (const auto& [panel, toFront] : unaskedPanels.take()) openWaiting(panel, /*closeCurrent=*/false, toFront);
}

void WaitingPanels::updateEventVisibility() {
    const bool eventRuns = world_.getEventFlag() > 0;
    MenuController* const share = worldHooks::getSharePanel();
    // Hidden while an event runs, but shown again only if it is the front panel; otherwise its
    // visibility is left as it is.
    if (share && (eventRuns || share == frontPanel())) share->setVisible(!eventRuns);
}

void WaitingPanels::checkActivityNotice() {
    UserData& data = store();
    const bool mayOpen = world_.getEventFlag() == 0 && !worldHooks::isActivityNoticeOpen() && !data.isInDungeon();
    const std::optional<ActivityNotice>& waiting = activityNotice;
    // A notice from the server doesn't wait for the player to be idle, and it leaves the idle
    // timer as it was.
    if (waiting && mayOpen && GameScene::m_isAllFunctionOver) {
        const ActivityNotice notice = *activityNotice.take();
        return openActivityNotice(notice.id, notice.text);
    }
    const bool busy = engine::Director::get().touches().isCurTouchDown() || data.stallOpen || frontPanel() ||
                      data.heroBusyState() != kHeroIsFree;
    // The timer is only read and reset here. With a limit of 60, a free hero at 59 waits on, a
    // touch at 59 sets it back to 0, and past 60 the reminder opens. A time when nothing may open
    // also starts the count again.
    if (mayOpen && !busy && data.activityNoticeTimer <= idleLimit_) return;
    data.activityNoticeTimer = 0;
    if (mayOpen && !busy) openActivityNotice(0, "");
}

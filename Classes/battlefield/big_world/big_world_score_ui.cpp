/*
 * Opens the goals window and fills both of its tabs from one server reply. init wires the taps and
 * replies, shows the personal tab and asks for the goals; onGoals reads the reply into
 * BigWorldScoreData records, which setScrollInfo turns into rows. Switching tabs just shows and
 * hides what is already filled. A claim sends the goal's id, and the answer brings the id back, by
 * which onClaimed finds the row and marks it paid.
 */
#include "Classes/battlefield/big_world/big_world_score_ui.h"

#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/red_points.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kGoalsLayout{"pelk_dashijie/ui_mubiao.gui.xml",
                               {"gundongdi1", "gundongdi2", "yingyong1", "yingyong2", "guanbianniu"}};
const PanelOpener kGoalsOpener{"BigWorldScoreUI", [](const OpenerArgs&) { return BigWorldScoreUI::node(); }};

constexpr TextId kPersonalGoal{34, 36};
constexpr TextId kFactionGoal{34, 37};

enum GoalCode : u16 { kGoalsListed = 0x5429, kGoalClaimed = 0x542B };
// The numbers are also the suffixes of the tab's widgets: tab 2 is filled in gundongdi2 from the
// pattern yingyong2.
enum GoalTab { kPersonalTab = 1, kFactionTab = 2 };
enum PersonalGoalState : u8 { kGoalReached = 1, kGoalPaid = 2, kGoalOpen = 3 };
enum FactionGoalState : u8 { kBonusActive = 1, kBonusInactive = 2 };
constexpr int kGoalsFunction = 312;

// One goal of either tab. The two readers take different fields, and each must keep to the order
// in which they lie in the package.
struct BigWorldScoreData {
    void readPersonal(NetDataPackage* package) {
        readFields(package, goalId, state);
        text = kPersonalGoal(package->popU32());
        readList<u8>(package, rewards, [package](Reward& reward) {
            u32 itemId = 0;
            u8 quality = 0;
            readFields(package, itemId, reward.iconId, reward.count, quality);
            // The right side is built in full before it is assigned, so the icon and count just
            // read into this reward can be passed back to it.
            reward = {itemId, reward.iconId, reward.count, quality, Reward::kByTemplate};
        });
    }

    // Merit and bonus are needed for the text alone and are not kept. No rewards are read, so a
    // faction goal's list stays empty.
    void readFaction(NetDataPackage* package) {
        u32 merit = 0;
        u16 bonus = 0;
        readFields(package, goalId, state, merit, bonus);
        text = kFactionGoal(merit, bonus);
    }

    u8 goalId = 0;
    u8 state = 0;
    Text text;
    std::vector<Reward> rewards;
};

/// Shows how a goal stands. An unknown state leaves the row as its pattern is.
void setBtnTpye(Widget row, GoalTab tab, u8 state) {
    // A known state shows one of the three widgets and hides the other two: 2 shows lingqu1. The
    // range check comes first because a state such as 4 would otherwise hide them all.
    if (tab == kPersonalTab && state >= kGoalReached && state <= kGoalOpen) {
        row["lingqubtn"].show(state == kGoalReached);
        row["lingqu1"].show(state == kGoalPaid);
        row["weidacheng"].show(state == kGoalOpen);
    }
    // The same number means something else here: 1 is a reached goal in the personal tab, but an
    // active bonus in this one.
    if (tab == kFactionTab && (state == kBonusActive || state == kBonusInactive)) {
        row["jihuo1"].show(state == kBonusActive);
        row["jihuo2"].show(state == kBonusInactive);
    }
}

/// Fills the list of a tab.
void setScrollInfo(Widget ui, GoalTab tab, const std::vector<BigWorldScoreData>& goals,
                   const std::function<void(u8 goalId)>& claim) {
    const Widget list = ui.at("gundongdi", tab);
    const Widget pattern = ui.at("yingyong", tab);
    const auto fillGoal = [&](Widget row, const BigWorldScoreData& goal) {
        // onClaimed looks the row up by this id.
        setRowId(row, goal.goalId);
        row["mjmb_wz1"].setText(goal.text);
        showRewardsAmongSlots(row, "dj", goal.rewards);
        setBtnTpye(row, tab, goal.state);
        // The id and the callback are copied into the tap, since the goals are locals of onGoals
        // and gone by the time the player taps.
        if (claim) row["lingqubtn"].onTap([claim, id = goal.goalId] { claim(id); });
    };
    // Half of the width that is left over becomes the left margin, which centres the rows: a list
    // of 400 and a pattern of 360 leave 40, so rows begin at 20.
    const float room = Widget(list.scrollNode()).size().width - pattern.size().width;
    fillRows(list, pattern, goals, fillGoal, {.gap = {0, 5}, .origin = {room / 2, 5}});
}

}  // namespace

BigWorldScoreUI* BigWorldScoreUI::node() { return getInstance() ? getInstance() : initPanel(new BigWorldScoreUI); }

bool BigWorldScoreUI::init() {
    if (!openWindow(kGoalsLayout)) return false;
    onTap({{"gerenbtn", [this] { setScrollAndBtnVisible(/*personal=*/true); }},
           {"zhongzubtn", [this] { setScrollAndBtnVisible(/*personal=*/false); }}});
    onReply({{kGoalsListed, &BigWorldScoreUI::onGoals}, {kGoalClaimed, &BigWorldScoreUI::onClaimed}});
    ui.hideAll({"yingyong1", "yingyong2"});
    for (const char* const pane : {"gundongdi1", "gundongdi2"}) ui[pane].enable().showSideBar(false).bounce(true);
    // Without a guild there is no button to the faction tab, though onGoals still fills its list.
    ui["zhongzubtn"].show(!store().guildName.empty());
    setScrollAndBtnVisible(/*personal=*/true);
    RedPoints::funcRedClicked(kGoalsFunction);
    request(kGoalsListed, [] { KXSenderHandler::reqBigWorldScoreUi(0); });
    return true;
}

/// These tabs are lit while they are unchecked.
void BigWorldScoreUI::setScrollAndBtnVisible(bool personal) const {
    ui["gerenbtn"].check(!personal);
    ui["zhongzubtn"].check(personal);
    ui["mjmb_di1"].show(personal);
    ui["mjmb_di2"].show(!personal);
}

void BigWorldScoreUI::onGoals(NetDataPackage* package) {
    const u16 reached = package->popU16();
    std::vector<BigWorldScoreData> personal, faction;
    readList<u8>(package, personal, [package](BigWorldScoreData& goal) { goal.readPersonal(package); });
    readList<u8>(package, faction, [package](BigWorldScoreData& goal) { goal.readFaction(package); });
    // Everything is read before the first widget is touched, so a package that fails to read
    // leaves the window as it was.
    if (package->failed()) return;

    ui["mjmb_wz2"].setText(std::to_string(reached) + "%");
    setScrollInfo(ui, kPersonalTab, personal, [this](u8 goalId) {
        request(kGoalClaimed, [goalId] { KXSenderHandler::reqBigWorldScoreUiReward(goalId); });
    });
    // With an empty callback fillGoal sets no tap on the rows.
    setScrollInfo(ui, kFactionTab, faction, /*claim=*/nullptr);
}

void BigWorldScoreUI::onClaimed(NetDataPackage* package) const {
    // The id is popped here, before warnOf is given the package.
    setBtnTpye(rowWithId(ui["gundongdi1"], package->popAnByte()), kPersonalTab, kGoalPaid);
    warnOf(package);
}

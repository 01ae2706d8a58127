/*
 * Asks for the guild's missions, lists them by title and keeps one of them selected. A reply goes
 * through HandleMissionList to refreshList, which fills the rows and carries the old selection
 * over, or to clearRender when there are none. The task system reports through
 * onRecivedDetailData: notices of change make the page ask for its list again, and details of a
 * mission set the publish button and the place of the inner frame.
 */
#include "Classes/guild/hall/legion_mission.h"

#include "Classes/guild/guild_widgets.h"
#include "Classes/guild/window/legion_get_info.h"
#include "Classes/net/records/guild/legion_requests.h"
#include "Classes/net/records/guild/legion_responses.h"
#include "Classes/store/user_data.h"
#include "Classes/tasks/task_steps.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kGuildMissionsLayout{"juntuan/ui_juntuan14.gui.xml",
                                       {"libiao", "1", "neikuang", "liebiao1", "js", "fq", "close"}};
enum GuildMissionKind : u8 { kLevelledMission = 4, kRewardMission };
// Indexed by the mission's state, so the order counts: state 0 is a mission that can be taken.
constexpr TextId kMissionStates[] = {kTaskCanBeTaken, {5, 52}, {5, 85}};
constexpr TextId kLevelledMissionMark{5, 83};
constexpr TextId kRewardMissionMark{5, 84};
constexpr TextId kMissionTooHigh{5, 87};
constexpr TextId kPublishYes{5, 59};
constexpr TextId kReallyPublish{5, 61};
constexpr std::size_t kMissionsInSight = 4;
constexpr float kFrameShift = 111;

bool isBeyond(const TaskListNotifyMission& mission, int heroLevel) {
    // The order of a levelled mission serves as the level it needs. For a hero of level 30 an
    // order of 31 is beyond him and 30 isn't; in a state other than 0 the level no longer matters.
    return mission.missionType == kLevelledMission && mission.state == 0 && mission.order > heroLevel;
}

}  // namespace

bool LegionMission::init() {
    if (!openPart(kGuildMissionsLayout)) return false;
    hideWorld();
    onTap({{"close", [this] { window_->QuitInfo(); }}, {"fq", &LegionMission::askToPublish}});
    onReply({{LMissionListResponse::kCode, &LegionMission::HandleMissionList, &LegionMission::clearRender}});
    // The place from the layout is kept before anything moves the frame, as later moves are
    // counted from it.
    innerFrameX_ = ui["neikuang"].position().x;
    ui["1"].hide();
    reqMissList();
    return true;
}

void LegionMission::reqMissList() {
    request(LMissionListResponse::kCode, [] { LMissionListRequest().send(); });
}

Text LegionMission::titleOf(const TaskListNotifyMission& mission, int heroLevel) {
    // A state past the table gives an empty text, not a read outside it. A mission beyond the hero
    // gets its own words in place of "can be taken".
    Text status = mission.state < std::size(kMissionStates) ? Text(kMissionStates[mission.state]) : Text();
    if (isBeyond(mission, heroLevel)) status = kMissionTooHigh;
    if (mission.missionType == kLevelledMission)
        return markup("{0%s}[{1%d}]{2%s}{3%s}", kLevelledMissionMark, mission.order, mission.name, status);
    if (mission.missionType == kRewardMission)
        return markup("{0%s}{1%s}{2%s}", kRewardMissionMark, mission.name, status);
    return {};
}

void LegionMission::HandleMissionList(NetDataPackage* package) {
    const auto& missions = readLegionReply<LMissionListResponse>(package).body.missions;
    if (!package->failed()) refreshList(missions);
}

void LegionMission::refreshList(const std::vector<engine::Ref<TaskListNotifyMission>>& missions) {
    // This return also guards the end of the method, where size() - 1 of an empty list would wrap
    // round to a huge number.
    if (missions.empty()) return clearRender();
    // Up to four rows fit in sight, so an offset left from a longer list is taken back. A longer
    // list stays where the user scrolled it.
    if (missions.size() <= kMissionsInSight) ui["libiao"].scrollTo(0, 0);
    std::size_t index = 0;
    fillRows(ui["libiao"], ui["1"], missions, [&](Widget row, const engine::Ref<TaskListNotifyMission>& mission) {
        const int level = store().level;
        row["2"].setText(titleOf(*mission, level)).setColor(isBeyond(*mission, level) ? kWarningRed : kParchment);
        // Each row keeps its own number, counted up as the rows are filled: 0, 1, 2 and so on.
        // They must match the order in which changeSelectFocus walks the rows.
        row["1"].onTap([this, own = index++] { changeSelectFocus(own); });
    });
    // A selection past the end moves to the last row: with 5 selected and three missions left it
    // becomes 2.
    changeSelectFocus(std::min(selected_, missions.size() - 1));
}

void LegionMission::changeSelectFocus(std::size_t index) {
    selected_ = index;
    // Setting each toggle, not just the tapped one, unchecks the row selected before.
    for (std::size_t i = 0; const Widget& row : rowsOf(ui["libiao"])) row["1"].check(i++ == index);
}

void LegionMission::clearRender() {
    // The next list that comes starts with its first row selected.
    selected_ = 0;
    ui["libiao"].clear();
    ui.hideAll({"liebiao1", "js", "fq"});
}

void LegionMission::clearDetail(Widget title, const std::array<Widget, 6>& pieces, Widget rewards) {
    title.setText("");
    for (const Widget& piece : pieces) piece.hide();
    rewards.clearAll();
}

/// Neither answer does anything: the protocol has no code to publish with.
void LegionMission::askToPublish() {
    const Widget dialog = childOfClass<TopUIEditNode>(ask({.text = kReallyPublish}));
    // The dialog has to exist before its buttons can get their words, so they are set after ask()
    // returns.
    dialog["but1"].setText(kPublishYes);
    dialog["but2"].setText(kLaterWord);
}

void LegionMission::onRecivedDetailData(u16 code, u16 result, const Detail& detail) {
    if (result != 0) return;
    // This stands before the returns below, so any successful message other than the detail of a
    // taken mission hides the button, the notices included.
    ui["fq"].show(code == kTakenDetailReply && detail.canPublish);
    // A notice brings no detail to show, just the reason to load the list again.
    if (code == kTaskListNotice || code == kTaskChangeNotice) return reqMissList();
    if (code != kOfferedDetailReply && code != kTakenDetailReply) return;
    const Widget frame = ui["neikuang"];
    // Counted from the kept x, so repeated replies don't push the frame further: from 300 it goes
    // to 189 each time, or stays at 300 when the detail says so.
    frame.moveTo(innerFrameX_ - (detail.keepsFrameInPlace ? 0 : kFrameShift), frame.position().y);
    ui["js"].enable();
    if (KXUIScrollNode* const pane = ui["liebiao1"].scrollNode()) pane->resetBounds();
}

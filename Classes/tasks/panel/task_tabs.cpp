/*
 * Builds the three tabs with one list each, and fills the list of the open tab from the stored
 * tasks. showTaskList() sets the open tab first, since the layout, the rows and the marker all
 * depend on it; resetPos() then stacks tabs and list, and select() places the marker once the rows
 * exist.
 */
#include "Classes/tasks/panel/task_tabs.h"

#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/store/user_data.h"
#include "Classes/tasks/show_mission_node.h"
#include "Classes/tasks/task_lists.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/text/kx_text_show.h"
#include "VarskMobileCom/Ui/ui_edit/scroll_node_ext.h"

namespace {

constexpr float kTabLineGap = 4;
constexpr float kTabLineWidth = 280;
constexpr float kTabLineIndent = 14;
constexpr float kRoomAroundLine = 15;
constexpr int kHighlightTag = 123;
constexpr engine::Point kHighlightOffset{-8, -9};

}  // namespace

TaskTabs::TaskTabs(Widget ui, ShowMissionNodeListener& listener)
    : ui_(ui), pattern_(ui["taskPos"]), listener_(listener) {
    ui.makeTabs({"zhuxian", "zhixian", "richang"}, /*checked=*/-1);
    // The order must match the task kinds, because openTab() uses the distance from kMainTask as
    // index.
    for (auto tab = tabs_.begin(); const char* const name : {"zhuxian", "zhixian", "richang"})
        *tab++ = {ui[name], makeTaskList(ui["xialakuang"], ui["zhuxian"].parent()).hide()};
    pattern_.parent().hide();
    ui["taskxuanzhong"].hide();
}

void TaskTabs::showTaskList(TaskKind kind) {
    const bool wasOpen = std::exchange(currentTab_, kind) == kind;
    std::vector<TaskListNotifyMission*> tasks;
    for (const auto& task : store().getTaskList(/*create=*/true)->missions)
        if (task->missionType == kind) tasks.push_back(task.get());
    resetPos(tasks.size());

    const auto fill = [this](Widget row, TaskListNotifyMission* task) {
        ShowMissionNode* const line = ShowMissionNode::node(task, row.tag(), &listener_, row.as<UIBaseComponent>(),
                                                            kTabLineWidth, ShowMissionNode::kTaskPanel);
        line->centreText();
        line->getText()->setPositionX(kTabLineIndent);
        // The mission id serves as tag of the line and as id of its row; select() finds the row by
        // the latter.
        row.node()->addChild(line, 0, static_cast<int>(task->missionId));
        setRowId(row.setText("").disable(), task->missionId);
    };
    const Widget list = openTab().list;
    fillRows(list, pattern_, tasks, fill, {.gap = {0, kTabLineGap}, .origin = pattern_.position()});
    // The marker is put into the list itself, so that a row's own position can place it. It stays
    // hidden until select() finds a row.
    highlight_ = ui_["taskxuanzhong"].copy();
    list.add(highlight_.setTag(kHighlightTag).disable().hide().node());
    if (!wasOpen) list.scrollTo(0, 0);
}

void TaskTabs::resetPos(std::size_t lines) const {
    const engine::Size room = ui_["xialakuang"].size();
    // One line more than needed is reckoned, up to the room of the layout: 3 lines of height 45
    // give 4 * 60 = 240.
    const float height =
        std::min(static_cast<float>(lines + 1) * (pattern_.size().height + kRoomAroundLine), room.height);
    // The first tab keeps its place and the others are stacked from it, so repeated calls do not
    // drift.
    float y = tabs_.front().button.position().y;
    for (const Tab& tab : tabs_) {
        const bool open = &tab == &openTab();
        tab.button.check(open).moveTo(tab.button.position().x, y);
        y += tab.button.size().height;
        // A closed list takes up no height, and the next button follows directly.
        if (!tab.list.show(open).isShown()) continue;
        tab.list.moveTo(tab.list.position().x, y).node()->setContentSize({room.width, height});
        y += height;
    }
}

void TaskTabs::select(u32 taskId) const {
    // Needs an open tab, so showTaskList() must have run. A task without a row leaves no row
    // checked and the marker hidden.
    const Widget selected = rowWithId(openTab().list, taskId);
    for (const Widget& row : rowsOf(openTab().list)) row.check(row.node() == selected.node());
    const engine::Point at = selected.position() + kHighlightOffset;
    highlight_.show(static_cast<bool>(selected)).moveTo(at.x, at.y);
}

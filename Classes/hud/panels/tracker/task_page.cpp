/*
 * Fills the tracker's scroll list with a line for each task in the player store and one for an
 * escort on offer, and hangs an animated finger over it for new players. rebuild empties the list,
 * stacks the lines by a running y and then fits the list and its background to the sum. update
 * calls it again when the hero's level has changed or a touch had put it off. The finger lives
 * outside the list and outlasts the lines.
 */
#include "Classes/hud/panels/tracker/task_page.h"

#include <algorithm>
#include <cmath>

#include "Classes/hud/panels/hud_panel.h"
#include "Classes/hud/panels/tracker/tracker_list.h"
#include "Classes/net/records/escort/escort_config_list_notify.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/store/tracker_state.h"
#include "Classes/store/user_data.h"
#include "Classes/tasks/show_mission_node.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "engine/run/director.h"
#include "kxtek/ui/scroll_node.h"

namespace {

constexpr float kTaskLineGap = 5;
constexpr int kLeastTextLines = 2;
constexpr int kLastLevelWithFinger = 20;

int textLinesOf(const ShowMissionNode& line) {
    // A text of one line still counts as two, so short tasks keep the height of the others.
    return std::max(kLeastTextLines, line.getText()->getLayer()->getLineCount());
}

/// Of a task that can be handed in.
void addGlow(ShowMissionNode& line) {
    if (SimpleAnimat* const glow =
            addSimpleAnimat(&line, "uieffect/kuang/output/kuang.xml", "kuang", /*loop=*/true, /*autoRemove=*/false))
        glow->setScaleY(static_cast<float>(textLinesOf(line)) / kLeastTextLines);
}

TaskListNotifyMission* offeredEscort() {
    constexpr u8 kNotOffered = 2;
    EscortConfigListNotify* const escort = store().getEscortConfigList();
    const bool offered = escort->escortState != kNotOffered;
    // Null when nothing is offered or the hero's level is too low; rebuild then adds no line for
    // it.
    return offered && escort->minLevel <= store().level ? escort->getTaskMission() : nullptr;
}

/// Who knows the game needs no finger.
bool isHeroNew() {
    const GameWorld* const world = running::world();
    // The last level still counts: at 20 he is new, at 21 he is not.
    return world && !world->isTaskTipFinish() && store().level <= kLastLevelWithFinger;
}

}  // namespace

TaskPage::TaskPage(Widget ui, ShowMissionNodeListener& listener)
    : ui_(ui), listener_(listener), list_(addTrackerList(ui["dise"])), maxHeight_(list_->getContentSize().height) {
    // Both serve only as patterns: one gives the lines their size, the other is copied for the
    // separators.
    ui.hideAll({"renwukuang", "line"});
}

void TaskPage::rebuild() {
    isStale_ = engine::Director::get().touches().isHoldingTouch(list_);
    if (isStale_) return;
    heroLevel_ = store().level;
    const TaskListNotifify& tasks = *store().getTaskList(/*create=*/true);
    // Read before the list is emptied and fitted anew; setCameraAt puts it back once the new lines
    // are in.
    const float scrolled = tasks.changed ? list_->getScrollRect().y : 0;
    list_->removeAllComponent(/*cleanup=*/true);
    float y = 0;
    int index = 0;
    for (const engine::Ref<TaskListNotifyMission>& task : tasks.missions) {
        if (index > 0) addSeparator(index, y);
        ShowMissionNode* const line = addLine(task.get(), index++, y);
        if (task->state == 1 && task->progress == 0) addGlow(*line);
    }
    // The escort comes last, with the index after the last task's and without a separator.
    if (TaskListNotifyMission* const escort = offeredEscort()) addLine(escort, index, y);
    fitTrackerList(*list_, y, maxHeight_);
    list_->setCameraAt(0, scrolled, /*center=*/false);
    // A hidden list leaves the background alone; show fits it when the list appears.
    if (list_->isVisible()) fitTrackerBackground(ui_, *list_);

    const GameWorld* const world = running::world();
    // Made at most once: later rebuilds find finger_ set and at most hide it. Only
    // showFinger(true) brings it back.
    if (!finger_ && world && !tasks.missions.empty()) addFinger(*tasks.missions.front());
    if (g_bShowTeam || tasks.missions.empty() || (world && world->areAutoMove())) showFinger(false);
}

void TaskPage::update() {
    if (isStale_ || heroLevel_ != store().level) rebuild();
}

ShowMissionNode* TaskPage::addLine(TaskListNotifyMission* task, int index, float& y) {
    const auto* const pattern = ui_["renwukuang"].as<UIBaseComponent>();
    ShowMissionNode* const line = ShowMissionNode::node(task, index, &listener_, pattern, 0, ShowMissionNode::kTracker);
    const TextLayerLine* const first = line->getText()->getLayer()->getLine(0);
    const float width = pattern->getContentSize().width;
    // Two lines of text 20.6 high give 2 * (20 + 5) - 1 = 49, and the next task starts 54 further
    // down. Without a first line the text height counts as 0.
    const float height = textLinesOf(*line) * (std::trunc(first ? first->getH() : 0) + kTaskLineGap) - 1;
    line->setContentSize({width, height});
    line->centreText();
    line->setAnchorPoint({0.5f, 0.5f});
    line->setIgnoreAnchorPointForPosition(true);  // the list draws what lies in view by its upper left corner
    line->setPosition((list_->getContentSize().width - width) / 2, y + std::trunc(kTaskLineGap / 2));
    // scrollTo finds the line by this tag. Separators carry negative tags, from -1 downwards, to
    // keep apart from the tasks.
    line->setTag(static_cast<int>(task->missionId));
    list_->addComponent(line);
    y += height + kTaskLineGap;
    return line;
}

void TaskPage::addSeparator(int index, float y) {
    constexpr float kIndent = 20;
    if (const Widget separator = ui_["line"].copy(-index)) list_->addComponent(separator.moveTo(kIndent, y).node());
}

void TaskPage::addFinger(const TaskListNotifyMission& first) {
    // isHeroNew also makes sure that there is a world, which the last line of this method relies
    // on.
    if (!isHeroNew() || worldTools::isDungeonMap() || first.state == 2 || store().level < first.level) return;
    const Widget line = ui_["renwukuang"];
    // Hung beside the pattern and not in the list, so that rebuild does not remove it with the
    // lines.
    finger_ = addSimpleAnimat(line.parent().node(), "uieffect/shouzhi/output/shouzhi.xml", "shouzhi", /*loop=*/true,
                              /*autoRemove=*/false);
    if (!finger_) return;
    // Centred across the pattern and two thirds along its height: 40 for a height of 60.
    finger_->setPosition(line.position() + engine::Point{line.middle().x, line.size().height / 1.5f});
    finger_->setZOrder(1000);
    finger_->setVisible(running::world()->getEventFlag() == 0);
}

void TaskPage::show(bool shown) {
    list_->setVisible(shown);
    if (shown) fitTrackerBackground(ui_, *list_);
}

void TaskPage::scrollTo(int taskId) {
    constexpr int kVertically = 2;
    // Without a line for this task the list stays where it is.
    if (const auto* const line = dynamic_cast<ShowMissionNode*>(list_->getComponentByTag(taskId)))
        list_->setCameraAt(line, kVertically);
}

void TaskPage::showFinger(bool shown) {
    // Hiding works at once, but a request to show it is granted only for a new player and a list
    // that isn't empty.
    if (finger_) finger_->setVisible(shown && isHeroNew() && list_->getComponentCount() != 0);
}

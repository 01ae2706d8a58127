/*
 * Builds the text of one task line and answers touches on it. fillData() makes a new text node at
 * each call, while the holder beneath it and the pressed picture stay. centreText() and addPic()
 * place the text node that exists when they are called, so they need a filled line. A touch first
 * changes only how the line looks; its end starts a short bounce and reports the task to the
 * listener and to the scripts.
 */
#include "Classes/tasks/show_mission_node.h"

#include <cmath>

#include "Classes/net/records/tasks/task_list_notify_mission.h"
#include "Classes/store/user_data.h"
#include "Classes/tasks/task_steps.h"
#include "Classes/ui/helper/coloured_text.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/text/kx_text_show.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"
#include "engine/run/director.h"

namespace {

// Indexed by Mode's own values: kTracker gets 19, kTaskPanel 24, kNpcDialogue 18. A new mode needs
// an entry here too.
constexpr int kLineFontSizes[] = {19, 24, 18};  // by mode
// Counts only for a line made without a size template.
constexpr u16 kLineHeight = 70;

struct StateText {
    std::string text;
    int colour = kLeafGreen;
};

// An empty text means that the line shows no state. A task for level 12 gives a hero of level 11
// the needed level in red; at level 12 it can be taken.
StateText stateTextOf(const TaskListNotifyMission& task) {
    // Has to precede the lookup below: the table ends at progress 3, so 4 or more yields no text.
    if (task.state == kTaskTaken && task.progress >= std::size(kTaskProgressTexts)) return {};
    if (task.state == kTaskTaken)
        return {kTaskProgressTexts[task.progress].str(), task.progress == kTaskRunning ? kGoldYellow : kLeafGreen};
    if (task.state == 3) return {kTaskIsDone.str()};
    // Reached by each state but taken and 3, not by offered tasks alone.
    if (store().level >= task.level) return {kTaskCanBeTaken.str()};
    return {neededLevelText(task), kWarningRed};
}

// An offered task tells its own text, a taken one the first condition of the list for its
// progress. Other states, and an empty list, give an empty string, which ends the line after its
// state.
std::string conditionOf(const TaskListNotifyMission& task) {
    if (task.state == kTaskOffered) return task.text;
    const auto& conditions = task.progress == 2 ? task.secondConditions : task.firstConditions;
    return task.state == kTaskTaken && !conditions.empty() ? conditions.front().text : "";
}

}  // namespace

ShowMissionNode* ShowMissionNode::node(TaskListNotifyMission* task, int index, ShowMissionNodeListener* listener,
                                       const UIBaseComponent* sizeTemplate, float width, Mode mode) {
    auto* const line = engine::autoreleased(new ShowMissionNode(index, listener, mode));
    // The size comes before the text, because fillData() lays the text out in the line's width.
    line->setContentSize(sizeTemplate ? sizeTemplate->getContentSize() : engine::Size{width, kLineHeight});
    line->fillData(task);
    return line;
}

ShowMissionNode::ShowMissionNode(int index, ShowMissionNodeListener* listener, Mode mode)
    : UIBaseComponent(0, 0), listener_(listener), index_(index), mode_(mode), holder_(engine::Node::create()) {
    // centreText() and addPic() both reckon with this offset of 4, so they follow if it changes.
    holder_->setPosition({0, 4});
    addChild(holder_, 1);
    setEnable(true);
}

ShowMissionNode::~ShowMissionNode() = default;

void ShowMissionNode::fillData(TaskListNotifyMission* task) {
    task_ = task;
    // Otherwise a refilled line would draw its new text over the old one.
    if (text_) text_->removeFromParent();
    text_ = KXTextShow::node(getWidth(), 0, Color(0, 0, 0, 1));
    text_->setFont(kLineFontSizes[mode_], "Helvetica-Bold");
    text_->getLayer()->setLineSpace(5);
    holder_->addChild(text_, 1);

    const int colour = mode_ != kTracker ? kParchment : task->missionType == kMainTask ? kLeafGreen : kSkyBlue;
    // Names and conditions pass through markup(); the state text and the separators are added
    // plain.
    const auto addMarkup = [&](const std::string& words) {
        addColouredText(text_, markup(words), colour, 0, TEXT_ANCHOR_LEFT);
    };
    // This mode stops at the bare name, without a kind prefix, state or condition.
    if (mode_ == kTaskPanel) return addMarkup(task->missionType == kEscortTask ? kEscortTaskName.str() : task->name);
    addMarkup(taskTitle(*task).str());
    if (const StateText state = stateTextOf(*task); !state.text.empty()) text_->addText(" " + state.text, state.colour);
    const std::string condition = conditionOf(*task);
    if (condition.empty()) return;
    text_->addText(mode_ == kTracker ? "\n" : " ", colour);
    addMarkup(condition);
}

void ShowMissionNode::centreText() {
    text_->setPositionY(std::trunc((getContentSize().height - text_->getLayer()->getHeight()) / 2) -
                        holder_->getPosition().y);
}

void ShowMissionNode::addPic() {
    if (pressPicture_) return;
    pressPicture_ = UIResourcesManage::spriteWithFile("pelkui/res/pelk_picture/renwu/shuxing.png");
    // Without the picture the text keeps its place, since the holder is resized only further down.
    if (!pressPicture_) return;
    pressPicture_->setVisible(false);
    holder_->addChild(pressPicture_, 0);
    // Leaves the same margin above as below: a line of 70 gives a holder of 62, and both parts are
    // centred at 31.
    holder_->setContentSize({getContentSize().width, getContentSize().height - 2 * holder_->getPosition().y});
    // The cast gives both elements one type, without which the braced list would not compile.
    for (engine::Node* const part : {pressPicture_, static_cast<engine::Node*>(text_)}) {
        part->setAnchorPoint({0, 0.5f});
        part->setPosition({0, holder_->getContentSize().height / 2});
    }
}

// ---- Touches ----

void ShowMissionNode::setPressed(bool pressed) {
    if (pressPicture_) pressPicture_->setVisible(pressed);
}

void ShowMissionNode::onTouchBegan(const UETouchEvent*) { setPressed(true); }

// Sliding off the line hides the picture, sliding back shows it again.
void ShowMissionNode::onTouchMoved(const UETouchEvent* event) {
    setPressed(includeBounds(event->localPoint.x, event->localPoint.y));
}

void ShowMissionNode::onTouchCancelled(const UETouchEvent*) { setPressed(false); }

void ShowMissionNode::onTouchEnded(const UETouchEvent* event) {
    const engine::Ref<TaskListNotifyMission> task = task_;  // the listener may make its lines anew
    setPressed(false);
    runAction(engine::sequence({engine::scaleTo(0.1f, 0.8f), engine::scaleTo(0.1f, 1)}));
    if (listener_ && includeBounds(event->localPoint.x, event->localPoint.y)) {
        engine::Director::get().touches().skipTouchEffect();
        listener_->clickEvent(task.get(), this);
    }
    // From clickEvent() on, only the local reference is used and no member, as the line itself may
    // be gone by now.
    if (UiListener* const scripts = KXUIEditDecode::ms_pTouchListener)
        scripts->uiEventCallBack("clickTask", std::to_string(task->missionId), "clickTask");
}

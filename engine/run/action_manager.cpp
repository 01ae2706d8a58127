/*
 * Keeps the actions of all nodes in one list and drives them from tick(). Adding only lists an
 * action; tick() starts it, steps it and ends it when done. Each removal goes through
 * Running::end(), so an action can be removed in the middle of its own step.
 */
#include "engine/run/action_manager.h"

#include "engine/run/action.h"
#include "engine/run/target_list.h"

namespace engine {

struct ActionManager::Entry {
    Ref<Action> action;
    bool paused = false;
    bool started = false;
};

class ActionManager::Running : public TargetList<Entry> {
  public:
    void end(Index index) {
        // Taken off the list and unmarked before stop() runs, so removing the action again from
        // there does nothing. `gone` keeps it alive meanwhile.
        const Entry gone = drop(index);
        gone.action->listedFor_ = nullptr;
        gone.action->stop();
    }
    [[nodiscard]] Index findTag(int tag, const Node* target) const {
        return find(target, [tag](const Entry& entry) { return entry.action->getTag() == tag; });
    }
};

ActionManager::ActionManager() : running_(new Running) {}
ActionManager::~ActionManager() = default;

void ActionManager::addAction(Action* action, Node* target, bool paused) {
    // The removal below may drop the list's reference, which can be the last one.
    const Ref<Action> hold(action);
    removeAction(action);
    action->listedFor_ = target;
    running_->add(target, {hold, paused, false});
}

void ActionManager::removeAction(Action* action) {
    if (!action || !action->listedFor_) return;
    running_->end(running_->find(action->listedFor_, [=](const Entry& entry) { return entry.action == action; }));
}

void ActionManager::removeActionByTag(int tag, const Node* target) {
    const Running::Index index = running_->findTag(tag, target);
    if (index != Running::kNone) running_->end(index);
}

void ActionManager::removeAllActionsFromTarget(const Node* target) {
    const auto any = [](const Entry&) { return true; };
    // Searches afresh after each end(), because that changes the list.
    for (auto index = running_->find(target, any); index != Running::kNone; index = running_->find(target, any))
        running_->end(index);
}

Action* ActionManager::getActionByTag(int tag, const Node* target) const {
    const Running::Index index = running_->findTag(tag, target);
    return index == Running::kNone ? nullptr : (*running_)[index].action.get();
}

// Counts paused actions and those not yet started too.
std::size_t ActionManager::numberOfRunningActions(const Node* target) const {
    std::size_t count = 0;
    running_->forEach(target, [&](const Entry&) { ++count; });
    return count;
}

void ActionManager::pauseTarget(const Node* target) {
    running_->forEach(target, [](Entry& entry) { entry.paused = true; });
}

void ActionManager::resumeTarget(const Node* target) {
    running_->forEach(target, [](Entry& entry) { entry.paused = false; });
}

void ActionManager::tick(float dt) {
    running_->walk([this, dt](Running::Index index) {
        Entry& entry = (*running_)[index];
        // Comes before the start, so an action added paused first looks at its node after it is
        // resumed.
        if (entry.paused) return;
        // A step may remove the action or release its node; both references last until the end of
        // this round.
        const Ref<Node> node(static_cast<Node*>(running_->target(index)));
        const Ref<Action> action = entry.action;
        if (std::exchange(entry.started, true)) {
            action->step(dt);
        } else {
            action->startWithTarget(node.get());
            // The time of the first tick is not counted. Starting may already have removed the
            // action, hence the check.
            if (running_->isListed(index)) action->step(0);
        }
        if (running_->isListed(index) && action->isDone()) running_->end(index);
    });
}

}  // namespace engine

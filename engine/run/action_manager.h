#pragma once

#include <cstddef>
#include <memory>

namespace engine {

class Action;
class Node;

/// Runs the actions of all nodes. It holds the actions, not the nodes: one that dies takes its actions out. They may be
/// added and removed from inside any step.
class ActionManager {
  public:
    ActionManager();
    ~ActionManager();

    void addAction(Action* action, Node* target, bool paused);
    void removeAction(Action* action);
    void removeActionByTag(int tag, const Node* target);  // the oldest one with this tag
    void removeAllActionsFromTarget(const Node* target);
    [[nodiscard]] Action* getActionByTag(int tag, const Node* target) const;  // null when none runs
    [[nodiscard]] std::size_t numberOfRunningActions(const Node* target) const;
    void pauseTarget(const Node* target);
    void resumeTarget(const Node* target);

    void tick(float dt);  // the director, once a frame after the timers

  private:
    struct Entry;
    class Running;
    std::unique_ptr<Running> running_;
};

}  // namespace engine

#pragma once

#include <memory>

#include "engine/run/action.h"

namespace engine {

/// Runs the actions of all nodes. Holds node and action while an action runs.
class ActionManager {
  public:
    ActionManager();
    ~ActionManager();

    void addAction(Action* action, Node* target, bool paused);
    void removeAction(Action* action);
    void removeActionByTag(int tag, Node* target);
    void removeAllActionsFromTarget(Node* target);
    [[nodiscard]] Action* getActionByTag(int tag, const Node* target) const;  // null when none runs
    [[nodiscard]] std::size_t numberOfRunningActions(const Node* target) const;
    void pauseTarget(Node* target);
    void resumeTarget(Node* target);

    void tick(float dt);

  private:
    struct Targets;
    std::unique_ptr<Targets> targets_;
};

}  // namespace engine

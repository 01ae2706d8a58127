#pragma once

#include "engine/nodes/node.h"

/// Stacks what it is given: the newest keeps its place, and the others make room above it.
class ShowItemLayer : public engine::Node {
  public:
    static ShowItemLayer* getNode() { return engine::autoreleased(new ShowItemLayer); }

    // Only kept: nothing in the game calls this.
    void addShow(engine::Node* node) {
        eachChild([](engine::Node* shown) { shown->setPosition(shown->getPosition() - engine::Point{0, kRowHeight}); });
        addChild(node, 0);
    }

  private:
    static constexpr float kRowHeight = 90;
};

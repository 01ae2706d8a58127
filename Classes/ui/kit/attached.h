#pragma once

#include "engine/nodes/node.h"

/// Something that a node does for as long as it lives. It hangs there as a child that draws nothing, so it comes, goes
/// and ends with the node.
class Attached : public engine::Node {
  public:
    void visit() override {}
    engine::Node* on_ccTouchBegan(engine::Touch*) override { return nullptr; }
};

/// The first child of a class; null when there is none, or no node.
template <class T>
[[nodiscard]] T* childOfClass(const engine::Node* node) {
    if (!node) return nullptr;
    for (const auto& child : node->getChildren())
        if (auto* const found = dynamic_cast<T*>(child.get())) return found;
    return nullptr;
}

template <class T>
void detach(engine::Node* node) {
    if (T* const former = childOfClass<T>(node)) former->removeFromParent();
}

/// In place of the former one of its class. Null without a node.
template <class T, class... Args>
T* attach(engine::Node* node, Args&&... args) {
    if (!node) return nullptr;
    detach<T>(node);
    const auto made = engine::Ref<T>::adopt(new T(std::forward<Args>(args)...));
    node->addChild(made.get());
    return made.get();
}

/*
 * Shrinks a node to nothing by an action, then tells the listener and removes the node or gives it
 * scale 1 again.
 */
#include "Classes/ui/panel/close_child.h"

#include "engine/run/action.h"

CloseChild* CloseChild::node() { return engine::autoreleased(new CloseChild); }

void CloseChild::closeChild(engine::Node* node, void* data, CloseChildListner* listener, bool remove) {
    CloseChild* const closer = CloseChild::node();
    closer->listener_ = listener;
    closer->data_ = data;
    closer->remove_ = remove;
    // As a child of the node the closer stays alive until the action calls finish.
    node->addChild(closer);
    node->runAction(engine::sequence({engine::scaleTo(0, 0), engine::callMember(closer, &CloseChild::finish)}));
}

void CloseChild::finish(engine::Node* node) {
    if (listener_) listener_->closed(data_);
    if (remove_)
        node->removeFromParent();
    else
        node->setScale(1);
    removeFromParent();
}

/*
 * Implements the drawing order of nodes and the copying of their properties. visit wraps the node
 * and its children in a pushed matrix, while visitSelf draws into the present one. Both announce
 * the node to DrawWitness just before draw.
 */
#include "kxtek/ui/node.h"

#include "engine/gl/matrix.h"
#include "engine/gl/witness.h"
#include "engine/nodes/camera.h"

KXNode* KXNode::node() { return engine::autoreleased(new KXNode); }

void KXNode::copyNode(engine::Node* target) const {
    // Node name and animation position aren't copied, nor are the children.
    auto* const copy = dynamic_cast<KXNode*>(target);
    if (!copy) return;
    copy->setRect(rect_);
    copy->setZOrder(getZOrder());
    copy->setVertexZ(getVertexZ());
    copy->setRotation(getRotation());
    copy->setScaleX(getScaleX());
    copy->setScaleY(getScaleY());
    copy->setPosition(getPosition());
    copy->setSkewX(getSkewX());
    copy->setSkewY(getSkewY());
    copy->setGrid(getGrid());
    copy->setCamera(getCamera());
    copy->setVisible(isVisible());
    copy->setAnchorPoint(getAnchorPoint());
    copy->setContentSize(getContentSize());
    copy->setTag(getTag());
    copy->setUserData(getUserData());
}

void KXNode::getPosition(float* x, float* y) const {
    *x = getPositionX();
    *y = getPositionY();
}

void KXNode::visit() {
    // Returns before anything is pushed, so push and pop stay balanced.
    if (!isVisible()) return;
    beforeVisit();
    engine::DrawWitness::tell(*this);
    draw();
    eachChild([](engine::Node* child) { child->visit(); });
    drawAfter();
    afterVisit();
}

void KXNode::visitSelf() {
    // Goes over the children twice, so that those with a negative z end up behind the node.
    eachChild([](engine::Node* child) {
        if (child->getZOrder() < 0) child->visit();
    });
    engine::DrawWitness::tell(*this);
    draw();
    eachChild([](engine::Node* child) {
        if (child->getZOrder() >= 0) child->visit();
    });
}

// An override that doesn't push must come with an afterVisit that doesn't pop.
void KXNode::beforeVisit() {
    engine::pushMatrix();
    engine::multiplyMatrix(engine::Matrix4::from(nodeToParentTransform(), getVertexZ()));
}

void KXNode::afterVisit() { engine::popMatrix(); }

/*
 * Moves the matrix to the node's position and draws there, without visiting children.
 */
#include "kxtek/ui/node_leaf.h"

#include "engine/gl/matrix.h"
#include "engine/gl/witness.h"

void KXNodeLeaf::visit() {
    if (!isVisible()) return;
    const engine::MatrixScope matrix;
    engine::translateMatrix(getPosition().x, getPosition().y);
    engine::DrawWitness::tell(*this);
    draw();
}

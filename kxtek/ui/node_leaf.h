#pragma once

#include "kxtek/ui/base_node.h"

/// Draws itself at its position and nothing else: no rotation, scale or anchor, and no children.
class KXNodeLeaf : public KXBaseNode {
  public:
    void visit() override;
};

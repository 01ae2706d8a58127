#pragma once

#include "kxtek/ui/node.h"
#include "kxtek/ui/text/text_holder.h"

/// A node that shows rich text which breaks at line feeds only. Its content size is that of the text.
/// Only kept: nothing in the game uses it.
class SimpleTextLayer : public KXNode, public TextHolder {
  public:
    SimpleTextLayer() : TextHolder(0) {}
    static SimpleTextLayer* node();  // in the pool

    /// Which end of the whole block, or its middle, stands on the node's position. Its lines begin on the left.
    void setAnchor(TextAnchor anchor) { anchor_ = anchor; }

    void draw() override;

  private:
    TextAnchor anchor_ = TEXT_ANCHOR_LEFT;
};

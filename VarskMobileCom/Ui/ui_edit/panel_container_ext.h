#pragma once

#include "kxtek/ui/panel_container.h"

/// The content of a UIScrollNodeExt: it draws the present page larger.
class PanelContainerExt : public PanelContainer {
  protected:
    bool willVisitVisiableNode(engine::Node* child) override;
};

#pragma once

#include "kxtek/graphics/shapes.h"
#include "kxtek/ui/base_component.h"

class KXUIScrollNode;

/// What a scroll node scrolls: its children are the items. While the scroll node clips, only items in its window are
/// drawn. An item's place is its position and content size; anchor and scale don't count.
class PanelContainer : public UIBaseComponent {
  public:
    PanelContainer();

    /// The range of scrolling: everything the children cover, the origin, and at least the size of the scroll node.
    [[nodiscard]] const KXRect& getBounds() const { return bounds_; }
    /// Fixes the range: children don't change it any more.
    void setBounds(const KXRect& bounds);
    /// The children and the origin alone.
    [[nodiscard]] const KXRect& getUsedBounds() const { return usedBounds_; }
    /// Measures the children. The scroll node calls it when it adds or removes; call it after moving them.
    virtual void resetBounds();

    void visit() override;
    void beforeVisit() override;  // the position alone counts
    void afterVisit() override;

  protected:
    /// Asked for each child in the window. An override may draw it in its own way and return false.
    virtual bool willVisitVisiableNode(engine::Node*) { return true; }
    /// The parent; null while there is none.
    [[nodiscard]] KXUIScrollNode* getOwner() const;

  private:
    void visitWindow(KXUIScrollNode& owner);

    KXRect bounds_{0, 0, 0, 0};
    KXRect usedBounds_{0, 0, 0, 0};
    bool boundsFixed_ = false;
};

#pragma once

#include <vector>

#include "kxtek/graphics/shapes.h"
#include "kxtek/ui/base_component.h"

class KXUIScrollNode;

/// What a scroll node scrolls: its children are the items. While the scroll node clips, only items in its window are
/// drawn. An item's place is its position and content size; anchor and scale don't count.
class PanelContainer : public UIBaseComponent {
  public:
    PanelContainer();

    /// The range of scrolling: everything the children cover, the origin, and at least the size of the scroll node.
    [[nodiscard]] const KXRect& getBounds();
    /// Fixes the range: children don't change it any more.
    void setBounds(const KXRect& bounds);
    /// The children and the origin alone.
    [[nodiscard]] const KXRect& getUsedBounds();
    /// Lets both be measured again, when somebody asks. The scroll node calls it when it adds or removes; call it after
    /// moving children.
    virtual void resetBounds() { measured_ = false; }

    void visit() override;
    void beforeVisit() override;  // the position alone counts
    void afterVisit() override;

  protected:
    /// Asked for each child in the window. An override may draw it in its own way and return false.
    virtual bool willVisitVisiableNode(engine::Node*) { return true; }
    /// The parent; null while there is none.
    [[nodiscard]] KXUIScrollNode* getOwner() const;

  private:
    void measure();
    void visitWindow(KXUIScrollNode& owner);

    /// Kept together: to look for the visible ones among thousands of nodes would take their weight in memory.
    struct Place {
        KXRect box;
        engine::Node* child;
    };
    std::vector<Place> places_;                     // in drawing order
    std::vector<engine::Ref<engine::Node>> shown_;  // empty between two frames, for its room
    KXRect bounds_{0, 0, 0, 0};
    KXRect usedBounds_{0, 0, 0, 0};
    bool boundsFixed_ = false;
    bool measured_ = false;
};

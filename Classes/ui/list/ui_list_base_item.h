#pragma once

#include "Classes/ui/list/ui_list_item.h"

/// An item that shows one node, and if wanted others while it is selected and while it is pressed. A tap selects it,
/// then calls its active handle and fires its action. Only kept: nothing in the game uses it.
class UIListBaseItem : public UIListItem {
  public:
    /// In the pool. The point is a share of the item's size: there the content stands, with the same share of its own
    /// size. Plain engine nodes are turned upright, as y points down in the UI; `noFlip` is for those that are so
    /// already. A null node makes an empty item.
    static UIListBaseItem* getListItem(engine::Node* node, const engine::Point& pro, bool noFlip);
    /// With a widget of a layout.
    static UIListBaseItem* getListItemByComponent(engine::Node* node, const engine::Point& pro) {
        return getListItem(node, pro, true);
    }
    /// For derived classes: call it once.
    virtual void initNode(engine::Node* node, const engine::Point& pro, bool noFlip);
    bool init() override;

    void setPro(const engine::Point& pro) { pro_ = pro; }  // from the next layout on
    /// Shown while the item is selected, in place of the content unless that is kept. It stands where the content does,
    /// moved by the offset; its anchor and its scale are the caller's. Null for none.
    void setSelectedNode(engine::Node* node, bool keepContent, int offsetX, int offsetY);
    /// Shown in place of the content while the item is pressed. Null for none.
    void setEffectNode(engine::Node* node);

    void setTouchSize(const engine::Size& size) override;
    void setSelected(bool selected, bool withEffect) override;
    void onTouchBegan(const UETouchEvent* event) override;
    void onTouchMoved(const UETouchEvent* event) override;
    void onTouchEnded(const UETouchEvent* event) override;
    void onTouchCancelled(const UETouchEvent*) override { endPress(); }

  private:
    [[nodiscard]] engine::Point proPosition() const;
    void showContent(bool itemSelected);
    void addHidden(engine::Ref<engine::Node>& place, engine::Node* node);
    void endPress();

    engine::Ref<engine::Node> contentNode_;
    engine::Ref<engine::Node> selectedNode_;
    engine::Ref<engine::Node> effectNode_;
    engine::Point pro_{0.5f, 0.5f};
    engine::Point selectedOffset_;
    engine::Point touchStartWorld_;
    bool keepContentWhenSelected_ = false;
    bool noFlip_ = false;
    bool touchDown_ = false;
};

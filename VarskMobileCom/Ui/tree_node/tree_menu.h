#pragma once

#include <initializer_list>

#include "VarskMobileCom/Ui/base_ui/component.h"
#include "VarskMobileCom/Ui/tree_node/tree_item.h"

enum tUITreeMenuState { uiTreeMenuWaiting, uiTreeMenuLeafTouched, uiTreeMenuBranchTouched };

/// A list of rows that fold and unfold. A touch on a branch does that; a leaf is selected while it is touched, and
/// becomes the active row when the touch ends on it. Only kept: nothing in the game uses it.
class UITreeMenu : public UIComponent {
  public:
    // In the pool.
    static UITreeMenu* node();
    static UITreeMenu* menuWithItem(UITreeItem* item) { return menuWithItems({item}); }
    static UITreeMenu* menuWithItems(std::initializer_list<UITreeItem*> items);
    UITreeMenu();

    using UIComponent::addChild;
    // Both add a row.
    void addChild(engine::Node* item) override { addChild(item, 0); }
    void addChild(engine::Node* item, int zOrder) override;
    /// Rows have a tag of their own: this form reports the call and adds nothing.
    void addChild(engine::Node* item, int zOrder, int tag) override;
    /// Removes a row, and the branch around it when it was the last there. The next row is activated.
    void removeAnTreeItem(UITreeItem* item);
    // Visible rows directly in the menu, numbered from 1.
    [[nodiscard]] int getChildItemsCount() const { return static_cast<int>(UITreeItem::itemsOf(*this).size()); }
    [[nodiscard]] UITreeItem* getItemByIndex(int index) const { return UITreeItem::itemOf(*this, index); }

    /// The row under the finger, or activated last by a touch. Null when it has left the menu.
    [[nodiscard]] virtual UITreeItem* getSelectedItem() const { return memberOrNull(selectedItem_); }
    virtual void setSelectedItem(UITreeItem* item) { selectedItem_ = item; }
    [[nodiscard]] virtual UITreeItem* getActiveItem() const { return memberOrNull(activeItem_); }
    virtual void setActiveItem(UITreeItem* item) { activeItem_ = item; }
    [[nodiscard]] virtual tUITreeMenuState getState() const { return state_; }
    virtual void setState(tUITreeMenuState state) { state_ = state; }

    /// How far rows stand inside the one around them, 20 at start, and the space between rows, 5.
    virtual void setPadding(float indent, float gap);
    /// Lays all rows out. Call it after folding rows from code.
    void alignItemsVertically() { alignItemsVerticallyWithPadding(indent_, gap_); }
    void alignItemsVerticallyWithPadding(float indent, float gap);
    void reRetPositionPadding(float /*unused*/) { alignItemsVertically(); }
    /// On, as at start: y points down.
    [[nodiscard]] virtual bool getUiPosition() const { return uiPosition_; }
    virtual void setUiPosition(bool on) { uiPosition_ = on; }

    // Of all rows.
    virtual void setColor(const engine::Color3& color);
    [[nodiscard]] virtual const engine::Color3& getColor() const { return color_; }
    virtual void setOpacity(std::uint8_t opacity);
    [[nodiscard]] virtual std::uint8_t getOpacity() const { return opacity_; }

    void onEnter() override;
    void onTouchBegan(const UETouchEvent* event) override;
    void onTouchMoved(const UETouchEvent* event) override;
    void onTouchEnded(const UETouchEvent* event) override;
    void onTouchCancelled(const UETouchEvent* event) override;

  private:
    [[nodiscard]] UITreeItem* memberOrNull(const engine::Ref<UITreeItem>& item) const;
    UITreeItem* itemTouched(const UETouchEvent& event);
    void activateItem(UITreeItem* item);

    engine::Ref<UITreeItem> selectedItem_;
    engine::Ref<UITreeItem> activeItem_;
    engine::Color3 color_;
    std::uint8_t opacity_ = 0;
    float gap_ = 5;
    float indent_ = 20;
    tUITreeMenuState state_ = uiTreeMenuWaiting;
    bool uiPosition_ = true;
};

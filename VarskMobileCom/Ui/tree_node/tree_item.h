#pragma once

#include <memory>
#include <type_traits>
#include <vector>

#include "VarskMobileCom/Ui/container/container.h"

class UITreeMenu;

enum tUITreeItemTouchState { uiTreeItemTouchNone, uiTreeItemTouchLeaf, uiTreeItemTouchBranch };

/// A row of a tree menu. One with rows of its own is a branch, which folds and unfolds them; any other is a leaf, which
/// can be activated. A row shows when it is in a menu, or when the row around it is unfolded.
/// Only kept: nothing in the game uses it.
class UITreeItem : public KXUIContainer {
  public:
    /// The tag of rows in their menu or row.
    static constexpr int kItemTag = 3;

    // In the pool. The callback gets the row when it is activated; the target isn't held and outlives the row.
    static UITreeItem* itemWithSize(const engine::Size& size);
    template <class T>
    static UITreeItem* itemWithTarget(T* target, void (std::type_identity_t<T>::*callback)(engine::Object*)) {
        auto* const item = engine::autoreleased(new UITreeItem);
        item->setTarget(target, callback);
        return item;
    }
    UITreeItem();
    ~UITreeItem() override;
    template <class T>
    void setTarget(T* target, void (std::type_identity_t<T>::*callback)(engine::Object*)) {
        target_ = target;
        callback_ = static_cast<Callback>(callback);
    }

    void addTreeItem(UITreeItem* item);
    void addTreeItems(std::initializer_list<UITreeItem*> items);
    // Visible rows below this one, numbered from 1.
    [[nodiscard]] virtual int getChildItemsCount() const { return static_cast<int>(itemsOf(*this).size()); }
    /// Null when there is none.
    [[nodiscard]] UITreeItem* getItemByIndex(int index) const { return itemOf(*this, index); }
    /// Its own number among the visible rows beside it; -1 when it isn't one of them.
    [[nodiscard]] int getItemIndex() const;
    /// 1 directly in the menu; 0 outside of any.
    [[nodiscard]] int getDepth() const;
    [[nodiscard]] UITreeMenu* getParentTreeMenu() const;  // null in another row

    [[nodiscard]] bool getIsUnFold() const { return unfolded_; }
    /// 0 folds, 1 unfolds, -1 changes. The menu is laid out by whoever calls this.
    void setFoldSwitch(int state);
    // The pictures that show which; null for none. The offset counts from the left edge's middle.
    void setFoldImage(engine::Node* image, const engine::Point& offset);
    void setUnFoldImage(engine::Node* image, const engine::Point& offset);
    void setFoldUnfoldImage(const std::string& foldFile, const std::string& unfoldFile, const engine::Point& offset);
    void initFromFoldUnfoldSprite(engine::Node* fold, engine::Node* unfold, const engine::Point& offset);
    [[nodiscard]] engine::Node* getFoldImage() const { return foldImage_.get(); }
    [[nodiscard]] engine::Node* getUnFoldImage() const { return unfoldImage_.get(); }
    [[nodiscard]] engine::Node* getSwitchNode() const;  // the one that shows

    virtual void selected() { selected_ = true; }
    virtual void unselected() { selected_ = false; }
    [[nodiscard]] virtual bool getIsSelected() const { return selected_; }
    /// Fires its action and its callback, when it is enabled.
    virtual void activate();
    [[nodiscard]] virtual bool getIsActive() const { return active_; }
    virtual void setIsActive(bool active) { active_ = active; }
    /// The frame while it is active, in place of its own.
    [[nodiscard]] virtual UIBaseRect* getSelectLayerOut() const { return selectFrame_.get(); }
    virtual void setSelectLayerOut(std::unique_ptr<UIBaseRect> frame);
    /// Off: the row and all below it take no touches.
    [[nodiscard]] virtual bool getIsEnabled() const { return enabled_; }
    virtual void setIsEnabled(bool enabled) { enabled_ = enabled; }
    /// Free space above the row.
    [[nodiscard]] virtual float getOffPaddingY() const { return offPaddingY_; }
    virtual void setOffPaddingY(float space) { offPaddingY_ = space; }
    // Kept for their owner.
    [[nodiscard]] virtual bool getRemoveIfNoneChild() const { return removeIfNoneChild_; }
    virtual void setRemoveIfNoneChild(bool on) { removeIfNoneChild_ = on; }
    [[nodiscard]] virtual tUITreeItemTouchState getTouchState() const { return touchState_; }
    virtual void setTouchState(tUITreeItemTouchState state) { touchState_ = state; }

    [[nodiscard]] engine::Rect rect() const;      // in its parent
    [[nodiscard]] engine::Rect foldRect() const;  // of the fold image, in the row

    // The same for any parent.
    [[nodiscard]] static std::vector<UITreeItem*> itemsOf(const engine::Node& parent);
    [[nodiscard]] static UITreeItem* itemOf(const engine::Node& parent, int index);

    // For the menu. Heights and positions of all rows below this one.
    [[nodiscard]] float heightWithScale() const { return getContentSize().height * getScaleY(); }
    [[nodiscard]] float getItemTotalHeightWithPadding(float gap) const;
    float setPositionYWithPadding(float indent, float gap);
    /// The row that a touch hits, or null.
    UITreeItem* itemTouchedManage(const engine::Point& world, UITreeMenu& menu);

    void onEnter() override;
    void render(KXGraphics* graphics) override;

  private:
    using Callback = void (engine::Object::*)(engine::Object*);
    void showFoldImages();
    void runChildSwitch();  // its rows show while it is unfolded
    void replaceFoldImage(engine::Ref<engine::Node>& place, engine::Node* image, const engine::Point& offset, int tag);

    engine::Object* target_ = nullptr;
    Callback callback_ = nullptr;
    engine::Ref<engine::Node> foldImage_;
    engine::Ref<engine::Node> unfoldImage_;
    std::unique_ptr<UIBaseRect> selectFrame_;
    float offPaddingY_ = 0;
    tUITreeItemTouchState touchState_ = uiTreeItemTouchNone;
    bool selected_ = false;
    bool enabled_ = true;
    bool active_ = false;
    bool unfolded_ = false;
    bool hasChildItems_ = false;
    bool removeIfNoneChild_ = false;
};

/*
 * Stacks rows and turns touches on them into activation or folding. A touch is resolved by
 * itemTouched, which finds the row and records in state_ whether it is a leaf or a branch; the
 * handlers for moving, ending and cancelling act on that state and on selectedItem_. selectedItem_
 * is the row under the finger, activeItem_ the one last activated. Whatever changes the visible
 * rows has to be followed by a new layout, because positions and the menu's size are stored rather
 * than derived.
 */
#include "VarskMobileCom/Ui/tree_node/tree_menu.h"

#include "engine/base/message_box.h"
#include "engine/run/director.h"

// ---- Rows ----

UITreeMenu::UITreeMenu() { setEnable(true); }

UITreeMenu* UITreeMenu::node() { return engine::autoreleased(new UITreeMenu); }

UITreeMenu* UITreeMenu::menuWithItems(std::initializer_list<UITreeItem*> items) {
    UITreeMenu* const menu = node();
    for (UITreeItem* const item : items) {
        if (!item) continue;
        menu->addChild(item, 0);
        // With several active rows, the last in the list stays.
        if (item->getIsActive()) menu->selectedItem_ = item;
    }
    return menu;
}

void UITreeMenu::addChild(engine::Node* item, int zOrder) {
    // The tag is what itemsOf looks for, and rows start out hidden, so both are set here.
    UIComponent::addChild(item, zOrder, UITreeItem::kItemTag);
    item->setVisible(true);
}

// A tag of the caller's own would keep the row out of itemsOf, so this form adds nothing.
void UITreeMenu::addChild(engine::Node*, int, int) {
    engine::assertionFailed("VarskMobileCom/Ui/tree_node/UITreeMenu", __func__, 541);
}

void UITreeMenu::removeAnTreeItem(UITreeItem* item) {
    if (!item || !item->isDescendantOf(this)) return;
    const engine::HeldFamily family(this);
    // Read before the removal, which cuts the row off from the menu.
    const int depth = item->getDepth();
    UITreeItem* next = nullptr;
    for (engine::Ref<engine::Node> gone(item); gone && gone != this && !next;) {
        engine::Node* const parent = gone->getParent();
        // Also read before the removal. The cast requires that whatever stands between the row and
        // the menu is a row too.
        const int index = static_cast<UITreeItem*>(gone.get())->getItemIndex();
        gone->removeFromParent();
        // The following row has moved up into this number: after row 2 of 3 goes, the old third is
        // 2. When the last one goes, the first is taken instead.
        next = UITreeItem::itemOf(*parent, index);
        if (!next) next = UITreeItem::itemOf(*parent, 1);
        gone = parent;  // a branch without rows goes too
    }
    if (next) alignItemsVertically();
    // Only a neighbour at the same depth takes over. If the search had to climb to a higher level,
    // nothing stays selected or active.
    if (next && next->getDepth() == depth) {
        selectedItem_ = next;
        activateItem(next);
    } else {
        selectedItem_ = activeItem_ = nullptr;
    }
}

UITreeItem* UITreeMenu::memberOrNull(const engine::Ref<UITreeItem>& item) const {
    // A row that has left the menu counts as none, even while the reference holds it.
    return item && item->isDescendantOf(this) ? item.get() : nullptr;
}

// ---- Layout ----

void UITreeMenu::setPadding(float indent, float gap) {
    indent_ = indent;
    gap_ = gap;
}

void UITreeMenu::alignItemsVerticallyWithPadding(float indent, float gap) {
    const std::vector<UITreeItem*> items = UITreeItem::itemsOf(*this);
    if (items.empty()) return;
    // Each row adds a gap but the last needs none: two folded rows of 30 with a gap of 5 give 65.
    float total = -gap;
    for (const UITreeItem* const item : items)
        total += item->heightWithScale() + gap + item->getItemTotalHeightWithPadding(gap);

    const engine::Size former = getContentSize();
    // For those two rows y down gives 0 and 35. With y up the work starts at 65 and gives 35 and
    // 0.
    float y = uiPosition_ ? 0 : total;
    for (UITreeItem* const item : items) {
        const float height = item->heightWithScale();
        const float used = height + gap + item->setPositionYWithPadding(indent, gap);
        const engine::Node* const fold = item->getFoldImage();
        if (uiPosition_)
            item->setPosition(0, y);
        else
            item->setPosition(fold ? fold->getContentSize().width : 0, y - height);
        y += uiPosition_ ? used : -used;
    }
    // With y up the top edge stays where it was.
    if (!uiPosition_ && former.height != 0) setPositionY(getPositionY() - (total - former.height));
    // A width once set is kept; otherwise the first row's is taken.
    setContentSize({former.width != 0 ? former.width : items.front()->getContentSize().width, total});
}

// ---- Colour ----

void UITreeMenu::setColor(const engine::Color3& color) {
    color_ = color;
    // Reaches the visible rows directly in the menu; rows inside branches keep their colour.
    for (UITreeItem* const item : UITreeItem::itemsOf(*this)) item->setColor(color);
}

void UITreeMenu::setOpacity(std::uint8_t opacity) {
    opacity_ = opacity;
    for (UITreeItem* const item : UITreeItem::itemsOf(*this)) item->setOpacity(opacity);
}

// ---- Touches ----

void UITreeMenu::onEnter() {
    alignItemsVertically();
    // The active row fires again each time the menu enters, after the rows have their places.
    if (UITreeItem* const active = getActiveItem()) active->activate();
    UIComponent::onEnter();
}

void UITreeMenu::activateItem(UITreeItem* item) {
    // Switched off first, because the former row may be the same one; the other order would leave
    // it inactive.
    if (UITreeItem* const former = getActiveItem()) former->setIsActive(false);
    activeItem_ = item;
    item->activate();
}

UITreeItem* UITreeMenu::itemTouched(const UETouchEvent& event) {
    const engine::Point world = engine::Director::get().convertToGL(event.screenPoint);
    for (UITreeItem* const item : UITreeItem::itemsOf(*this)) {
        UITreeItem* const hit = item->getIsEnabled() ? item->itemTouchedManage(world, *this) : nullptr;
        if (!hit) continue;
        // Without a hit state_ stays as it was, so a finger that slides off the rows can come back
        // to one.
        state_ = hit->getTouchState() == uiTreeItemTouchLeaf ? uiTreeMenuLeafTouched : uiTreeMenuBranchTouched;
        return hit;
    }
    return nullptr;
}

void UITreeMenu::onTouchBegan(const UETouchEvent* event) {
    selectedItem_ = itemTouched(*event);
    if (selectedItem_ && state_ == uiTreeMenuLeafTouched) selectedItem_->selected();
}

void UITreeMenu::onTouchMoved(const UETouchEvent* event) {
    if (state_ == uiTreeMenuWaiting) return;  // it began between two rows
    const engine::Ref<UITreeItem> former(getSelectedItem());
    // Saved because itemTouched overwrites state_ with the kind of the new row.
    const tUITreeMenuState formerState = state_;
    const engine::Ref<UITreeItem> hit(itemTouched(*event));
    if (hit == former) return;
    if (former && formerState == uiTreeMenuLeafTouched) former->unselected();
    selectedItem_ = hit;
    if (hit && state_ == uiTreeMenuLeafTouched) hit->selected();
}

void UITreeMenu::onTouchEnded(const UETouchEvent*) {
    // Reset before anything fires, so the callbacks find the menu waiting.
    const tUITreeMenuState state = std::exchange(state_, uiTreeMenuWaiting);
    // Held because the activation may remove the row. It is null when the finger was lifted off
    // the rows, and then nothing happens.
    const engine::Ref<UITreeItem> item(getSelectedItem());
    if (!item) return;
    if (state == uiTreeMenuLeafTouched) {
        item->unselected();
        activateItem(item.get());
    } else if (state == uiTreeMenuBranchTouched) {
        item->setFoldSwitch(-1);
        alignItemsVertically();
        // Folding changed the menu's height, so a container that drags it needs a new measure of
        // its content.
        if (auto* const container = dynamic_cast<KXUIContainer*>(getParent())) container->childMoveNotify();
    }
}

void UITreeMenu::onTouchCancelled(const UETouchEvent*) {
    // Read before the state is reset. A cancelled touch loses its selection but neither activates
    // nor folds.
    UITreeItem* const touched = state_ == uiTreeMenuLeafTouched ? getSelectedItem() : nullptr;
    state_ = uiTreeMenuWaiting;
    if (touched) touched->unselected();
}

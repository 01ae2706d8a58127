/*
 * Keeps the rows of a foldable tree, each a container that holds its own rows as tagged children.
 * Folding only switches the visibility of those children, and itemsOf passes over hidden rows, so
 * numbering, heights, positions and touch search follow the fold state without bookkeeping of
 * their own. Heights and positions are worked out recursively from the menu, and have to be worked
 * out again after a fold. A touch comes down the same way through itemTouchedManage, and activate
 * then fires the row's action and callback.
 */
#include "VarskMobileCom/Ui/tree_node/tree_item.h"

#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/tree_node/tree_menu.h"
#include "engine/nodes/sprite.h"
#include "kxtek/ui/base_rect.h"

namespace {

constexpr int kFoldTag = 1;
constexpr int kUnfoldTag = 2;

}  // namespace

// Hidden until a menu or an unfolded row takes it in.
UITreeItem::UITreeItem() { setVisible(false); }
UITreeItem::~UITreeItem() = default;

UITreeItem* UITreeItem::itemWithSize(const engine::Size& size) {
    auto* const item = engine::autoreleased(new UITreeItem);
    item->setContentSize(size);
    return item;
}

// ---- Rows ----

std::vector<UITreeItem*> UITreeItem::itemsOf(const engine::Node& parent) {
    std::vector<UITreeItem*> items;
    for (const auto& child : parent.getChildren()) {
        auto* const item = dynamic_cast<UITreeItem*>(child.get());
        // The tag separates rows from fold pictures and other children. A hidden row is left out
        // together with everything below it.
        if (item && item->getTag() == kItemTag && item->isVisible()) items.push_back(item);
    }
    return items;
}

UITreeItem* UITreeItem::itemOf(const engine::Node& parent, int index) {
    const std::vector<UITreeItem*> items = itemsOf(parent);
    // Numbers start at 1, so 0, negative numbers and those past the last row give null.
    return index >= 1 && index <= static_cast<int>(items.size()) ? items[index - 1] : nullptr;
}

void UITreeItem::addTreeItem(UITreeItem* item) {
    if (!item) return;
    hasChildItems_ = true;
    // A row added to a folded branch stays hidden until the branch unfolds.
    item->setVisible(unfolded_);
    addChild(item, 0, kItemTag);
}

void UITreeItem::addTreeItems(std::initializer_list<UITreeItem*> items) {
    for (UITreeItem* const item : items) addTreeItem(item);
}

int UITreeItem::getItemIndex() const {
    if (!getParent()) return -1;
    const std::vector<UITreeItem*> items = itemsOf(*getParent());
    const auto found = std::find(items.begin(), items.end(), this);
    // The second of three visible rows gives 2; a hidden row isn't found and gives -1.
    return found == items.end() ? -1 : static_cast<int>(found - items.begin()) + 1;
}

UITreeMenu* UITreeItem::getParentTreeMenu() const { return dynamic_cast<UITreeMenu*>(getParent()); }

int UITreeItem::getDepth() const {
    int depth = 1;
    // The depth grows only when the search goes one parent up: a row in the menu gives 1, a row
    // inside that row 2.
    for (const engine::Node* parent = getParent(); parent; parent = parent->getParent(), ++depth)
        if (dynamic_cast<const UITreeMenu*>(parent)) return depth;
    return 0;
}

// ---- Folding ----

void UITreeItem::setFoldSwitch(int state) {
    unfolded_ = state < 0 ? !unfolded_ : state > 0;
    showFoldImages();
    runChildSwitch();
}

void UITreeItem::runChildSwitch() {
    eachChild([this](engine::Node* child) {
        // Rows further down keep their own flags, so an inner branch that was unfolded comes back
        // unfolded.
        if (child->getTag() == kItemTag) child->setVisible(unfolded_);
    });
}

void UITreeItem::showFoldImages() {
    // The pictures work as a pair; with one missing, neither is switched. A row without rows shows
    // neither.
    if (!foldImage_ || !unfoldImage_) return;
    foldImage_->setVisible(hasChildItems_ && !unfolded_);
    unfoldImage_->setVisible(hasChildItems_ && unfolded_);
}

void UITreeItem::replaceFoldImage(engine::Ref<engine::Node>& place, engine::Node* image, const engine::Point& offset,
                                  int tag) {
    // Taken out while place still names the old picture. A null image ends here with the place
    // empty.
    if (place && place != image) removeChild(place.get());
    place = image;
    if (!image) return;
    // In a row 40 high an offset of (5, 0) gives (5, 20).
    image->setPosition({offset.x, getContentSize().height / 2 + offset.y});
    image->setVisible(tag == kUnfoldTag && unfolded_);
    addChild(image, 0, tag);
}

void UITreeItem::setFoldImage(engine::Node* image, const engine::Point& offset) {
    replaceFoldImage(foldImage_, image, offset, kFoldTag);
}

void UITreeItem::setUnFoldImage(engine::Node* image, const engine::Point& offset) {
    replaceFoldImage(unfoldImage_, image, offset, kUnfoldTag);
}

void UITreeItem::initFromFoldUnfoldSprite(engine::Node* fold, engine::Node* unfold, const engine::Point& offset) {
    setFoldImage(fold, offset);
    setUnFoldImage(unfold, offset);
}

void UITreeItem::setFoldUnfoldImage(const std::string& foldFile, const std::string& unfoldFile,
                                    const engine::Point& offset) {
    const auto picture = [this](const std::string& file) {
        engine::Sprite* const sprite = UIResourcesManage::spriteWithFile(file);
        if (!sprite) return sprite;
        // The anchor is the middle of the picture's left edge, the same point of the row from
        // which the offset counts.
        sprite->setAnchorPoint({0, 0.5f});
        // Turns the picture over for a row laid out with y down.
        if (getUiPosition()) sprite->setScaleY(-1);
        return sprite;
    };
    initFromFoldUnfoldSprite(picture(foldFile), picture(unfoldFile), offset);
}

engine::Node* UITreeItem::getSwitchNode() const {
    if (!foldImage_ || !unfoldImage_) return nullptr;
    if (foldImage_->isVisible()) return foldImage_.get();
    return unfoldImage_->isVisible() ? unfoldImage_.get() : nullptr;
}

// ---- Layout ----

engine::Rect UITreeItem::rect() const {
    const engine::Size& size = getContentSize();
    // From the anchor to the corner: position (50, 20), anchor (0.5, 0.5) and size 100 by 40 give
    // the origin (0, 0). Scale isn't counted.
    return {getPosition() - engine::Point{size.width * getAnchorPoint().x, size.height * getAnchorPoint().y}, size};
}

engine::Rect UITreeItem::foldRect() const {
    // Empty unless both pictures are set. The box is the fold picture's even while the other one
    // shows.
    if (!foldImage_ || !unfoldImage_) return {};
    const engine::Size& size = foldImage_->getContentSize();
    const engine::Point& anchor = foldImage_->getAnchorPoint();
    return {foldImage_->getPosition() - engine::Point{size.width * anchor.x, size.height * anchor.y}, size};
}

float UITreeItem::getItemTotalHeightWithPadding(float gap) const {
    float height = 0;
    // Two plain rows of 20 with a gap of 2 and no extra space give 44. The sum must agree with the
    // steps in setPositionYWithPadding, or the rows after this one would overlap it or leave a
    // hole.
    for (const UITreeItem* const item : itemsOf(*this))
        height += item->heightWithScale() + gap + item->offPaddingY_ + item->getItemTotalHeightWithPadding(gap);
    return height;
}

float UITreeItem::setPositionYWithPadding(float indent, float gap) {
    // With y down a row begins at its top, and so do those below it, under the row itself.
    const bool down = getUiPosition();
    // Positions are in this row's own space. With y down, a height of 30, a gap of 2 and rows of
    // 20, the rows land at 32 and 54; with y up, at -22 and -44.
    float y = down ? getContentSize().height : 0;
    for (UITreeItem* const item : itemsOf(*this)) {
        const float space = gap + item->offPaddingY_;
        const float height = item->heightWithScale();
        item->setPosition(indent, down ? y + space : y - space - height);
        // The recursion lays out the rows below this one and returns their height, so the next row
        // starts beneath them.
        const float used = space + height + item->setPositionYWithPadding(indent, gap);
        y += down ? used : -used;
    }
    return getItemTotalHeightWithPadding(gap);
}

// ---- Touches ----

UITreeItem* UITreeItem::itemTouchedManage(const engine::Point& world, UITreeMenu& menu) {
    // The row's own box comes first, since its rows lie outside it. The caller has already checked
    // that the row is enabled.
    if (engine::Rect({}, getContentSize()).contains(convertToNodeSpace(world))) {
        touchState_ = hasChildItems_ ? uiTreeItemTouchBranch : uiTreeItemTouchLeaf;
        // The menu still has the state of the former hit here, so a leaf that the finger left for
        // this branch loses its selection.
        if (hasChildItems_ && menu.getState() == uiTreeMenuLeafTouched && menu.getSelectedItem())
            menu.getSelectedItem()->unselected();
        return this;
    }
    if (!unfolded_) return nullptr;
    for (UITreeItem* const item : itemsOf(*this)) {
        UITreeItem* const hit = item->getIsEnabled() ? item->itemTouchedManage(world, menu) : nullptr;
        if (hit) return hit;
    }
    return nullptr;
}

void UITreeItem::activate() {
    if (!enabled_) return;
    // The row is used again after doAction, for its target and callback, so it has to outlive
    // whatever the action does.
    const engine::HeldFamily family(this);
    const engine::Ref<engine::Object> target(target_);
    // Set first, so that the action and the callback already find the row active.
    active_ = true;
    doAction();
    if (target) (target_->*callback_)(this);
}

// ---- Drawing ----

void UITreeItem::setSelectLayerOut(std::unique_ptr<UIBaseRect> frame) { selectFrame_ = std::move(frame); }

void UITreeItem::onEnter() {
    // The pictures may have been set before the row had rows of its own, so their visibility is
    // settled again on entering.
    KXUIContainer::onEnter();
    showFoldImages();
}

void UITreeItem::render(KXGraphics* graphics) {
    // Without a select frame an active row keeps its usual one; with neither, nothing is drawn.
    UIBaseRect* const frame = active_ && selectFrame_ ? selectFrame_.get() : getLayerRect();
    if (frame) frame->render(graphics, 0, 0, getWidth(), getHeigh());
}

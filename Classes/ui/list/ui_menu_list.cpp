/*
 * Builds a menu of clickable containers from a list of entries and keeps one of them selected.
 * setMenuList stores the entries and has showMenuItem rebuild and place the containers, so items_
 * and containers_ run in parallel and share their indices. Each container shows one button at a
 * time, which setButton exchanges when the state changes. A click arrives in itemAction, which
 * asks the listener and selects the entry only if it answers true.
 */
#include "Classes/ui/list/ui_menu_list.h"

#include "Classes/ui/list/ui_text_button.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/container/container.h"
#include "engine/nodes/sprite.h"

namespace {

constexpr int kStates = 3;

bool isEmpty(const engine::Size& size) { return size.width <= 0 || size.height <= 0; }

/// An entry without its picture has no size to begin with, and stays as it is.
void stretch(engine::Node& node, const engine::Size& size) {
    const engine::Size& own = node.getContentSize();
    if (isEmpty(own)) return;
    // A picture 50 wide in an entry 100 wide gets the scale 2. The check above also keeps the
    // division from meeting a zero.
    node.setScaleX(size.width / own.width);
    node.setScaleY(size.height / own.height);
}

}  // namespace

UIMenuList::~UIMenuList() = default;

UIMenuList* UIMenuList::node() { return engine::autoreleased(new UIMenuList); }

bool UIMenuList::init(UIMenuListListener* listener) {
    menuListener_ = listener;
    return true;
}

// ---- Entries ----

void UIMenuList::setMenuList(int menuId, std::vector<MENU_ITEM> entries, char layout, int startX, int startY,
                             int wrapWidth, int unused) {
    menuId_ = menuId;
    items_ = std::move(entries);
    // The old index belonged to the former entries, and the new containers all start in state 0.
    selectedIndex_ = -1;
    showMenuItem(layout, startX, startY, wrapWidth, unused);
}

void UIMenuList::showMenuItem(char layout, int startX, int startY, int wrapWidth, int /*unused*/) {
    // Empties containers_ before the loop, because addContainer takes its size as the next index.
    for (const auto& former : std::exchange(containers_, {})) former->removeFromParent();
    int x = startX, y = startY, width = 0, height = 0;
    for (const MENU_ITEM& entry : items_) {
        // Comes before the size is looked at: adding the button gives the container the size that
        // is used or stretched below.
        KXUIContainer* const container = addContainer(entry);
        engine::Size size = entry.rect.size;
        if (layout == Fixed) {
            // The entry brings its own place; x and y follow it only for the content size at the
            // end.
            x = static_cast<int>(entry.rect.origin.x);
            y = static_cast<int>(entry.rect.origin.y);
            container->setPosition(entry.rect.origin);
        } else if (isEmpty(size)) {
            size = container->getContentSize();
        } else {
            stretch(*container, size);
        }
        width = static_cast<int>(size.width);
        height = static_cast<int>(size.height);
        if (layout != Column && layout != Rows) continue;
        container->setPosition(static_cast<float>(x), static_cast<float>(y));
        if (layout == Rows) x += width;
        // Supposes that the next entry is as wide as this one. With a start of 0, a wrap width of
        // 250 and entries 100 wide, x is 100 after the first and 100 + 100 fits; after the second
        // it is 200, and 300 is too much, so the third begins a new row. A wrap width of 0 means
        // no wrapping, and the last entry opens no row.
        const bool wraps = wrapWidth != 0 && x + width - startX > wrapWidth && &entry != &items_.back();
        if (layout == Rows && wraps) x = startX;
        if (layout == Column || wraps) y += height;
    }
    setContentSize({static_cast<float>(x + width - startX), static_cast<float>(y + height - startY)});
}

KXUIContainer* UIMenuList::addContainer(const MENU_ITEM& entry) {
    const auto index = static_cast<int>(containers_.size());
    KXUIContainer* const container = KXUIContainer::node();
    setButton(container, entry, 0);
    if (entry.clickable) {
        container->setMoveType(uiContainerMoveClick, -130);
        container->setEventActionByTag(entry.tag, this, std::to_string(index));
    }
    container->setAnchorPoint(entry.anchor);
    // The child's tag is its index, which itemAction reads back from the clicked container.
    addChild(container, 0, index);
    containers_.emplace_back(container);
    return container;
}

KXUIContainer* UIMenuList::getUIContainer(int n) const {
    // Counts from 1, so callers pass index + 1. A selectedIndex_ of -1 becomes 0 and gives null,
    // which stands for no selection.
    return n < 1 || n > static_cast<int>(containers_.size()) ? nullptr : containers_[n - 1].get();
}

void UIMenuList::setButton(KXUIContainer* container, const MENU_ITEM& entry, int state) {
    const std::optional<BUTTON_LAYER>* const looks[kStates] = {&entry.normalLayer, &entry.selectedLayer,
                                                               &entry.thirdLayer};
    // An entry without a look for the state keeps the one it shows, so it may be selected without
    // changing.
    if (state >= 0 && state < kStates && *looks[state]) showButton(container, **looks[state], state);
}

void UIMenuList::showButton(KXUIContainer* container, const BUTTON_LAYER& look, int state) {
    // Buttons carry their state as tag. The one shown may be of any state, so all three tags are
    // cleared before the new button goes in.
    for (int tag = 0; tag < kStates; ++tag) container->removeChildByTag(tag);
    UITextButton* const button = UITextButton::buttonWithSpriteFrameName(look.frameName);
    if (!button) return;
    button->setEnable(false);  // the container takes the touches
    const engine::Size& size = button->getContentSize();
    // The container takes the button's size, so a look with another picture size changes it.
    container->setContentSize(size);
    if (!look.text.empty()) button->setText(look.text, look.textColour);
    if (engine::Sprite* const icon =
            look.iconFrame.empty() ? nullptr : UIResourcesManage::spriteWithFrameName(look.iconFrame)) {
        // Turned upright, as y points down in the UI.
        icon->setScaleY(-1);
        icon->setPosition({size.width / 2, size.height / 2 + 1});
        button->addChild(icon);
    }
    button->setPosition(look.offsetX, look.offsetY);
    container->addChild(button, state, state);
}

// ---- Selection ----

void UIMenuList::setSelectIndex(int index) {
    KXUIContainer* const container = getUIContainer(index + 1);
    // An index without an entry leaves the former selection in place; selecting the same one again
    // would only rebuild its button.
    if (!container || index == selectedIndex_) return;
    if (KXUIContainer* const former = getUIContainer(selectedIndex_ + 1)) setButton(former, items_[selectedIndex_], 0);
    selectedIndex_ = index;
    setButton(container, items_[index], 1);
}

void UIMenuList::setSelectTag(int tag) {
    // The first entry with the tag wins; an unknown tag changes nothing.
    for (std::size_t i = 0; i < items_.size(); ++i)
        if (items_[i].tag == tag) return setSelectIndex(static_cast<int>(i));
}

void UIMenuList::itemAction(UIComponent* source, ActionEvent* event) {
    if (!menuListener_ || !event->action) return;
    const engine::Ref<UIMenuList> self(this);  // the listener may close the panel
    // Read before the listener is called, since it may rebuild the menu and drop the source.
    // setSelectIndex then checks the index against the containers there are by that time.
    const int index = source->getTag();
    if (menuListener_->onMenuAction(menuId_, reinterpret_cast<long>(event->action->getActionData())))
        setSelectIndex(index);
}

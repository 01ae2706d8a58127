/*
 * A button made of one or two pictures, and a node to hold it. The item claims a touch by
 * returning itself, moves then only switch the picture, and the callback runs if the finger lifts
 * inside the content rectangle.
 */
#include "engine/nodes/menu.h"

#include <utility>

#include "engine/nodes/sprite.h"
#include "engine/run/touch.h"

namespace engine {

MenuItemImage::MenuItemImage(Sprite* normal, Sprite* selected, Callback callback)
    : normal_(normal), selected_(selected), callback_(std::move(callback)) {
    setAnchorPoint({0.5f, 0.5f});
    setContentSize(normal->getContentSize());
}

MenuItemImage::~MenuItemImage() = default;

MenuItemImage* MenuItemImage::create(const std::string& normal, const std::string& selected, Callback callback) {
    Sprite* const picture = Sprite::create(normal);
    return picture ? autoreleased(new MenuItemImage(picture, Sprite::create(selected), std::move(callback))) : nullptr;
}

bool MenuItemImage::isUnder(const Touch& touch) const {
    return Rect({}, getContentSize()).contains(convertTouchToNodeSpace(touch));
}

// The pictures are no children: draw() is called without visit(), so their own position and scale
// have no effect.
void MenuItemImage::draw() { (pressed_ && selected_ ? selected_ : normal_)->draw(); }

Node* MenuItemImage::on_ccTouchBegan(Touch* touch) {
    pressed_ = isVisible() && isUnder(*touch);
    return pressed_ ? this : nullptr;
}

void MenuItemImage::on_ccTouchMoved(Touch* touch) { pressed_ = isUnder(*touch); }

void MenuItemImage::on_ccTouchEnded(Touch* touch) {
    // Cleared first, so the callback finds the item released.
    pressed_ = false;
    if (callback_ && isUnder(*touch)) callback_(this);
}

Menu* Menu::create(MenuItemImage* item) {
    auto* const menu = autoreleased(new Menu);
    menu->addChild(item);
    return menu;
}

}  // namespace engine

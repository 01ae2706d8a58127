/*
 * Puts a layout's root on the screen, finds its widgets by name or class, decides who gets a
 * touch, and takes all of it down again. adapUERoot comes first and needs a living loader, as it
 * asks it whether anchors count; entering the scene then tells the global listeners. Each new
 * touch goes through on_ccTouchBegan, which lets the stage look for a widget and otherwise decides
 * whether the surface keeps the touch from what lies below. The listener and the surface point at
 * each other, so both ends are changed together.
 */
#include "VarskMobileCom/Ui/ui_edit/surface.h"

#include <algorithm>

#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/edit_root.h"
#include "VarskMobileCom/Ui/ui_edit/image_box.h"
#include "VarskMobileCom/Ui/ui_edit/scroll_pan.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "engine/gl/primitives.h"
#include "engine/nodes/sprite.h"
#include "engine/run/director.h"
#include "kxtek/layout/ui_sound.h"
#include "kxtek/ui/held_widgets.h"

namespace {

// Far below the order of the root, so that the picture lies behind the widgets.
constexpr int kBackZ = -16777215;
constexpr int kBackTag = 15;

std::string& backImage() {
    static std::string path;
    return path;
}

// True when an earlier finger rests on the widget and it takes no second one.
bool isHeldAlone(const engine::Node* widget) {
    return widget && !widget->isHoldSeveralTouches() && engine::Director::get().touches().isHoldingTouch(widget);
}

/// Whether one of them would take this touch, if it were the only one.
bool hasTaker(const WidgetMap& widgets, const engine::Touch* touch) {
    return std::ranges::any_of(widgets, [touch](const auto& entry) {
        auto* const widget = dynamic_cast<UIBaseComponent*>(entry.second.get());
        return widget && widget->doCacheTouch(UETouchEvent::fromTouchEvent(widget, touch));
    });
}

}  // namespace

TopUIEditNode::TopUIEditNode(KXUIEditDecode* owner, int id, Source source)
    : owner_(owner), id_(id), source_(std::move(source)) {
    setChildrenMultiTouch(false);
    setHoldSeveralTouches(true);  // no finger reaches what lies below
}

TopUIEditNode::~TopUIEditNode() {
    // Without this extra count, a listener's reference that comes and goes would bring the count
    // back to zero and delete the surface a second time.
    retain();  // listeners may hold it for a moment
    if (owner_) owner_->removeSurfaceNode(this);
    setTouchListener(nullptr);
    // The widgets go first: then their pictures are nobody's.
    getNodeMap().clear();
    // Given up before the children are removed, or this reference would keep the root alive beyond
    // them.
    mainRoot_ = nullptr;
    removeAllChildren();
    // Comes after the widgets have gone, since their pictures count as used until then. Both the
    // surface and the loader must agree to the release.
    if (owner_) owner_->releaseUEReference(this, autoReleaseRes_ && owner_->getIsAutoReleaseRes());
}

// ---- Widgets ----

KXUIEComponent* TopUIEditNode::getUINode(const std::string& name) const {
    return dynamic_cast<KXUIEComponent*>(findNode(name));
}
UIEScrollPanExt* TopUIEditNode::getScrollPanel(const std::string& name) const {
    return dynamic_cast<UIEScrollPanExt*>(findNode(name));
}
KXImageBoxExt* TopUIEditNode::getUIImageBox(const std::string& name) const {
    return dynamic_cast<KXImageBoxExt*>(findNode(name));
}

std::vector<KXUIEComponent*> TopUIEditNode::getTypeNodes(const std::string& type) const {
    std::string ending = type;  // callers may write "UEPButton" for "UEButton"
    // "UEPButton" has "UEP" at 0, so the character at 2 goes and "UEButton" is left. A type
    // without "UEP" stays as it is.
    if (const auto place = ending.find("UEP"); place != std::string::npos) ending.erase(place + 2, 1);
    std::vector<KXUIEComponent*> found;
    for (const auto& [name, node] : getNodeMap()) {
        auto* const widget = dynamic_cast<KXUIEComponent*>(node.get());
        if (widget && widget->getClassName().ends_with(ending)) found.push_back(widget);
    }
    return found;
}

// ---- The listener ----

void TopUIEditNode::setTouchListener(UIEditTouchListener* listener) {
    // Taking the old entry out first also keeps a listener that is set twice from listing the
    // surface twice.
    if (touchListener_) std::erase(touchListener_->surfaces_, this);
    touchListener_ = listener;
    if (listener) listener->surfaces_.push_back(this);
}

void TopUIEditNode::onStartDragDrop(UIBaseComponent* dragged) {
    if (touchListener_) touchListener_->onStartDragDropInUE(dragged);
}

void TopUIEditNode::onStopDragDrop(UIBaseComponent* receiver, UIBaseComponent* dragged) {
    if (touchListener_) touchListener_->onStopDragDropInUE(receiver, dragged);
}

// ---- The screen ----

void TopUIEditNode::adapUERoot(KXUIEditRootExt* root) {
    if (!root) return;
    mainRoot_ = root;
    enableUiAnchor_ = owner_->getIsEnableUiAnchor();
    addChild(root);
    addDragDropListener(this);

    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    const engine::Point zero = KXUIEditDecode::getRealZeroPositon();
    setContentSize(screen);
    setClip(KXRect(zero.x, zero.y, screen.width + 2, screen.height + 2));
    setPosition(zero);
    if (!enableUiAnchor_) return;
    // Anchor 5 is column 2, row 1: a root of 400 x 200 on a screen of 960 x 640 goes to x = 2 *
    // 560 / 2 = 560 and y = 1 * 440 / 2 = 220, the middle of the right edge.
    const int anchor = root->getUiAnchor();  // rows of three, from the top left
    const engine::Size& size = root->getContentSize();
    root->setPosition(static_cast<float>(anchor % 3) * (screen.width - size.width) / 2,
                      static_cast<float>(anchor / 3) * (screen.height - size.height) / 2);
}

void TopUIEditNode::resetScreenAdaptPosition() {
    // Keeps the width and height that adapUERoot gave the clip and moves only its corner.
    setClip(KXRect(0, 0, getClip().width, getClip().height));
    setPosition(0, 0);
}

void TopUIEditNode::onEnter() {
    UIStage::onEnter();
    if (owner_) owner_->tellGlobalListeners(&KXUIEditDecodeListener::onCreateSurface, this);
    playUISound(getSoundIn());
}

void TopUIEditNode::visit() {
    UIStage::visit();
    // Stays the last step: leaving the parent may delete the surface.
    if (close_) safeRemoveFromParent();
}

engine::Node* TopUIEditNode::on_ccTouchBegan(engine::Touch* touch) {
    if (!isVisible() || forceDisableAllTouch_) return nullptr;
    // One finger at a time. Another one may steer, or rest elsewhere on the screen or on the ground below this one.
    const bool several = isChildrenMultiTouch();
    // The finger with id 0 never counts as busy; a later one does when another widget is held
    // beside it.
    const bool isBusy = !several && touch->getId() != 0 && HeldWidgets::in(*this, *touch).beside;
    // Switched for this one search and put back right after it, so the setting outside this call
    // stays what the owner chose.
    if (!several) setChildrenMultiTouch(!isBusy);
    engine::Node* const taker = UIStage::on_ccTouchBegan(touch);
    setChildrenMultiTouch(several);
    // The search may hand back a widget that already has its finger; a second one must not reach
    // it.
    const bool isRefused = !several && isHeldAlone(taker);
    if (taker && !isRefused) return taker;
    // What a widget doesn't take now isn't meant for what lies below.
    if (isRefused || (isBusy && hasTaker(getNodeMap(), touch))) return this;
    // An empty place: the surface takes the touch itself to shield what lies below, unless that
    // was turned off or the root is missing or disabled.
    return touchEnable_ && mainRoot_ && mainRoot_->isEnable() ? this : nullptr;
}

// ---- The backdrop ----

void TopUIEditNode::setBackBlackImgPath(const std::string& path) { backImage() = path; }

void TopUIEditNode::setBackBlack(bool on) {
    if (on == getIsBackBlack()) return;
    if (backSprite_) removeChild(backSprite_.get());
    backSprite_ = nullptr;
    // Without a picture, draw() fills the black itself. At most one of the flag and the sprite is
    // set.
    backBlack_ = on && backImage().empty();
    if (!on || backBlack_) return;
    engine::Sprite* const sprite = engine::Sprite::create(backImage());
    // Neither flag nor sprite is set then, so the backdrop still counts as off and a later call
    // tries again.
    if (!sprite) return;
    const engine::Size& screen = getContentSize();
    const engine::Size& picture = sprite->getContentSize();
    // One more than needed, to reach past the edges: a picture 480 wide on a screen of 960 is
    // scaled by 3 to 1440.
    sprite->setScaleX(screen.width / picture.width + 1);
    sprite->setScaleY(screen.height / picture.height + 1);
    sprite->setPosition({screen.width / 2, screen.height / 2});
    addChild(sprite, kBackZ, kBackTag);
    backSprite_ = sprite;
}

void TopUIEditNode::draw() {
    const engine::Size& screen = getContentSize();
    if (backBlack_) engine::drawSolidRect({0, 0, screen.width + 2, screen.height + 2}, {0, 0, 0, 1});
    UIStage::draw();
}

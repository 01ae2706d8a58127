/*
 * Reads a list's settings, builds a KXUIScrollNode from them and keeps it as a child, inset by the
 * border. addComponent(), removeComponent() and getComponents() pass on to that node, so callers
 * treat the pan as if it held the widgets itself. A node comes in through setScrollView(), both
 * from parsing and from another pan's copyTo(). Changes of size and alpha are handed down to it as
 * well.
 */
#include "kxtek/layout/scroll_pan.h"

#include "kxtek/base/saturate.h"
#include "kxtek/layout/reader.h"
#include "kxtek/ui/base_rect.h"
#include "kxtek/ui/scroll_node.h"

namespace {

// A bar without a frame stays without one in the copy.
std::unique_ptr<UIBaseRect> copyOf(const UIBaseRect* frame) { return frame ? frame->copy() : nullptr; }

}  // namespace

UIEScrollPan::UIEScrollPan() = default;
UIEScrollPan::~UIEScrollPan() = default;

void UIEScrollPan::onParseEdit(KXUIEdit& edit, const XMLNode& element) {
    KXUIEComponent::onParseEdit(edit, element);
    const LayoutReader read(edit, element);
    int border = 0;
    bool horizontal = false, vertical = false, slider = false, elasticity = false;
    std::unique_ptr<UIBaseRect> verticalBar, horizontalBar;
    read("BorderSize", border);
    read("EnableScrollH", horizontal);
    read("EnableScrollV", vertical);
    read("ShowSlider", slider);
    read("EnableElasticity", elasticity);
    read("layout_scroll_v", verticalBar);
    read("layout_scroll_h", horizontalBar);

    // Kept for later: setSize() and copyTo() need the border again.
    borderSize_ = static_cast<float>(border);
    KXUIScrollNode* const view = createScrollView(borderSize_);
    view->setHorizontalScroll(horizontal);
    view->setVerticalScroll(vertical);
    view->setShowSideBar(slider);
    view->setElasticity(elasticity);
    view->setScrollLayout(std::move(verticalBar), std::move(horizontalBar));
    // The node keeps its own values for these three unless the layout names them.
    if (read.has("scroll_acc")) view->setAcce(read.number("scroll_acc"));
    if (read.has("elasticity_time")) view->setSpringTime(read.number("elasticity_time"));
    if (read.has("scroll_fade_time_max")) view->setScrollDisappearTime(read.number("scroll_fade_time_max"));
    setScrollView(view);
}

void UIEScrollPan::setScrollView(KXUIScrollNode* view) {
    if (uiScrollView_) uiScrollView_->removeFromParent();
    uiScrollView_ = view;
    view->setClipBounds(true);
    setEnable(false);
    // Not addComponent(): this class's version would hand the node to uiScrollView_, which by now
    // is the node itself.
    addChild(view);
}

void UIEScrollPan::copyTo(engine::Node* target) const {
    auto* const copy = dynamic_cast<UIEScrollPan*>(target);
    if (copy && uiScrollView_) {
        // Built anew from this pan's size and border. The bars' frames are copied, since
        // setScrollLayout() takes them by unique_ptr.
        KXUIScrollNode* const view = createScrollView(borderSize_);
        view->setHorizontalScroll(uiScrollView_->isHorizontalScroll());
        view->setVerticalScroll(uiScrollView_->isVerticalScroll());
        view->setShowSideBar(uiScrollView_->isShowSideBar());
        view->setElasticity(uiScrollView_->isElasticity());
        view->setScrollLayout(copyOf(uiScrollView_->getScrollBase_v()), copyOf(uiScrollView_->getScrollBase_h()));
        view->setAcce(uiScrollView_->getAcce());
        view->setSpringTime(uiScrollView_->getSpringTime());
        view->setScrollDisappearTime(uiScrollView_->getScrollDisappearTime());
        copy->setScrollView(view);
    }
    copyNode(target);
}

// ---- The scroll node ----

KXUIScrollNode* UIEScrollPan::createScrollView(float border) const {
    // The pool alone keeps the new node alive, so the caller has to hold it before the pool is
    // emptied, as setScrollView() does.
    auto* const view = engine::autoreleased(new KXUIScrollNode(0, 0));
    fit(*view, border);
    return view;
}

void UIEScrollPan::fit(KXUIScrollNode& view, float border) const {
    // A side of 100 with a border of 4 gives 92. A side of 6 would give -2, which an unsigned size
    // can't hold, hence saturated().
    const auto inner = [border](float side) { return saturated<u16>(side - 2 * border); };
    view.setSize(inner(getWidth()), inner(getHeigh()));
    view.setPosition(border, border);
}

void UIEScrollPan::setSize(u16 width, u16 height) {
    KXUIEComponent::setSize(width, height);
    if (uiScrollView_) fit(*uiScrollView_, borderSize_);
}

void UIEScrollPan::setSupportNativeAlpha(bool on) {
    KXUIEComponent::setSupportNativeAlpha(on);
    if (uiScrollView_) uiScrollView_->setSupportNativeAlpha(on);
}

bool UIEScrollPan::verifyNode(const engine::Node* node) const { return node == uiScrollView_.get(); }

void UIEScrollPan::addComponent(engine::Node* node) {
    if (uiScrollView_) uiScrollView_->addComponent(node);
}

void UIEScrollPan::removeComponent(engine::Node* node, bool cleanup) {
    if (uiScrollView_) uiScrollView_->removeComponent(node, cleanup);
}

const engine::Node::Children& UIEScrollPan::getComponents() const {
    // Without a scroll node the pan's own children stand in, as the reference has to refer to
    // something.
    return uiScrollView_ ? uiScrollView_->getComponents() : getChildren();
}

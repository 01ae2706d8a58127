/*
 * Gives the layout's list a UIScrollNodeExt, made with no size and then fitted, and hands settings
 * on to it. Without a scroll node the setters do nothing and remember nothing, and the getter
 * answers false.
 */
#include "VarskMobileCom/Ui/ui_edit/scroll_pan.h"

#include "VarskMobileCom/Ui/ui_edit/scroll_node_ext.h"

KXUIScrollNode* UIEScrollPanExt::createScrollView(float border) const {
    auto* const view = engine::autoreleased(new UIScrollNodeExt(0, 0));
    fit(*view, border);
    return view;
}

void UIEScrollPanExt::setIsShowSideBar(bool on) {
    if (KXUIScrollNode* const view = getUIScrollView()) view->setShowSideBar(on);
}

bool UIEScrollPanExt::getIsShowSideBar() const {
    const KXUIScrollNode* const view = getUIScrollView();
    return view && view->isShowSideBar();
}

void UIEScrollPanExt::enableElasticity(bool on) {
    if (KXUIScrollNode* const view = getUIScrollView()) view->setElasticity(on);
}

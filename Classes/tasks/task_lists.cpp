/*
 * Puts a vertical scroll list in the place of a layout's canvas, inside the given parent.
 */
#include "Classes/tasks/task_lists.h"

#include "VarskMobileCom/Ui/ui_edit/scroll_node_ext.h"

Widget makeTaskList(Widget canvas, Widget parent) {
    constexpr int kAboveTheLayout = 20;
    // The canvas is hidden before the parent is tested, so it vanishes even when no list is made.
    if (!canvas.hide() || !parent) return {};
    auto* const list = engine::autoreleased(new UIScrollNodeExt(canvas.size().width, canvas.size().height));
    list->setHorizontalScroll(false);
    list->setShowSideBar(false);
    list->setClipBounds(true);
    list->setPosition(canvas.position());
    parent.node()->addChild(list, kAboveTheLayout);
    return Widget(list).disable();
}

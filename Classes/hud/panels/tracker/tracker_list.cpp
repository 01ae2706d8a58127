/*
 * Makes the tracker's scrolling lists and fits list and background to what they hold.
 * addTrackerList() comes first; after rows change, the list has to be fitted before the
 * background, which copies its height.
 */
#include "Classes/hud/panels/tracker/tracker_list.h"

#include "VarskMobileCom/Ui/ui_edit/scroll_node_ext.h"
#include "kxtek/ui/panel_container.h"

KXUIScrollNode* addTrackerList(Widget host) {
    UIBaseComponent* const room = host.as<UIBaseComponent>();
    auto* const list = engine::autoreleased(new UIScrollNodeExt(room->getWidth(), room->getHeigh()));
    list->setHorizontalScroll(false);
    list->setElasticity(false);
    list->setShowSideBar(false);
    list->setClipBounds(true);
    room->addChild(list, 2);
    return list;
}

void fitTrackerList(KXUIScrollNode& list, float contentHeight, float limit) {
    const float width = list.getContentSize().width;
    // Content of 300 with a limit of 200 gives a list 200 high, while the panel inside keeps 300
    // and can be scrolled.
    list.setContentSize({width, std::min(contentHeight, limit)});
    list.getPanContainer()->setBounds({0, 0, width, contentHeight});
}

void fitTrackerBackground(Widget ui, KXUIScrollNode& list) {
    const Widget background = ui["dise"].show(list.getComponentCount() != 0);
    background.node()->setContentSize({background.size().width, list.getContentSize().height});
}

#include "Classes/hud/panels/tracker/tracker_list.h"

#include "VarskMobileCom/Ui/ui_edit/scroll_node_ext.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/layout/component.h"
#include "kxtek/ui/panel_container.h"

KXUIScrollNode* addTrackerList(TopUIEditNode& surface, const char* host) {
    KXUIEComponent* const room = surface.getUINode(host);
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
    list.setContentSize({width, std::min(contentHeight, limit)});
    list.getPanContainer()->setBounds({0, 0, width, contentHeight});
}

void fitTrackerBackground(TopUIEditNode& surface, KXUIScrollNode& list) {
    KXUIEComponent* const background = surface.getUINode("dise");
    background->setContentSize({background->getContentSize().width, list.getContentSize().height});
    background->setVisible(list.getComponentCount() != 0);
}

/*
 * Reports selections to the listener and calls the handler set for taps.
 */
#include "Classes/ui/list/ui_list_item.h"

void UIListItem::setSelected(bool selected, bool /*withEffect*/) {
    const engine::Ref<UIListItem> self(this);  // the listener may remove it
    // selected_ changes last, so here it still tells a repeated selection from a first one.
    if (selected && selected_) selectAgain();
    if (selected && listener_) listener_->itemSelected(this);
    selected_ = selected;
}

void UIListItem::activate() {
    if (activeTarget_ && activeHandler_) (activeTarget_->*activeHandler_)(this);
}

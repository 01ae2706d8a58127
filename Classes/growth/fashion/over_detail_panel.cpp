/*
 * Closes a panel together with its open question, searches its fathers for an item's detail, and
 * puts further details above it through a manager of its own.
 */
#include "Classes/growth/fashion/over_detail_panel.h"

#include "Classes/items/detail/item_detail.h"

void OverDetailPanel::setClosedEvent() {
    closeQuestion();
    setClosed();
}

ItemDetail* OverDetailPanel::detailBelow() const {
    for (MenuController* father = getFather(); father; father = father->getFather())
        if (auto* const detail = dynamic_cast<ItemDetail*>(father)) return detail;
    return nullptr;
}

void OverDetailPanel::showDetailAbove(ItemDetail* detail) {
    if (!detail) return;
    details_.setMenuController(detail, /*closeCurrent=*/true, /*toFront=*/true);
    detail->setFather(this);
}

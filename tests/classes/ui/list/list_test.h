/*
 * Gives the list tests a bare row to add, a finger that drags in ten even steps, and a log of
 * selections that told() hands over and empties.
 */
#pragma once

#include "Classes/ui/list/ui_list_base_item.h"
#include "tests/kxtek/ui/ui_test.h"

/// Rows of lists, and the finger on them.
class ListTest : public UITest, public SelectedListner {
  protected:
    static UIListBaseItem* row() { return UIListBaseItem::getListItem(nullptr, {}, false); }

    void pull(KXPoint from, KXPoint to) {
        down(from);
        // The tenth step lands on `to` itself, so up() adds no further way.
        for (int i = 1; i <= 10; ++i) move(from + (to - from) * (static_cast<float>(i) / 10));
        up(to);
    }
    void itemSelected(UIListItem* item) override { story += "selected" + std::to_string(item->getTag()) + " "; }
    std::string told() { return std::exchange(story, ""); }
    std::string story;
};

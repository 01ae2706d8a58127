/*
 * Fills a list with copies of one pattern, set out in a grid, and finds them again by their node
 * names. makeRows() first notes in the latest TapMark which row it hangs on, since clearing the
 * list drops the old rows. Once setRowId() gives a new row the same id, the mark moves there. So
 * ids have to be set again after each build for the mark to carry over.
 */
#include "Classes/ui/kit/rows.h"

#include "Classes/ui/kit/tap_mark.h"
#include "kxtek/layout/scroll_pan.h"
#include "kxtek/ui/scroll_node.h"

namespace {

// A row's node name begins with this, and goes on with its id.
constexpr std::string_view kRowMark = "row ";

std::string rowName(u64 id) { return std::string(kRowMark) + std::to_string(id); }

/// A pane that nobody has told how to scroll does it the way its rows go on.
void letScroll(KXUIScrollNode& pane, const Grid& grid) {
    if (pane.isHorizontalScroll() || pane.isVerticalScroll()) return;
    pane.setHorizontalScroll(grid.columns == 0);
    pane.setVerticalScroll(grid.columns != 0);
}

/// Remembers in the mark where it hangs, if that is a row of this list with an id.
void rememberTapped(Widget list) {
    TapMark* const mark = TapMark::latest;
    if (!mark) return;
    mark->row.clear();
    if (!mark->getParent()) return;
    mark->widget = Widget(mark->getParent()).name();
    std::string row;
    // The row found last before the list counts, so with lists inside lists it is the outer row,
    // the one that this list holds.
    for (Widget above = mark->getParent(); above; above = above.parent()) {
        if (above.node() == list.node()) mark->row = row;
        const auto* const node = above.as<KXNode>();
        if (node && node->getNodeName().starts_with(kRowMark)) row = node->getNodeName();
    }
    // Rows without an id all have this same name, so none of them can be told from the others.
    if (mark->row == kRowMark) mark->row.clear();
}

void handTapOn(Widget row, const std::string& name) {
    // Taking the mark off its parent could end it; this holds it until it hangs on the heir.
    const engine::Ref<TapMark> mark(TapMark::latest);
    if (!mark || mark->row != name) return;
    const Widget heir = row.name() == mark->widget ? row : row[mark->widget];
    mark->removeFromParent();
    if (heir) heir.node()->addChild(mark.get());
    mark->row.clear();
}

}  // namespace

std::vector<Widget> makeRows(Widget list, Widget pattern, std::size_t count, const Grid& grid) {
    if (!list || !pattern.hide()) return {};
    KXUIScrollNode* const scroll = list.scrollNode();
    const KXRect window = scroll ? scroll->getWindowRect() : KXRect();
    const engine::Point step{pattern.size().width + grid.gap.x, pattern.size().height + grid.gap.y};
    const std::size_t columns = grid.columns > 0 ? static_cast<std::size_t>(grid.columns) : count;

    rememberTapped(list);
    list.clear();
    std::vector<Widget> rows;
    for (std::size_t i = 0; i < count; ++i) {
        auto* const row = pattern.copy(static_cast<int>(i)).as<KXNode>();
        if (!row) break;
        const std::size_t line = i / columns;
        // On a canvas, Widget::clear() takes away only those copies that have a node name, and
        // rowsOf() looks for this one, so a row has it even before it gets an id.
        row->setNodeName(std::string(kRowMark));
        row->setPosition(grid.origin.x + step.x * static_cast<float>(i % columns),
                         grid.origin.y + step.y * static_cast<float>(line));
        if (scroll)
            scroll->addComponent(row);
        else
            list.node()->addChild(row);
        rows.emplace_back(row);
    }
    if (scroll) {
        letScroll(*scroll, grid);
        scroll->resetBounds();
    }
    list.scrollTo(window.x, window.y);
    return rows;
}

std::vector<Widget> rowsOf(Widget list) {
    if (!list) return {};
    std::vector<Widget> rows;
    for (const auto& child : list.scrollNode() ? list.scrollNode()->getComponents() : list.node()->getChildren())
        if (const auto* const row = dynamic_cast<KXNode*>(child.get()); row && row->getNodeName().starts_with(kRowMark))
            rows.emplace_back(child.get());
    return rows;
}

void setRowId(Widget row, u64 id) {
    auto* const node = row.as<KXNode>();
    if (!node) return;
    node->setNodeName(rowName(id));
    handTapOn(row, node->getNodeName());
}

Widget rowWithId(Widget list, u64 id) {
    // The whole name is compared, so id 1 doesn't find row 12.
    const std::string name = rowName(id);
    for (const Widget& row : rowsOf(list))
        if (row.as<KXNode>()->getNodeName() == name) return row;
    return {};
}

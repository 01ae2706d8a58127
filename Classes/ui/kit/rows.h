#pragma once

#include <iterator>
#include <vector>

#include "Classes/ui/kit/widget.h"

/// How copies of a pattern stand in their list: line after line.
struct Grid {
    int columns = 1;  // 0: all in one line
    engine::Point gap{};
    engine::Point origin{};
};

/// `count` visible copies of the pattern in a scroll pane or a canvas, in place of all that was added there before. The
/// pattern is a widget of a surface's own file, outside the list, and gets hidden. All widgets of a copy have its index
/// as their tag. The list stays scrolled as it was, as far as it can.
std::vector<Widget> makeRows(Widget list, Widget pattern, std::size_t count, const Grid& grid = {});

/// A row for each entry. A row's actions capture the entry's id, never its place:
///
///     fillRows(ui["list"], ui["row"], friends, [this](Widget row, const Friend& entry) {
///         row["name"].setText(entry.name);
///         row["invite"].onTap([this, id = entry.id] { invite(id); });
///     });
template <class Entries, class Fill>
std::vector<Widget> fillRows(Widget list, Widget pattern, const Entries& entries, Fill fill, const Grid& grid = {}) {
    const std::vector<Widget> rows = makeRows(list, pattern, std::size(entries), grid);
    auto entry = std::begin(entries);
    for (const Widget& row : rows) fill(row, *entry++);
    return rows;
}

[[nodiscard]] std::vector<Widget> rowsOf(Widget list);
/// For a row that changes alone later on, or that its own tap or the reply to it builds anew: quick taps on it then
/// mean the same entry.
void setRowId(Widget row, u64 id);
[[nodiscard]] Widget rowWithId(Widget list, u64 id);  // empty when there is none

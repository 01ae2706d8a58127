#pragma once

#include <string>

#include "Classes/ui/kit/widget.h"

/// What the cells of the cube's realms and of its shop have in common.
namespace cubeCells {

[[nodiscard]] std::string picture(const std::string& name);
/// A cell with nothing in it but a stamp; in the pool.
[[nodiscard]] engine::Node* blank(const engine::Size& size, const std::string& stamp);
/// Of a cell that is new.
void flash(Widget cell);

}  // namespace cubeCells

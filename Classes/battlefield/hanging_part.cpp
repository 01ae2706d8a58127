/*
 * Hangs a layout whose y axis points down in a HUD whose axis points up, by flipping it and then
 * shifting it by the summed offsets of a nested widget.
 */
#include "Classes/battlefield/hanging_part.h"

bool HangingPart::openHanging(const PanelLayout& layout) {
    if (!openPart(layout).layFromCorner()) return false;
    setScaleY(-1);
    return true;
}

void hangBy(Widget surface, const char* widget, const engine::Point& corner) {
    engine::Point inside;
    for (Widget each = surface[widget]; each && each.node() != surface.node(); each = each.parent())
        inside = inside + each.position();
    // With an inner offset of {30, 20} and the corner {100, 200} the layout goes to {70, 220}.
    surface.parent().moveTo(corner.x - inside.x, corner.y + inside.y);
}

#include "Classes/battlefield/hanging_part.h"

#include "VarskMobileCom/Ui/ui_edit/surface.h"

bool HangingPart::openHanging(const PanelLayout& layout) {
    if (!openPart(layout)) return false;
    getSurface()->resetScreenAdaptPosition();
    getSurface()->getMainRoot()->setPosition(0, 0);
    setScaleY(-1);
    return true;
}

void hangBy(Widget surface, const char* widget, const engine::Point& corner) {
    engine::Point inside;
    for (Widget each = surface[widget]; each && each.node() != surface.node(); each = each.parent())
        inside = inside + each.position();
    surface.parent().moveTo(corner.x - inside.x, corner.y + inside.y);
}

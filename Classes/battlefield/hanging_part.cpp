#include "Classes/battlefield/hanging_part.h"

#include "VarskMobileCom/Ui/ui_edit/surface.h"

bool HangingPart::openHanging(const PanelLayout& layout) {
    if (!openPart(layout)) return false;
    getSurface()->resetScreenAdaptPosition();
    getSurface()->getMainRoot()->setPosition(0, 0);
    setScaleY(-1);
    return true;
}

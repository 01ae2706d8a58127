/*
 * Clears the surfaces' pointers to a dying listener, so none calls it.
 */
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"

#include "VarskMobileCom/Ui/ui_edit/surface.h"

UIEditTouchListener::~UIEditTouchListener() {
    for (TopUIEditNode* const surface : surfaces_) surface->touchListener_ = nullptr;
}

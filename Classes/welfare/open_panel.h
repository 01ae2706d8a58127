#pragma once

#include "Classes/ui/panel/menu_controller.h"
#include "Classes/ui/panel/menu_manage.h"

/// The panel of a class that is OneOfAKind, for a factory that answers the open one. Null when there is none; one that
/// its manager has just let go, and that lives until the next tick, is closed here and doesn't count.
template <class T>
T* alreadyOpen() {
    T* const panel = T::getInstance();
    const MenuManage* const manage = panel ? panel->getControllerMenuManage() : nullptr;
    if (!manage || manage->isExistMenuControl(panel)) return panel;
    panel->setClosed(true);
    return nullptr;
}

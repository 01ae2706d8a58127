/*
 * Opens the layout that BigWorldEndUI uses and hides one widget of it.
 */
#include "Classes/battlefield/big_world/big_world_will_end_ui.h"

#include "Classes/battlefield/big_world/big_world_end_ui.h"

bool BigWorldWillEndUI::init() {
    if (!openWindow(BigWorldEndUI::kLayout)) return false;
    ui["lk"].hide();
    return true;
}

#include "Classes/battlefield/big_world/big_world_will_end_ui.h"

#include "Classes/battlefield/big_world/big_world_end_ui.h"

bool BigWorldWillEndUI::init() { return static_cast<bool>(openWindow(BigWorldEndUI::kLayout)); }

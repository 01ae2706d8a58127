#pragma once

#include <string>

#include "kxtek/base/int_types.h"

/// One notice for the players.
struct N_Affiche {
    s32 index = -1;
    std::string title;
    std::string title_color;  // as in markup
    s32 title_Size = -1;
    std::string content;  // markup
};

#pragma once

#include <vector>

#include "Classes/ui/kit/text.h"
#include "kxtek/base/int_types.h"

/// What a dialog with a check box asks. The server sends all of it for a purchase and wants it back with the answer;
/// panels that ask themselves use the text and the check box alone.
struct _PopInfo {
    u16 id1 = 0;
    u32 id2 = 0;
    std::vector<u32> itemIds;
    std::vector<u64> ids;
    Text text;
    bool selected = false;    // the check box, as the player leaves it
    bool costLayout = false;  // show the dialog with the check box
    u8 flag2 = 0;
};

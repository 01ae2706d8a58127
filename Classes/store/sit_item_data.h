#pragma once

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// One item that helps to meditate.
struct sitItemData {
    void read(NetDataPackage* package);

    u32 templateId = 0;
    u32 iconId = 0;
    u8 quality = 0;
    u8 value1 = 0;
    ServerText text1;
    ServerText text2;
    u16 minLevel = 0;  // of the heroes whom it fits
    u16 value2 = 0;
    u16 maxLevel = 0;
    u16 value3 = 0;
    u32 value4 = 0;
    u16 value5 = 0;
};

#pragma once

#include <array>
#include <string>

#include "kxtek/base/int_types.h"

class NetDataPackage;

/// One item that helps to meditate.
struct sitItemData {
    void read(NetDataPackage* package);

    u32 templateId = 0;
    u32 value1 = 0;
    u8 value2 = 0;
    u8 value3 = 0;
    std::string text1;
    std::string text2;
    std::array<u16, 4> values{};
    u32 value4 = 0;
    u16 value5 = 0;
};

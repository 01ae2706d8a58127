#pragma once

#include "kxtek/base/int_types.h"

class NetDataPackage;

/// The counts of the escort entry panel, which also fills them from the configuration.
/// Only kept: nothing in the game uses it.
struct EscortEnterUIReponse {
    void read(NetDataPackage* package);

    u8 secondUsed = 0;
    u8 secondMax = 0;
    u8 escortUsed = 0;
    u8 escortMax = 0;
};

#pragma once

#include "kxtek/base/int_types.h"

// What the world's dialogs ask about, see AskedAbout. A purchase is a _PopInfo.

/// Where "changeLine" goes.
struct WantedLine {
    u32 line;
};

/// What "addPackWithTip" accepts.
struct OfferedCells {
    int offer;  // goes back as the server sent it
};

#pragma once

#include <vector>

#include "Classes/net/message.h"

/// Feeds the chosen pieces to a fashion piece.
class FashionCompRequest : public Request {
  public:
    FashionCompRequest() : Request(0x5F14) {}
    void write(NetDataPackage* package) override;

    u64 fashionUnitId = 0;
    u8 source = 0;
    std::vector<u64> materials;
};

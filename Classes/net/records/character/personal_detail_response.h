#pragma once

#include <array>

#include "Classes/net/message.h"

/// The twenty figures of the attribute-detail pop-up, in the order of its lines.
class PersonalDetailResponse : public Response {
  public:
    PersonalDetailResponse() : Response(0x3522) {}
    void read(NetDataPackage* package) override;

    std::array<s32, 20> values{};
};

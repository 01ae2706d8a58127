#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/social/role_info.h"

/// The players whom the hero counts as foes.
class FoeListResponse : public Response {
  public:
    FoeListResponse() : Response(0) {}
    void read(NetDataPackage* package) override;

    std::vector<ROLE_INFO> roles;
};

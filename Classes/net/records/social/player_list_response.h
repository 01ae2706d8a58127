#pragma once

#include <memory>
#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/social/role_info.h"

/// Friends, blacklist or nearby players. The panel that reads it moves the roles out and keeps them.
class PlayerListResponse : public Response {
  public:
    PlayerListResponse() : Response(0xD005) {}
    void read(NetDataPackage* package) override;

    u8 listKind = 0;
    std::vector<std::unique_ptr<ROLE_INFO>> roles;
    std::vector<ROLE_INFO_Simple> simpleRoles;  // the same ones
};

#pragma once

#include "Classes/net/message.h"
#include "Classes/net/records/wire_fields.h"

// Who belongs to the guild, and who leads it.

class LQuitRequest : public Request {
  public:
    LQuitRequest() : Request(0x380C) {}
};

class LTransferRequest : public Request {
  public:
    explicit LTransferRequest(u32 heir) : Request(0x3812), roleId(heir) {}
    void write(NetDataPackage* package) override { writeFields(package, roleId); }

    u32 roleId;
};

class LKickOutRequest : public Request {
  public:
    explicit LKickOutRequest(u32 member) : Request(0x3816), roleId(member) {}
    void write(NetDataPackage* package) override { writeFields(package, roleId); }

    u32 roleId;
};

class LMembersKickProtectRequest : public Request {
  public:
    LMembersKickProtectRequest(u32 member, u32 value) : Request(0x38B6), roleId(member), protectValue(value) {}
    void write(NetDataPackage* package) override { writeFields(package, roleId, protectValue); }

    u32 roleId;
    u32 protectValue;
};

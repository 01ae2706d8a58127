#pragma once

#include "Classes/net/message.h"

/// Has no body.
class FirstRechargeInfoRequest : public Request {
  public:
    explicit FirstRechargeInfoRequest(u16 code) : Request(code) {}
};

#pragma once

#include "Classes/net/message.h"

/// Has no body.
class FirstRechargeInfoRequest : public Request {
  public:
    FirstRechargeInfoRequest() : Request(0) {}
};

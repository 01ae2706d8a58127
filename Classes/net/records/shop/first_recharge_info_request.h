#pragma once

#include "Classes/net/message.h"

/// Has no body. Only kept: nothing in the game uses it.
class FirstRechargeInfoRequest : public Request {
  public:
    FirstRechargeInfoRequest() : Request(0) {}
};

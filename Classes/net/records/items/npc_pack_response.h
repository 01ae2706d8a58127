#pragma once

#include "Classes/net/message.h"

/// Carries nothing. Only kept: nothing in the game uses it.
class NpcPackResponse : public Response {
  public:
    NpcPackResponse() : Response(0) {}
};

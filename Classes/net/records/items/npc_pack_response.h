#pragma once

#include "Classes/net/message.h"

/// Carries nothing.
class NpcPackResponse : public Response {
  public:
    NpcPackResponse() : Response(0) {}
};

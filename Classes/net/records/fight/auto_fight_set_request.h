#pragma once

#include "Classes/net/message.h"

class KXAutoFightSetResponse;

/// Has the server save the auto-fight settings.
class AutoFightSetRequest : public Request {
  public:
    /// The settings stay the caller's and must outlive the request.
    explicit AutoFightSetRequest(KXAutoFightSetResponse* settings) : Request(0x590A), settings_(settings) {}
    void write(NetDataPackage* package) override;

  private:
    KXAutoFightSetResponse* settings_;
};

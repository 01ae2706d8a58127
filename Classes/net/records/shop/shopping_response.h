#pragma once

#include "Classes/net/message.h"

/// One goods kind of the mall.
class ShoppingResponse : public Response {
  public:
    ShoppingResponse() : Response(0x4E01) {}
    void read(NetDataPackage* package) override;
    /// The area that the mall shows first.
    [[nodiscard]] u16 getHotAreaId() const { return hotAreaId_; }

  private:
    u16 hotAreaId_ = 0;
};

#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/map/mapinfo_element.h"
#include "Classes/net/records/server_text.h"

/// The state of a map's dungeons.
class MapInfoDugeonResponse : public Response {
  public:
    /// Without success the reply is an error text only.
    explicit MapInfoDugeonResponse(bool success) : Response(0x3B03), success_(success) {}
    void read(NetDataPackage* package) override;

    ServerText errorText;
    std::vector<MapinfoElement> elements;

  private:
    bool success_;
};

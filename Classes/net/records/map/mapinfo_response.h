#pragma once

#include <string>
#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/map/mapinfo_element.h"
#include "Classes/net/records/server_text.h"

/// What there is on a map.
class MapinfoResponse : public Response {
  public:
    /// Without success the reply is an error text only.
    explicit MapinfoResponse(bool success) : Response(0x3B01), success_(success) {}
    void read(NetDataPackage* package) override;

    std::vector<MapinfoElement> elements;  // objects, then transfer points, then dungeons
    u16 objectCount = 0;
    u16 transferCount = 0;
    u16 width = 0;  // tiles
    u16 height = 0;
    u8 hidesPkMark = 0;
    u16 extra = 0;

    // Only kept: nothing in the game calls this.
    [[nodiscard]] const std::string& GetErrorMsg() const { return errorText_; }

  private:
    bool success_;
    ServerText errorText_;
};

#pragma once

#include "Classes/net/message.h"

/// Asks what there is on a map.
class MapinfoRequest : public Request {
  public:
    MapinfoRequest() : MapinfoRequest(0x3B00) {}
    void write(NetDataPackage* package) override;

    u8 taskFlag = 0;  // 1: the tracker opened the world map for a task
    u32 mapId = 0;
    u32 dungeonId = 0;  // the one that the player looks for; 0: none

  protected:
    explicit MapinfoRequest(u16 code) : Request(code) {}
};

/// The same for the state of the map's dungeons only.
class MapInfoDugeonRequest : public MapinfoRequest {
  public:
    MapInfoDugeonRequest() : MapinfoRequest(0x3B02) {}
};

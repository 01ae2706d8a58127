/*
 * Makes the place that a chat line can link to and turns it into a link tag. A stored outside line
 * decides the source: with one, map, line and tile come from the user data; otherwise the running
 * hero's position is used.
 */
#include "Classes/chat/location_data.h"

#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/hero/user.h"

LOCATION_DATA LOCATION_DATA::ofHero() {
    constexpr int kTilePixels = 32;
    const UserData& player = store();
    LOCATION_DATA place{
        .mapId = player.mapId, .name = player.mapName, .lineName = player.lineName, .lineId = player.lineId};
    if (player.outsideLine != 0) {
        place.mapId = static_cast<int>(player.outsideMapId);
        place.lineId = player.outsideLine;
        // The stored outside position counts tiles while x and y are pixels, so tile 10 becomes
        // 320. With neither an outside line nor a hero both stay 0.
        place.x = player.outsideTileX * kTilePixels;
        place.y = player.outsideTileY * kTilePixels;
    } else if (const User* const hero = running::hero()) {
        place.x = static_cast<int>(hero->getPosition().x);
        place.y = static_cast<int>(hero->getPosition().y);
    }
    return place;
}

std::string LOCATION_DATA::tag(const std::string& colour) const {
    const std::string where = kxStringFormat("mapid={0%d}|lineid={1%u}|cx={2%d}|cy={3%d}|", mapId, lineId, x, y);
    return "<location color=\"" + colour + "\" link=\"" + where + "lineName=" + lineName + "|\">" + label() +
           "</location>";
}

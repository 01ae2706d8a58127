/*
 * Holds a player's profile and what he wears. The two text types differ on purpose of use:
 * extraText may have markup, while the name is shown as it stands.
 */
#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/net/records/player_name.h"
#include "Classes/net/records/server_text.h"

/// What a player shows of himself.
class KXPlayerInfoResponse : public Response {
  public:
    // The position is stored with the item, so the index in the list doesn't tell where an item is
    // worn.
    struct Worn {
        u16 position = 0;  // from 13 on: fashion
        engine::Ref<PropItemDisplay> item;
    };

    KXPlayerInfoResponse() : Response(0x2207) {}
    void read(NetDataPackage* package) override;

    u32 roleId = 0;
    // Its type cuts it to 32 characters and turns control bytes into spaces, whatever arrives.
    PlayerName name;
    u8 gender = 0;
    u32 combatPower = 0;
    std::vector<Worn> equipment;
    u16 level = 0;
    ServerText extraText;
    u8 showMark = 0;
    u8 extraFlag = 0;
};

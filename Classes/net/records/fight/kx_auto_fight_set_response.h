#pragma once

#include <array>

#include "Classes/net/message.h"
#include "Classes/net/records/player_name.h"

/// One potion slot of the self-defence.
struct KXDefendItem {
    void read(NetDataPackage* package);  // what the server keeps of it

    bool on = false;
    u8 proportion = 50;  // drinks at so many percent
    u32 itemId = 0;
    u32 iconId = 0;
    u32 quality = 0;
    float cdNow = 0;  // seconds until the next
    float cdTotal = 0;
    u8 potionKind = 0;  // 1 the big potion, 2 the small one
};

/// The auto-fight and protection settings: the self-defence keeps one record, reads the server's reply into it and
/// sends it back with AutoFightSetRequest. A packet that is cut short leaves it as it was.
class KXAutoFightSetResponse : public Response {
  public:
    KXAutoFightSetResponse() : Response(0x5909) {}
    void read(NetDataPackage* package) override;
    void write(NetDataPackage* package) override;

    std::array<KXDefendItem, 2> items;  // for HP, for MP
    bool repair = false;                // stays on the client
    bool warfree = false;
    bool team = false;
    bool chat = false;  // answers private chat with the next
    PlayerWords chatInfo;
    bool puWhite = false;  // picks up drops of this quality
    bool puGreen = false;
    bool puBule = false;
    bool puPurple = false;
    bool puOrange = false;
    bool fight = false;  // uses the war-spirit skill
    bool canUseSkill = false;
    bool autoRelive = false;
};

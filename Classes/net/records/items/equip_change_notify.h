/*
 * Holds the pieces of equipment that message 0x2815 tells of; the reply reads the list and each
 * entry decodes its own four fields.
 */
#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

class EquipChangeNotify : public Response {
  public:
    struct EquipInfo {
        void read(NetDataPackage* package);

        u32 itemId = 0;
        u16 icon = 0;
        ServerText name;
        u8 quality = 0;
    };

    EquipChangeNotify() : Response(0x2815) {}
    void read(NetDataPackage* package) override;

    std::vector<EquipInfo> equips;
};

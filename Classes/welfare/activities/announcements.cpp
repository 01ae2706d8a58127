/*
 * Turns a reply into announcement records, whose fields are read strictly in the order in which
 * they are sent.
 */
#include "Classes/welfare/activities/announcements.h"

#include <charconv>

#include "Classes/net/records/wire_fields.h"

void stAnnoucement::read(NetDataPackage* package) {
    ServerText colour;
    readFields(package, announceId, title, content, tabImage, tabDownImage, buttonCount, buttonFuncId, colour);
    std::erase(colour, '"');
    u32 argb = 0;
    // Only the low 24 bits are kept: "FFB08040" gives 0xB08040. Text that doesn't start with a hex
    // digit, or that overflows 32 bits, leaves titleColour empty.
    if (std::from_chars(colour.data(), colour.data() + colour.size(), argb, 16).ec == std::errc())
        titleColour = argb & 0xFFFFFF;
}

std::vector<stAnnoucement> readAnnouncements(NetDataPackage* package) {
    std::vector<stAnnoucement> announcements;
    readList<u16>(package, announcements);
    return announcements;
}

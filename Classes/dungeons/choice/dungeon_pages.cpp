/*
 * Unpacks the server's dungeon pages into plain structs, value by value, in the order in which
 * they lie in the package. The package keeps the reading position, so a value that nobody shows
 * must still be read past at its exact width, or all that follows shifts. Nested lists go through
 * the `read` of their rows, as a graded page does with its difficulties and these with their
 * rewards.
 */
#include "Classes/dungeons/choice/dungeon_pages.h"

#include "Classes/net/records/wire_fields.h"

namespace {

struct UnderCityNationPeople {
    void read(NetDataPackage* package) { readFields(package, nation, count); }

    u8 nation = 0;  // from 1
    u16 count = 0;
};

/// Reads past values that nothing shows.
template <class... Fields>
void passOver(NetDataPackage* package) {
    (
        [package] {
            Fields field{};
            readField(package, field);
        }(),
        ...);
}

/// The strip of comments asks for its own.
void passOverComments(NetDataPackage* package) {
    u8 count = 0;
    readField(package, count);
    // A failed package ends the loop early, whatever count was read.
    for (; count > 0 && !package->failed(); --count) passOver<PacketText, PacketText, u32, u16, u16, u8>(package);
}

}  // namespace

void PEVItem::read(NetDataPackage* package) { readFields(package, unitId, itemId, quality); }

void PlainDungeonPage::read(NetDataPackage* package) {
    readFields(package, dungeonId, runsLeft, runsADay, level, text);
    // Here a u32 lies between the icon and the quality, so PEVItem::read, which expects them side
    // by side, doesn't fit.
    readList<u16>(package, rewards, [package](PEVItem& reward) {
        readFields(package, reward.unitId, reward.itemId);
        passOver<u32>(package);
        readFields(package, reward.quality);
    });
    readFields(package, bossPicture);
    passOver<u32, u32>(package);
    readFields(package, timeLeft);
}

void MatchDungeonPage::read(NetDataPackage* package) {
    readFields(package, dungeonId, title, minLevel, maxLevel, timeLeft, players, capacity);
    passOver<u32>(package);
    readList<u16>(package, rewards);
    readFields(package, goldCost, diamondPrice, bigWorldValue);
    passOver<u32>(package);
    passOverComments(package);
    isArena = package->popAnByte() != 0;
    // Only an arena's page carries these six bytes.
    if (isArena) passOver<u8, u8, u16, u16>(package);
    hasNations = package->popU16() != 0;
    std::vector<UnderCityNationPeople> nations;
    readList<u8>(package, nations);
    // Nation 1 goes to index 0 and nation 3 to index 2. A 0 or a 4 is dropped, as it would fall
    // outside the array. If a nation comes twice, the later count stays.
    for (const auto& [nation, count] : nations)
        if (nation >= 1 && nation <= nationCounts.size()) nationCounts[nation - 1] = count;
}

void PEVInfo::read(NetDataPackage* package) {
    readFields(package, dungeonId, spareByte, bossPicture, name);
    readList<u16>(package, rewards);
}

void GradedDungeonPage::read(NetDataPackage* package) {
    readFields(package, title, runsLeft, runsADay, players, timeLeft);
    readList<u16>(package, difficulties);
}

void DungeonInfoPage::read(NetDataPackage* package) {
    readFields(package, title, minLevel, maxLevel, capacity, bossPicture);
    readList<u16>(package, rewards);
    readFields(package, goldCost, diamondPrice);
}

/*
 * Turns a sent name into one short line, written through the reference that ChosenName holds.
 */
#include "Classes/net/records/chosen_name.h"

#include <algorithm>

#include "engine/base/utf8.h"
#include "kxtek/net/net_data_package.h"

void ChosenName::read(NetDataPackage* package) const {
    constexpr std::size_t kLongestName = 32;
    name = engine::utf8::firstCharacters(package->popString(), kLongestName);
    // Compared as unsigned: where char is signed, the bytes of multi-byte characters would be
    // negative and become spaces.
    std::ranges::replace_if(
        name, [](unsigned char byte) { return byte < ' '; }, ' ');
}

#include "Classes/net/records/player_name.h"

#include <algorithm>

#include "engine/base/utf8.h"
#include "kxtek/net/net_data_package.h"

std::string oneLine(std::string_view text, std::size_t most) {
    constexpr std::size_t kLongestCharacter = 4;
    std::string line(engine::utf8::firstCharacters(text.substr(0, most * kLongestCharacter), most));
    std::ranges::replace_if(
        line, [](unsigned char byte) { return byte < ' '; }, ' ');
    return line;
}

void PlayerName::read(NetDataPackage* package) { *this = package->popString(); }

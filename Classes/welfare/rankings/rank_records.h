#pragma once

#include <string>
#include <vector>

#include "Classes/net/records/player_name.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

struct sRankInfo {
    int rank = 0;  // its place in the reply, from 1
    u32 id = 0;
    PlayerName name;
    u8 gender = 0;
    u32 level = 0;
    u32 value = 0;
    u8 extra = 0;
};

/// One list, whole.
struct Ranking {
    void read(NetDataPackage* package);

    s32 ownRank = 0;  // 0: the player isn't listed; below 0: he couldn't be
    std::vector<sRankInfo> rows;
};

struct sRankTitleChild {
    int id = -1;
    std::string title;
};

struct sRankTitle {
    int id = -1;
    std::string title;
    std::vector<sRankTitleChild> childTitle;
};

/// What the board is called on one map.
struct sRankMap {
    int id = -1;
    std::string name;
    std::string desc;
};

// From a JSON array of objects. What is missing, or of another type, keeps its default.
[[nodiscard]] std::vector<sRankTitle> parseRankTitles(const std::string& json);
[[nodiscard]] std::vector<sRankMap> parseRankBoards(const std::string& json);

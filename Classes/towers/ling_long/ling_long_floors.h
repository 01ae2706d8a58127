#pragma once

#include <string>
#include <vector>

#include "kxtek/base/int_types.h"

class NetDataPackage;
class XMLNode;

struct LLT_RewardItems {
    void read(NetDataPackage* package);

    u32 itemId = 0;
    u32 iconId = 0;
    u16 count = 0;
    u16 quality = 0;
    std::string name;  // only the file has one
};

struct LingLong_Boss_item {
    void read(NetDataPackage* package);

    u8 floorNo = 0;
    u32 bossId = 0;
    u32 bossParam = 0;
    std::vector<LLT_RewardItems> rewards;
};

/// The floors of the ling-long tower: `world.part<LingLongFloors>()`. They come from the package, unless the server
/// sends others. Rewards stand in the list from the top floor down, but bosses from the first floor up.
class LingLongFloors {
  public:
    /// Those of the running game, read when there are none yet. An unreadable file gives none.
    [[nodiscard]] static LingLongFloors& ofGame();

    // Each replaces the floors.
    void readFile();
    void read(const XMLNode& root);
    bool read(NetDataPackage* package);  // false, and no change, when it is cut short

    [[nodiscard]] int count() const { return static_cast<int>(lingLongFloors_.size()); }
    // By the floor's number, from 1. Null and 0 when there is none.
    [[nodiscard]] const LLT_RewardItems* rewardOf(int floor) const;
    [[nodiscard]] u32 bossOf(int floor) const;

  private:
    [[nodiscard]] const LingLong_Boss_item* entry(int index) const;

    std::vector<LingLong_Boss_item> lingLongFloors_;
};

/*
 * Keeps one list of floors and fills it from the packaged XML or from a server message, each
 * replacing what was there. ofGame() reads the file as long as the list is empty, so floors the
 * server has sent are not overwritten by it. The lookups turn a floor's number into a list index
 * and leave the bounds check to entry().
 */
#include "Classes/towers/ling_long/ling_long_floors.h"

#include "Classes/net/records/wire_fields.h"
#include "Classes/ui/helper/running.h"
#include "Classes/world/game_world.h"
#include "engine/base/log.h"
#include "kxtek/files/xml_node.h"

namespace {

constexpr const char* kFloorsFile = "config/KXLingLongTower_config.xml";
constexpr u32 kBossParamOfFile = 10;

int numberIn(const XMLNode& parent, const std::string& name) {
    const XMLNode* const child = parent.findChild(name);
    return child ? child->getValueAsInt() : 0;
}

LLT_RewardItems rewardIn(const XMLNode& item) {
    const XMLNode* const name = item.findChild("name");
    return {static_cast<u32>(numberIn(item, "id")), static_cast<u32>(numberIn(item, "iconid")),
            static_cast<u16>(numberIn(item, "num")), static_cast<u16>(numberIn(item, "quality")),
            name ? name->getValue() : ""};
}

}  // namespace

void LLT_RewardItems::read(NetDataPackage* package) { readFields(package, itemId, iconId, count, quality); }

void LingLong_Boss_item::read(NetDataPackage* package) {
    readFields(package, floorNo, bossId, bossParam);
    readList<u8>(package, rewards);
}

LingLongFloors& LingLongFloors::ofGame() {
    LingLongFloors& floors = running::world()->part<LingLongFloors>();
    if (floors.lingLongFloors_.empty()) floors.readFile();
    return floors;
}

void LingLongFloors::readFile() {
    if (const auto root = XMLNode::parseFromFile(kFloorsFile)) return read(*root);
    lingLongFloors_.clear();
    engine::logError("paresXML: can't read %s", kFloorsFile);
}

void LingLongFloors::read(const XMLNode& root) {
    lingLongFloors_.clear();
    const int floorCount = numberIn(root, "llt.cengshu");
    for (int i = 0; i < floorCount; ++i) {
        const XMLNode* const floor = root.findChild("llt.louceng." + std::to_string(i));
        // A gap in the numbering ends the reading, and the floors before it are kept.
        if (!floor) return;
        // The file's first entry is the top floor: of 50 floors, entry 0 gets number 50 and entry
        // 49 gets number 1.
        lingLongFloors_.push_back(
            {static_cast<u8>(floorCount - i), static_cast<u32>(numberIn(*floor, "llt.bossid")), kBossParamOfFile, {}});
        if (const XMLNode* const item = floor->findChild("llt.item.0"))
            lingLongFloors_.back().rewards.push_back(rewardIn(*item));
    }
}

bool LingLongFloors::read(NetDataPackage* package) {
    // Read into a list of its own first, so a message cut short leaves the present floors whole.
    std::vector<LingLong_Boss_item> sent;
    readList<u8>(package, sent);
    if (package->failed()) return false;
    lingLongFloors_ = std::move(sent);
    return true;
}

const LingLong_Boss_item* LingLongFloors::entry(int index) const {
    return index >= 0 && index < count() ? &lingLongFloors_[static_cast<std::size_t>(index)] : nullptr;
}

const LLT_RewardItems* LingLongFloors::rewardOf(int floor) const {
    // Counted from the end: with 50 floors, floor 50 is index 0 and floor 1 is index 49. Floor 0
    // gives index 50, which entry() answers with null.
    const LingLong_Boss_item* const found = entry(count() - floor);
    return found && !found->rewards.empty() ? &found->rewards.front() : nullptr;
}

u32 LingLongFloors::bossOf(int floor) const {
    const LingLong_Boss_item* const found = entry(floor - 1);
    return found ? found->bossId : 0;
}

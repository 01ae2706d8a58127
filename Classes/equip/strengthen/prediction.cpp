/*
 * Foretells a part's level, left-over experience and attribute value by replaying its level-ups
 * with the numbers of the upgrade script. predictStrength runs the script first and then asks its
 * functions through upgradeFormula, where 0 stands for a failure and ends the climb.
 */
#include "Classes/equip/strengthen/prediction.h"

#include <algorithm>
#include <limits>

#include "Classes/ui/util/formulas.h"
#include "engine/lua/lua_engine.h"

namespace {

/// The script has been run. 0 when its function fails.
u32 upgradeFormula(const std::string& function, int part, int level) {
    const int result = engine::LuaEngine::defaultEngine()->executeFunction_(function, part, level, -1);
    return static_cast<u32>(std::max(result, 0));
}

u32 get_max_exp_by_equip_pos(int part, int level) {
    static const std::string kFunction = "get_max_exp_by_equip_pos";
    return upgradeFormula(kFunction, part, level);
}

u32 get_attr_value_by_equip_pos(int part, int level) {
    return upgradeFormula("get_attr_value_by_equip_pos", part, level);
}

}  // namespace

std::optional<sPartStrengthInfo> predictStrength(sPartStrengthInfo part, u64 experience, int roleLevel) {
    const int highest = std::min<int>(roleLevel, std::numeric_limits<u8>::max());
    runFormulas(kUpgradeFormulas);
    part.maxExp = get_max_exp_by_equip_pos(part.part, part.level);
    if (part.maxExp == 0 || (part.level >= highest && part.exp >= part.maxExp)) return {};

    // With 250 experience on top of 50, and levels that cost 100, 150 and 200, the 300 pays for
    // two levels and leaves 50.
    u64 left = experience + part.exp;
    while (part.maxExp != 0 && left >= part.maxExp && part.level < highest) {
        left -= part.maxExp;
        ++part.level;
        part.maxExp = get_max_exp_by_equip_pos(part.part, part.level);
    }
    // The level cap can end the loop with more left than 32 bits hold.
    part.exp = static_cast<u32>(std::min<u64>(left, std::numeric_limits<u32>::max()));
    part.attrValue = get_attr_value_by_equip_pos(part.part, part.level);
    return part;
}

#include "Classes/equip/strengthen/prediction.h"

#include <algorithm>
#include <limits>

#include "Classes/ui/util/formulas.h"
#include "engine/lua/lua_engine.h"

namespace {

u32 upgradeFormula(const std::string& function, const sPartStrengthInfo& part) {
    const int result = engine::LuaEngine::defaultEngine()->executeFunction_(function, part.part, part.level, -1);
    return static_cast<u32>(std::max(result, 0));
}

}  // namespace

std::optional<sPartStrengthInfo> predictStrength(sPartStrengthInfo part, u64 experience, int roleLevel) {
    static const std::string kMaxExp = "get_max_exp_by_equip_pos";
    static const std::string kAttrValue = "get_attr_value_by_equip_pos";
    const int highest = std::min<int>(roleLevel, std::numeric_limits<u8>::max());
    runFormulas(kUpgradeFormulas);
    part.maxExp = upgradeFormula(kMaxExp, part);
    if (part.maxExp == 0 || (part.level >= highest && part.exp >= part.maxExp)) return {};

    u64 left = experience + part.exp;
    while (part.maxExp != 0 && left >= part.maxExp && part.level < highest) {
        left -= part.maxExp;
        ++part.level;
        part.maxExp = upgradeFormula(kMaxExp, part);
    }
    part.exp = static_cast<u32>(std::min<u64>(left, std::numeric_limits<u32>::max()));
    part.attrValue = upgradeFormula(kAttrValue, part);
    return part;
}

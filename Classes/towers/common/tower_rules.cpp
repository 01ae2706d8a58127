/*
 * Checks the hero's state in the store, warning the player when it stands in the way, and reads
 * rule numbers out of texts at each call.
 */
#include "Classes/towers/common/tower_rules.h"

#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "kxtek/base/strings.h"

namespace towers {
namespace {

constexpr TextId kNotWithStall{6, 360};
constexpr TextId kNotWhileMeditating{6, 361};
constexpr TextId kNotInDungeon{35, 58};

}  // namespace

int Number::operator()() const { return stringToInt(text.str()); }

bool heroIsBusy() {
    const HeroBusyState state = store().heroBusyState();
    if (state == kHeroIsFree) return false;
    // Each busy state other than the stall gets the text about meditating.
    warn(state == kHeroRunsStall ? kNotWithStall : kNotWhileMeditating);
    return true;
}

bool heroIsInDungeon() {
    if (!store().isInDungeon()) return false;
    warn(kNotInDungeon);
    return true;
}

}  // namespace towers

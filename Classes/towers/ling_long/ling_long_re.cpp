/*
 * Looks up the reward of one floor and slides in a notice with its icon and name. TowerRun decides
 * the source: the first drop in the war god's configuration, or the reward in LingLongFloors. Both
 * end in show(), which is handed plain values because the two records differ in type.
 */
#include "Classes/towers/ling_long/ling_long_re.h"

#include "Classes/items/item_slots.h"
#include "Classes/towers/ling_long/ling_long_floors.h"
#include "Classes/towers/war_god/wizard_config.h"
#include "Classes/ui/helper/running.h"
#include "Classes/world/game_world.h"
#include "Classes/world/tower_flags.h"
#include "engine/run/director.h"

namespace {

const PanelLayout kFloorRewardLayout{"pelk_pata/ui_pataceng.gui.xml", {"jiangli", "daoju"}};
constexpr float kFloorRewardSeconds = 2.5f;

}  // namespace

// Each failure returns false: no world, no reward for the floor, or a layout that doesn't slide
// in. The world is checked first because both the tower flag and the floors hang on it.
bool LingLongRE::init() {
    GameWorld* const world = running::world();
    if (!world) return false;
    if (world->part<TowerRun>().ofWarGod) {
        const dropItem* const drop = WizardConfig::getInstance(/*clear=*/false)->firstDropOf(floor_);
        return drop && show(static_cast<u32>(drop->id), drop->icon, drop->quality, drop->name);
    }
    const LLT_RewardItems* const reward = LingLongFloors::ofGame().rewardOf(floor_);
    return reward && show(reward->itemId, static_cast<int>(reward->iconId), reward->quality, reward->name);
}

bool LingLongRE::show(u32 itemId, int iconId, int quality, const std::string& name) {
    const float top = -engine::Director::get().getWinSize().height;
    if (!slideIn(kFloorRewardLayout, top, From::Below, kFloorRewardSeconds)) return false;
    showReward(ui["jiangli"], {itemId, iconId, 0, quality, Reward::kByTemplate});
    showItemName(ui["daoju"], name, quality);
    return true;
}

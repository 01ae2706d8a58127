// A category of 100 achievements, drawn anew, beside 100 bare copies of its row.

#include "Classes/store/user_data.h"
#include "Classes/welfare/achievements/kx_achievement_and_title.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "bench/classes/measured_game.h"

namespace {

constexpr u32 kAchievementRows = 100;

// The rows go into the store before the panel's node is made, and nothing here takes them out
// again.
Figures measureAchievements() {
    // With ids 1 to 100, subState runs 1, 2, 0 and so on, which gives 34 rows of state 1 and 33
    // each of states 2 and 0. From id 51 on, curValue is above maxValue.
    for (u32 id = 1; id <= kAchievementRows; ++id) {
        store().achievement.subInfos.push_back({.subId = id,
                                                .rewardType = 1,
                                                .rewardNum = 300,
                                                .subName = "Hunter",
                                                .conditionText = "Defeat 50 monsters.",
                                                .curValue = id,
                                                .maxValue = 50,
                                                .subState = static_cast<u8>(id % 3),
                                                .iconId = 3501});
    }
    const engine::Ref<KXAchievementAndTitle> panel = KXAchievementAndTitle::node();
    // The bare part of the work: 100 copies of "gdin" with no achievement data put into them.
    // DoNotOptimize keeps the compiler from treating the results as unused.
    const auto copyRows = [&panel] {
        for (u32 i = 0; i < kAchievementRows; ++i)
            benchmark::DoNotOptimize(KXUIEditDecode::getInstance()->copyWithSurface(panel->getSurface(), "gdin", 1));
    };
    const auto rebuild = [&panel] { panel->updateListData(KXAchievementAndTitle::kAchievements); };
    Figures figures;
    compareWork(20, 1, rebuild, copyRows).addTo(figures, "list");
    return figures;
}

const MeasuredGame kMeasuredAchievements("achievementListIsRebuilt", measureAchievements);

}  // namespace

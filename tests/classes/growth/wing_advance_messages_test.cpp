#include "tests/classes/world/world_test.h"

namespace {

using WingStagesTest = WorldTest;

TEST_F(WingStagesTest, OnlyADetailedStageHasItsCostsAndOnlyAWholeReplyCounts) {
    const std::string plain = "1=1 4 4 1=1 4 s 4 1=0 ";
    const std::string detailed = "1=2 4 4 1=0 1=1 1=0 1=3 4 4 1 4 4 4 4 1 1 s=Gold 4=11 4=12 4=13 s=Down 4=14";
    tell(0x7D01, "1=2 1=2 " + plain + detailed);
    tell(0x7D01, "1=1 1=2 " + plain);
    tell(0x7D01, "s=No", /*result=*/1);

    ASSERT_EQ(store().wingAdvance.stages.size(), 2u);
    const sWingAdvanceStageData& stage = store().wingAdvance.stages.back();
    EXPECT_EQ(std::tie(stage.stars, stage.exchangeCostName, stage.exchangeIcon, stage.exchangeMatNums,
                       stage.exchangeCostNum, stage.exchangeGainName, stage.exchangeGainNum),
              std::make_tuple(3, "Gold", 11u, 12u, 13u, "Down", 14u));
}

}  // namespace

// The towers' panels that no control opens.

#include "Classes/app/game_scene.h"
#include "Classes/towers/common/tower_rewards.h"
#include "Classes/towers/ling_long/ling_long_rank_ui.h"
#include "Classes/towers/ling_long/ling_long_re.h"
#include "Classes/towers/war_god/kx_wizard_countdown.h"
#include "Classes/ui/helper/running.h"
#include "Classes/world/game_world.h"
#include "Classes/world/tower_flags.h"
#include "Classes/world/world_hooks.h"
#include "tests/journeys/program/step.h"

namespace {

/// Items of the sample, whose icons have the last digits of their ids.
std::vector<RewardItems> fiveThingsFrom(u32 firstIcon) {
    // Makes five different items with consecutive icons: 12 gives the icons 12 to 16 with the ids
    // 1012 to 1016.
    std::vector<RewardItems> things;
    for (u32 icon = firstIcon; icon < firstIcon + 5; ++icon) things.push_back({1000 + icon, icon, 1, 1});
    return things;
}

Json::Value fillChests(const Json::Value& args) {
    running::world()->part<TowerRun>().ofWarGod = args["war_god"].asBool();
    // Replaces the whole part, so rewards from an earlier call don't stay. The two lists have the
    // icons 12 to 16 and 5 to 9, which don't overlap, so a journey can tell them apart.
    running::world()->part<TowerRewards>() = {fiveThingsFrom(12), fiveThingsFrom(5)};
    return {};
}

Json::Value openPagodaRanking(const Json::Value&) {
    showPanel(LingLongRankUI::node());
    return {};
}

// The keys are independent: one call can show several notices, and a call with none of them does
// nothing. For "cheers" just the presence counts, so even false makes the offer.
Json::Value showTowerNotice(const Json::Value& args) {
    GameScene& scene = *GameScene::getInstance();
    if (args.isMember("floor")) scene.put(LingLongRE::node(args["floor"].asInt()), kRequestLayer);
    if (args.isMember("seconds")) scene.put(KXWizardCountdown::node(args["seconds"].asFloat()), kRequestLayer);
    if (args.isMember("cheers")) worldHooks::offerFriendBuff();
    return {};
}

const JourneyStep kShowTowerNotice{"tower_notice", showTowerNotice};
const JourneyStep kFillChests{"fill_chests", fillChests};
const JourneyStep kOpenPagodaRanking{"open_pagoda_ranking", openPagodaRanking};

}  // namespace

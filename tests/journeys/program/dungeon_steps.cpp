// The notices of dungeons and battlefields that nothing shows.

#include "Classes/app/game_scene.h"
#include "Classes/battlefield/big_world/big_world_will_end_ui.h"
#include "Classes/battlefield/contest/kx_compare_start.h"
#include "Classes/dungeons/inside/boss_come_ui.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_manage.h"
#include "tests/journeys/program/step.h"

namespace {

Json::Value sweepWord(const Json::Value& args) {
    // Goes straight onto the scene's layer for passing notices and not through showPanel(), so it
    // doesn't become a panel. A missing "kind" reads as 0.
    GameScene::getInstance()->put(BossComeUI::node(args["kind"].asInt()), kPassingNoticeLayer);
    return {};
}

Json::Value showBattleEndsSoon(const Json::Value&) {
    // Unlike the sweep word, this one is opened as a panel.
    showPanel(BigWorldWillEndUI::node(0));
    return {};
}

Json::Value finishChallenge(const Json::Value&) {
    // The cast to a reference throws std::bad_cast when the front panel is a different one, so the
    // step can't end the wrong panel.
    dynamic_cast<KXCompareStart&>(*running::panels()->getController()).finishShow(nullptr);
    return {};
}

const JourneyStep kSweepWord{"sweep_word", sweepWord};
const JourneyStep kBattleEndsSoon{"battle_ends_soon", showBattleEndsSoon};
const JourneyStep kFinishChallenge{"finish_challenge", finishChallenge};

}  // namespace

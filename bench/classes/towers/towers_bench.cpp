// Each tower with 37 floors beside one with 5: from the tap to the first frame, and a frame while pages turn.

#include "Classes/net/kx_sender_handler.h"
#include "Classes/towers/ling_long/kx_ling_long_tower.h"
#include "Classes/towers/ling_long/ling_long_floors.h"
#include "Classes/towers/war_god/kx_wizard_ui.h"
#include "Classes/towers/war_god/wizard_config.h"
#include "bench/classes/measured_game.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/ui/scroll_node.h"

namespace {

void giveWarGodFloors(int count) {
    std::string file = "<tower><a><pvp><jingyan>60</jingyan></pvp></a>";
    for (int i = 0; i < count; ++i) file += "<floor><qita><monsterid>1005</monsterid></qita></floor>";
    WizardConfig::getInstance(/*clear=*/true)->read(*XMLNode::parseFromBuffer(file + "</tower>"));
}

void giveLingLongFloors(int count) {
    std::string file = "<tower><llt.cengshu>" + std::to_string(count) + "</llt.cengshu>";
    for (int i = 0; i < count; ++i) {
        const std::string floor = "llt.louceng." + std::to_string(i);
        file += "<" + floor + "><llt.bossid>1005</llt.bossid></" + floor + ">";
    }
    LingLongFloors::ofGame().read(*XMLNode::parseFromBuffer(file + "</tower>"));
}

/// The server says that no floor is cleared.
void tellTowerStanding(u16 code) {
    constexpr int kLongestStanding = 24;
    const auto package = NetDataPackage::packWithAutoSize();
    package->setType(code);
    for (int i = 0; i < kLongestStanding; ++i) package->pushDataToPack(u8{0});
    KXSenderHandler::checkPackages(package.get());
}

void runTowerFrames(int count) {
    for (int i = 0; i < count; ++i) gameFrame();
}

template <class Tower>
void measureTower(const std::string& name, u16 standingCode, const char* pagerName, Figures& figures) {
    constexpr int kTurns = 4;
    constexpr int kFramesOfTurn = 30;
    constexpr short kUpAndDown = 2;
    figures[name + "_open_us"] = microsecondsOf([standingCode] {
        showPanel(Tower::node());
        tellTowerStanding(standingCode);
        gameFrame();
    });
    runTowerFrames(kFramesOfTurn);
    KXUIScrollNode* const pager = Tower::getInstance()->widgets()[pagerName].scrollNode();
    const double paging = microsecondsOf([pager] {
        for (int turn = 0; turn < kTurns; ++turn) {
            pager->setPrePage(kUpAndDown, /*animate=*/true);
            runTowerFrames(kFramesOfTurn);
        }
    });
    figures[name + "_paging_frame_us"] = paging / (kTurns * kFramesOfTurn);
    Tower::getInstance()->setClosed(true);
    runTowerFrames(2);
}

Figures measureTowers() {
    Figures figures;
    for (const int floors : {5, 5, 37}) {  // the first run loads the pictures
        const std::string height = std::to_string(floors);
        giveWarGodFloors(floors);
        measureTower<KXWizardUI>("war_god_" + height, WizardStanding::kCode, "shouyediceng", figures);
        giveLingLongFloors(floors);
        measureTower<KXLingLongTower>("ling_long_" + height, KXLingLongTower::kStanding, "db", figures);
    }
    return figures;
}

const MeasuredGame<measureTowers> kMeasuredTowers("towers");

void BM_TowerOpensAndTurnsPages(benchmark::State& state) { kMeasuredTowers.report(state); }
BENCHMARK(BM_TowerOpensAndTurnsPages)->Iterations(1)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace

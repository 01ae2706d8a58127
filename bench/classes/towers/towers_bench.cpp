// The war-god tower with 37 floors beside one with 5: from the tap to the first frame, and a frame while pages turn.

#include "Classes/towers/war_god/kx_wizard_ui.h"
#include "Classes/towers/war_god/wizard_config.h"
#include "bench/classes/measured_game.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/ui/scroll_node.h"

namespace {

void giveTowerFloors(int count) {
    std::string file = "<tower><a><pvp><jingyan>60</jingyan></pvp></a>";
    for (int i = 0; i < count; ++i) file += "<floor><qita><monsterid>1005</monsterid></qita></floor>";
    WizardConfig::getInstance(/*clear=*/true)->read(*XMLNode::parseFromBuffer(file + "</tower>"));
}

void runTowerFrames(int count) {
    for (int i = 0; i < count; ++i) gameFrame();
}

void measureTower(int floors, Figures& figures) {
    constexpr int kTurns = 4;
    constexpr int kFramesOfTurn = 30;
    giveTowerFloors(floors);
    figures["open_us_" + std::to_string(floors)] = microsecondsOf([] {
        showPanel(KXWizardUI::node());
        gameFrame();
    });
    runTowerFrames(kFramesOfTurn);
    KXUIScrollNode* const pager = KXWizardUI::getInstance()->widgets()["shouyediceng"].scrollNode();
    const double paging = microsecondsOf([pager] {
        for (int turn = 0; turn < kTurns; ++turn) {
            pager->setNextPage(2, /*animate=*/true);
            runTowerFrames(kFramesOfTurn);
        }
    });
    figures["paging_frame_us_" + std::to_string(floors)] = paging / (kTurns * kFramesOfTurn);
    KXWizardUI::getInstance()->setClosed(true);
    runTowerFrames(2);
}

Figures measureTowers() {
    Figures figures;
    for (const int floors : {5, 5, 37}) measureTower(floors, figures);  // the first run loads the pictures
    return figures;
}

const MeasuredGame<measureTowers> kMeasuredTowers("towers");

void BM_TowerOpensAndTurnsPages(benchmark::State& state) { kMeasuredTowers.report(state); }
BENCHMARK(BM_TowerOpensAndTurnsPages)->Iterations(1)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace

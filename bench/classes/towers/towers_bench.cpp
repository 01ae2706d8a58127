// Each tower with 37 floors beside one with 5: from the tap to the first frame, and a painted frame while pages turn.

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

// Writes one pvp entry and then as many equal floors as asked. A cleared config is requested
// first, since 37 and 5 floors are given in turn.
void giveWarGodFloors(int count) {
    std::string file = "<tower><a><pvp><jingyan>60</jingyan></pvp></a>";
    for (int i = 0; i < count; ++i) file += "<floor><qita><monsterid>1005</monsterid></qita></floor>";
    WizardConfig::getInstance(/*clear=*/true)->read(*XMLNode::parseFromBuffer(file + "</tower>"));
}

// Here the number of floors is stated apart from the floors, whose tags are numbered from 0: 37
// floors end with llt.louceng.36. Both have to agree with the count.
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
    // One body of 24 zero bytes serves both towers; only the code differs.
    constexpr int kLongestStanding = 24;
    const auto package = NetDataPackage::packWithAutoSize();
    package->setType(code);
    for (int i = 0; i < kLongestStanding; ++i) package->pushDataToPack(u8{0});
    KXSenderHandler::checkPackages(package.get());
}

// Runs the same two measurements on any panel class that offers node(), getInstance(), widgets()
// and setClosed(). measureTowers fills the three fields by position, so their order matters.
template <class Tower>
struct MeasuredTower {
    void (*giveFloors)(int count);
    u16 standingCode;
    const char* pagerName;

    // In each pair 37 floors are measured and 5 are the yardstick. The name is a prefix, as in
    // "war_god_open" and "war_god_paging_frame".
    void addFigures(Figures& figures, const std::string& name) const {
        compare(
            10, [this] { return opening(37); }, [this] { return opening(5); })
            .addTo(figures, name + "_open");
        compare(
            2, [this] { return pagingFrame(37); }, [this] { return pagingFrame(5); })
            .addTo(figures, name + "_paging_frame");
    }

    // The floors are read before the clock starts and the panel is closed after it stops. The time
    // covers what open() does: showing the panel, taking in the standing and running one frame.
    double opening(int floors) const {
        giveFloors(floors);
        const double time = microsecondsOf([this] { open(); });
        close();
        return time;
    }

    // Lets 30 frames pass unmeasured after opening, then starts an animated turn and returns the
    // mean of the next 20 painted frames.
    double pagingFrame(int floors) const {
        constexpr int kFramesOfTurn = 20;
        constexpr short kUpAndDown = 2;
        giveFloors(floors);
        open();
        gameFrames(30);
        // The panel is reached through getInstance(), so this must come after open(). The named
        // widget has to be one with a scroll node.
        Tower::getInstance()->widgets()[pagerName].scrollNode()->setPrePage(kUpAndDown, /*animate=*/true);
        double sum = 0;
        for (int frame = 0; frame < kFramesOfTurn; ++frame) sum += paintedFrame();
        close();
        return sum / kFramesOfTurn;
    }

    // The standing is told only once the panel is shown, and the frame after it is the first one
    // with that standing.
    void open() const {
        showPanel(Tower::node());
        tellTowerStanding(standingCode);
        gameFrame();
    }

    // Two frames pass before the next opening, so that the closing does not fall into its time.
    static void close() {
        Tower::getInstance()->setClosed(true);
        gameFrames(2);
    }
};

Figures measureTowers() {
    Figures figures;
    MeasuredTower<KXWizardUI>{giveWarGodFloors, WizardStanding::kCode, "shouyediceng"}.addFigures(figures, "war_god");
    MeasuredTower<KXLingLongTower>{giveLingLongFloors, KXLingLongTower::kStanding, "db"}.addFigures(figures,
                                                                                                    "ling_long");
    return figures;
}

const MeasuredGame kMeasuredTowers("towersOpenAndTurnPages", measureTowers);

}  // namespace

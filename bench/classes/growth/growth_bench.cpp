// The longest frames of crafting and of the cube, each beside an idle frame of the same panel; and what the countdowns
// of realms and shop allocate in a frame, as any new text does, beside the cube without one.

#include "Classes/growth/crafting/production_ui.h"
#include "Classes/growth/cube/kx_magic_cube.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_manage.h"
#include "bench/classes/measured_game.h"
#include "bench/support/allocations.h"
#include "tests/classes/net/records/wire_text.h"
#include "tests/support/received_package.h"

namespace {

constexpr int kGrowthFrames = 240;  // in which every effect ends

// Takes the way of a received message through the game's dispatch, without a connection.
void tellGrowth(u16 code, const WireText& body) {
    KXSenderHandler::checkPackages(receivedPackage(code, 0, body.bytes).get());
}

/// Of the frames that follow, in rising order.
template <class Measure>
std::vector<double> growthFrames(Measure measure) {
    std::vector<double> costs;
    for (int i = 0; i < kGrowthFrames; ++i) costs.push_back(measure());
    // In rising order the longest is at the back and the median at index 240 / 2 = 120.
    std::ranges::sort(costs);
    return costs;
}

std::vector<double> growthFrameTimes() {
    return growthFrames([] { return microsecondsOf(gameFrame); });
}

// The median, which a few frames with leftover effects don't move. Each call plays 240 frames of
// its own.
double idleGrowthFrame() { return growthFrameTimes()[kGrowthFrames / 2]; }

/// From the frame of the message on.
double longestFrameAfter(u16 code, const WireText& body) {
    // The message is handled and the next frame played under one clock, so work counts whether the
    // handler does it at once or leaves it to the frame. The 240 frames after it may still hold a
    // longer one, hence the maximum.
    const double first = microsecondsOf([&] {
        tellGrowth(code, body);
        gameFrame();
    });
    return std::max(first, growthFrameTimes().back());
}

double idleGrowthAllocations() {
    // Again the median, so that a single frame with an odd allocation doesn't show.
    return growthFrames([] {
        const std::size_t before = allocations();
        gameFrame();
        return static_cast<double>(allocations() - before);
    })[kGrowthFrames / 2];
}

void closeGrowthPanel() {
    running::panels()->getController()->setClosed(true);
    // Gives the closing its 240 frames, so that none of it falls into what is measured next.
    growthFrameTimes();
}

// Another `makeable` changes each of the 60 recipes, so the second message isn't a mere repeat of
// the first.
WireText sixtyRecipes(int makeable) {
    const std::string recipe = "2 s 1=2 2=" + std::to_string(makeable) +
                               " 4 2=100 4 s 2=3001 1=2 2=1 1=2 2x( 4 s 2=9 2=1 2=3002 1=1 ) 1 1=1 4";
    return WireText("2=1 1=1 s 1=1 4=1 4=3 4 2=1 2=11 s 1=0 2=60 60x( " + recipe + " )");
}

WireText cubeOfLevel(int level) {
    return WireText("4=60 1=" + std::to_string(level) +
                    " 4=40 4=100 4=10 4=2 1=0 4=0 1=0 4=0 1=1 s=Attack 4=6 4 1=1 s=Attack 4=12 4=3003 4=3 4=3003");
}

Figures measureGrowthFrames() {
    Figures figures;
    for (int run = 0; run < 2; ++run) {  // the first one loads the pictures
        showPanel(ProductionUI::node(0));
        // The second run overwrites the figures of the first, so only its own remain.
        figures["recipes_first_us"] = longestFrameAfter(0x7A0C, sixtyRecipes(9));
        figures["recipes_anew_us"] = longestFrameAfter(0x7A0C, sixtyRecipes(8));
        figures["recipes_idle_us"] = idleGrowthFrame();
        closeGrowthPanel();
    }
    // Both levels write the same names, so the figures reported are those of level 99.
    for (const int level : {9, 99}) {
        showPanel(KXMagicCube::node());
        gameFrame();
        figures["cube_longest_us"] = longestFrameAfter(0x7B01, cubeOfLevel(level));
        growthFrameTimes();
        figures["cube_idle_us"] = idleGrowthFrame();
        closeGrowthPanel();
    }
    return figures;
}

Figures measureCubeCountdowns() {
    showPanel(KXMagicCube::node());
    gameFrame();
    tellGrowth(0x7B01, cubeOfLevel(0));
    Figures figures{{"cube_allocations", idleGrowthAllocations()}};
    // Comes while the cube's panel is open, whereas the shop's message below comes after it has
    // been closed.
    tellGrowth(0x7B05, WireText("4=10 1=6 6x( 4 1 s 4=1 4=900 4=30 ) 4=20 4 4=3003 1=3"));
    figures["realms_allocations"] = idleGrowthAllocations();
    closeGrowthPanel();
    tellGrowth(0x7B09, WireText("4=900 1=3 1=1 1=1 4 4=5 4=300 1=0 4=3003 4=2 s s 1=3 4=20"));
    figures["shop_allocations"] = idleGrowthAllocations();
    return figures;
}

const MeasuredGame kMeasuredGrowthFrames("craftingAndCubeLongestFrames", measureGrowthFrames);
const MeasuredGame kMeasuredCubeCountdowns("cubeCountdownsAtRest", measureCubeCountdowns);

}  // namespace

// A frame of the meadow at rest with the HUD, beside the same without it; and the HUD built anew.

#include "Classes/hud/main_ui.h"

#include "bench/classes/measured_game.h"
#include "bench/support/allocations.h"
#include "engine/gl/batch.h"
#include "engine/nodes/census.h"

namespace {

// One minute at the 1/60 s by which each frame advances the game.
constexpr int kFramesOfMinute = 3600;

double allocationsOfMinute() {
    const std::size_t before = allocations();
    gameFrames(kFramesOfMinute);
    return static_cast<double>(allocations() - before);
}

double drawCallsOfFrame() {
    paintedFrame();
    return engine::Batch::counts().calls;
}

Figures measureHud() {
    // A reference of our own, which keeps the HUD alive while `withoutHud` has it out of the tree.
    const engine::Ref<MainUI> hud(MainUI::getInstance());
    const auto withoutHud = [&hud](double (*measure)()) {
        engine::Node* const parent = hud->getParent();
        // No cleanup, as the same HUD goes back in and has to carry on as before.
        hud->removeFromParent(/*cleanup=*/false);
        const double found = measure();
        parent->addChild(hud.get());
        return found;
    };
    gameFrames(kFramesOfMinute);

    Figures figures;
    // Taken before the minute of allocations, whose frames serve both counts.
    const std::size_t rendered = engine::countRenderedLabels();
    const double allocated = allocationsOfMinute();
    figures["rendered_texts"] = static_cast<double>(engine::countRenderedLabels() - rendered);
    // What the scene allocates without the HUD is subtracted, so the HUD's own share remains.
    figures["allocations_a_minute"] = allocated - withoutHud(allocationsOfMinute);
    figures["draw_calls"] = drawCallsOfFrame() - withoutHud(drawCallsOfFrame);

    std::vector<double> with, without, ratios;
    // Each round paints one frame with the HUD and one without, right after each other, and forms
    // the ratio of that pair, so slow changes in the machine's pace cancel out.
    for (int round = 0; round < 150; ++round) {
        with.push_back(paintedFrame());
        without.push_back(withoutHud(paintedFrame));
        ratios.push_back(with.back() / without.back());
    }
    figures["frame_us"] = medianOf(with);
    figures["frame_yardstick_us"] = medianOf(without);
    figures["frame_ratio"] = medianOf(ratios);

    hud->removeFromParent();
    figures["build_us"] = fastestOf(20, [] { MainUI::node()->init(); });
    return figures;
}

const MeasuredGame kHudAtRest("hudAtRest", measureHud);

}  // namespace

/*
 * Opens the recording panel, switches it between its normal and its cancel look, and lights volume
 * steps in proportion to the loudness.
 */
#include "Classes/chat/voice/chat_recording_ui.h"

namespace {

const PanelLayout kRecordingPanelLayout{"liaotian/ui_liaotian_yysr.gui.xml", {"2", "11", "djs"}};

}  // namespace

bool ChatRecordingUI::init() {
    if (!openPart(kRecordingPanelLayout)) return false;
    for (const char* const name : {"4", "5", "6", "7", "8"})
        if (const Widget step = ui[name]) volumeSteps_.push_back(step.hide());
    showUpCancelUI(false);
    return true;
}

void ChatRecordingUI::showUpCancelUI(bool cancel) {
    ui["11"].show(cancel);
    ui["2"].show(!cancel);
}

void ChatRecordingUI::showVolume(int percent) {
    if (percent < 0 || percent > 100 || isCancelState()) return;
    // Rounds to the nearest step: with all five, 50 gives (250 + 50) / 100 = 3 lit, and 9 gives 95
    // / 100 = 0.
    int lit = (percent * static_cast<int>(volumeSteps_.size()) + 50) / 100;
    for (const Widget& step : volumeSteps_) step.show(lit-- > 0);
}

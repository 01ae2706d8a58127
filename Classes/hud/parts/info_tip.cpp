/*
 * Keeps a short list of tips beside the tracker, which addInfoTip extends and a repeating timer
 * shortens. build() needs the tracker to be there; without its layout there is no text, and tips
 * are dropped.
 */
#include "Classes/hud/parts/info_tip.h"

#include <algorithm>

#include "Classes/hud/panels/team_task_tip_ui.h"
#include "Classes/ui/text/kx_text_show.h"

void InfoTip::build() {
    TeamTaskTipUI* const tracker = hud_.getTaskAndTeamPanel();
    const engine::Node* const frame = widgetOf(surfaceOf(tracker), "totalcontainers");
    if (!frame) return;
    infoTipText_ = KXTextShow::node(engine::Size{280, 0}, 4, Color(0, 0, 0, 1));
    infoTipText_->setEnable(false);
    infoTipText_->setAnchorPoint({0, 0});
    infoTipText_->setFont(20, "Helvetica-Bold");
    infoTipText_->getLayer()->setKeepWords(true);
    hang(*tracker, infoTipText_, {tracker->getTeamTaskSize().width, -frame->getPosition().y}, 0);
}

void InfoTip::addInfoTip(const Text& text) {
    if (!infoTipText_ || text.empty()) return;
    TextLayer* const lines = infoTipText_->getLayer();
    const KXString& shown = lines->getText().toWString();
    if (shown.empty()) {
        unschedule(&InfoTip::scheduleDeleteLine);  // the first line has its whole time
        schedule(&InfoTip::scheduleDeleteLine, 4);
    }
    if (!shown.empty() && shown.back() != U'\n') lines->appendEndLine();  // most tips end their line themselves
    infoTipText_->addText(text);
    // A fourth line pushes out the oldest before its time. Otherwise tips at 0, 1 and 2 seconds go
    // at 4, 8 and 12.
    infoTipText_->keepLastLines(3);
}

void InfoTip::scheduleDeleteLine(float) {
    // The timer runs on after the last line has gone, where 0 - 1 would ask for -1 lines.
    infoTipText_->keepLastLines(std::max(infoTipText_->getLayer()->getLineCount() - 1, 0));
}

#include "Classes/hud/parts/info_tip.h"

#include "Classes/hud/panels/team_task_tip_ui.h"
#include "Classes/ui/helper/coloured_text.h"
#include "Classes/ui/text/kx_text_show.h"

void InfoTip::build() {
    TeamTaskTipUI* const tracker = hud_.getTaskAndTeamPanel();
    const engine::Node* const frame = widgetOf(surfaceOf(tracker), "totalcontainers");
    if (!frame) return;
    text_ = KXTextShow::node(engine::Size{280, 0}, 4, Color(0, 0, 0, 1));
    text_->setEnable(false, -128, true);
    text_->setAnchorPoint({0, 0});
    text_->setFont(20, "Helvetica-Bold");
    text_->getLayer()->setKeepWords(true);
    hang(*tracker, text_, {tracker->getTeamTaskSize().width, -frame->getPosition().y}, 0);
    schedule(&InfoTip::scheduleDeleteLine, 4);
}

void InfoTip::addInfoTip(const std::string& markup) {
    if (!text_ || markup.empty()) return;
    TextLayer* const lines = text_->getLayer();
    const KXString& shown = lines->getText().toWString();
    if (!shown.empty() && shown.back() != U'\n') lines->appendEndLine();  // most tips end their line themselves
    text_->addText("<a>" + keepLooseText(markup) + "</a>");
    keepLines(3);
}

void InfoTip::scheduleDeleteLine(float) {
    if (const int count = text_->getLayer()->getLineCount(); count > 0) keepLines(count - 1);
}

void InfoTip::keepLines(int count) {
    for (int extra = text_->getLayer()->getLineCount() - count; extra > 0; --extra) text_->getLayer()->removeLine(0);
    text_->resetLayer();
}

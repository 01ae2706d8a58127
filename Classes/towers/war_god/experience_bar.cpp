/*
 * Draws a progress bar into a canvas and lays a centred label over it. Call attach first: it
 * stores the bar's widget and creates the label that setProgress later writes to.
 */
#include "Classes/towers/war_god/experience_bar.h"

#include "Classes/settings/colours.h"
#include "Classes/towers/war_god/wizard_progress.h"
#include "engine/nodes/label.h"

namespace {

constexpr const char* kBarPicture = "pelkui/res/picture/beibao1/TYJINGYAN2.png";
constexpr int kAboveTheBar = 2;

}  // namespace

void ExperienceBar::attach(Widget canvas) {
    // Without a canvas nothing is created, and label_ stays null.
    if (!canvas) return;
    canvas_ = canvas.setProgress(0, 0, kBarPicture);
    label_ = engine::Label::create(
        "", {.font = "Helvetica-Bold", .size = 20, .box = {}, .color = opaqueArgb(kParchment), .outline = 8});
    label_->setAnchorPoint({0.5f, 0.5f});
    label_->setScaleY(-1);
    label_->setPosition(canvas.middle());
    canvas.node()->addChild(label_, kAboveTheBar);
}

void ExperienceBar::setProgress(int current, int maximum) const {
    canvas_.setProgress(current, maximum, kBarPicture);
    // The label is missing until attach has run with a valid canvas.
    if (label_) label_->setString(std::to_string(current) + "/" + std::to_string(maximum));
}

void ExperienceBar::showStep() const {
    // Both numbers come from the ex values, so the maximum fits the level being shown.
    setProgress(WizardProgress::exExp, WizardProgress::need(WizardProgress::exLevel));
}

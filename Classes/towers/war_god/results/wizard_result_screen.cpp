/*
 * Opens the window of a result, moves the experience bar by timer and keeps the screen up until
 * leaving is allowed. The tap and the ten-second timer both end in setClosedEvent(), which hands
 * over to goOn() of the concrete screen.
 */
#include "Classes/towers/war_god/results/wizard_result_screen.h"

#include "engine/run/action.h"

bool WizardResultScreen::openResult(const PanelLayout& layout, const char* barCanvas) {
    if (!openWindow(layout)) return false;
    setHoldsGame(true);
    ui["root"].enable();
    expBar_.attach(ui[barCanvas]);
    return true;
}

void WizardResultScreen::at(float seconds, std::function<void()> step) {
    ui.node()->runAction(engine::sequence({engine::delay(seconds), engine::callFunction(std::move(step))}));
}

void WizardResultScreen::runBar(WizardProgress::Direction direction, std::function<void()> onArrival) {
    barSteps_.every(0, [this, direction, onArrival = std::move(onArrival)] {
        // The bar is redrawn before the check, so the step that arrives is shown too.
        const bool runs = WizardProgress::step(direction);
        expBar_.showStep();
        if (runs) return;
        if (onArrival) onArrival();
        barSteps_.stop();
    });
}

void WizardResultScreen::allowLeaving() {
    constexpr float kPatience = 10;
    // A second call changes nothing: the ten seconds of the first one run on.
    if (closeEnabled_) return;
    closeEnabled_ = true;
    selfClose_.after(kPatience, [this] { setClosedEvent(); });
}

void WizardResultScreen::showLeave() {
    ui["wenzitishi"].show();
    allowLeaving();
}

void WizardResultScreen::onTouchInUE(const std::string&, UIBaseComponent*) {
    if (closeEnabled_) setClosedEvent();
}

void WizardResultScreen::setClosedEvent() {
    // A tap and the timer may both come; once the screen is closing, goOn() isn't called again.
    if (!isClosing()) goOn();
}

void WizardResultScreen::onExit() {
    WizardAfterPvpFlags::canClose = true;
    Panel::onExit();
}

/*
 * Draws one value against its maximum as two gauges in one widget: the front one jumps to the
 * current value, the other runs down to it after a loss. change() sets where that lag starts and
 * how fast it falls, then goes through show() like any other new value, and each update() takes
 * one step. A third, radial gauge shows the potion's cool-down.
 */
#include "Classes/hud/panels/portrait/vital_bar.h"

#include <string>

#include "Classes/hud/panels/hud_panel.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/progress_timer.h"
#include "engine/nodes/sprite.h"

namespace {

using namespace std::string_literals;

constexpr int kLagFrames = 20;

engine::ProgressTimer* addGauge(Widget ui, const std::string& widget, const std::string& picture,
                                engine::ProgressType type) {
    auto* const gauge = engine::ProgressTimer::create(
        UIResourcesManage::spriteWithFile("pelkui/res/picture/mainui1/" + picture + ".png"));
    if (gauge) gauge->setType(type);
    addUpright(ui[widget], gauge, 1);
    return gauge;
}

}  // namespace

VitalBar::VitalBar(Widget ui, const char* stem, const char* stars)
    : ui_(ui),
      stem_(stem),
      stars_(stars),
      lag_(addGauge(ui, stem + "tiao"s, stem + "tiao_1"s, engine::ProgressType::FromLeft)),
      front_(addGauge(ui, stem + "tiao"s, stem + "tiao"s, engine::ProgressType::FromLeft)),
      sweep_(addGauge(ui, stem + "2"s, "bce", engine::ProgressType::Radial)) {
    if (sweep_) sweep_->setVisible(false);
}

void VitalBar::show(s64 value, s64 maximum) {
    value_ = value;
    maximum_ = maximum;
    if (front_) front_->setPercentage(filledShare(value, maximum));
    ui_[stem_].setText(std::to_string(value) + "/" + std::to_string(maximum));
    showLag();
}

void VitalBar::change(s64 before, s64 now, s64 maximum) {
    if (before != now) {
        lagValue_ = before;
        // Whole division: a loss of 400 gives 20 a frame and ends after 20 frames, one of 39 gives
        // 1 and takes 39, and one below 20 gives 0, so showLag() closes the gap at once. A gain
        // ends the same way.
        lagStep_ = (before - now) / kLagFrames;
    }
    show(now, maximum);
}

void VitalBar::showLag() {
    // The last step may overshoot because the division drops the remainder; the lag then settles
    // on the value.
    if (lagStep_ <= 0 || lagValue_ <= value_) {
        lagValue_ = value_;
        lagStep_ = 0;
    }
    if (lag_) lag_->setPercentage(filledShare(lagValue_, maximum_));
}

void VitalBar::showStars() { ui_[stem_ + "kuang"s].playUiEffect(stars_, /*loops=*/false); }

void VitalBar::showPotions(int count) { ui_[stem_ + "1"s].setText(count); }

void VitalBar::showCoolDown(float shareLeft) {
    if (!sweep_) return;
    sweep_->setVisible(shareLeft > 0);
    if (shareLeft > 0) sweep_->setPercentage(shareLeft * 100);
}

void VitalBar::update(float) {
    if (lagStep_ <= 0) return;
    lagValue_ -= lagStep_;
    showLag();
}

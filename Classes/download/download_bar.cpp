#include "Classes/download/download_bar.h"

#include "Classes/download/scene_kit.h"
#include "Classes/settings/colours.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/label.h"
#include "engine/nodes/progress_timer.h"
#include "kxtek/base/string_format.h"
#include "kxtek/net/http_client.h"

namespace {

constexpr float kTextDistance = 5;

engine::Label* addText(engine::Node* bar, const engine::Point& anchor, float x) {
    engine::Label* const label = sceneLabel("", "Arial", 16, kLeafGreen);
    label->setAnchorPoint(anchor);
    label->setPosition({x, bar->getContentSize().height / 2});
    bar->addChild(label);
    return label;
}

}  // namespace

DownloadBar* DownloadBar::create() { return engine::autoreleased(new DownloadBar); }

DownloadBar::DownloadBar() {
    setAnchorPoint({0.5f, 0.5f});
    if (engine::Sprite* const frame = UIResourcesManage::spriteWithFile("res://fonts/20.png")) {
        setContentSize(frame->getContentSize());
        frame->setAnchorPoint({0, 0});
        addChild(frame);
    }
    filling_ = engine::ProgressTimer::create(UIResourcesManage::spriteWithFile("res://fonts/21.png"));
    if (filling_) {
        filling_->setType(engine::ProgressType::FromLeft);
        filling_->setAnchorPoint({0, 0});
        addChild(filling_.get());
    }
    runner_ = KXBlinkSkill::initBlinkSKill();
    runner_->setShowByPath("res://load/effect/loading_man.xml", "loading_man");
    runner_->setIsBuff(true);
    runner_->setScaleY(-1);
    addChild(runner_.get(), 1);
    sizeLabel_ = addText(this, {0, 0.5f}, getContentSize().width + kTextDistance);
    speedLabel_ = addText(this, {1, 0.5f}, -kTextDistance);
    setFraction(0);
}

void DownloadBar::setFraction(float fraction) {
    if (filling_) filling_->setPercentage(fraction * 100);
    const float width = filling_ ? filling_->getContentSize().width : 0;
    runner_->setPosition(engine::Point{width * fraction, getContentSize().height / 2});
}

void DownloadBar::setSizes(const std::string& text) { sizeLabel_->setString(text); }

void DownloadBar::showSpeed() { speedLabel_->setString(speedText(NHttpClient::getInstance()->getDownloadSpeed())); }

void DownloadBar::setTextsVisible(bool visible) {
    sizeLabel_->setVisible(visible);
    speedLabel_->setVisible(visible);
}

std::string DownloadBar::speedText(double bytesPerSecond) {
    constexpr double kMiB = 1 << 20;
    return bytesPerSecond < kMiB ? kxStringFormat("{0%.0f}K/S", bytesPerSecond / 1024)
                                 : kxStringFormat("{0%.2f}M/S", bytesPerSecond / kMiB);
}

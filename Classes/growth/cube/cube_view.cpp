#include "Classes/growth/cube/cube_view.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Classes/growth/cube/change_num_action.h"
#include "Classes/growth/growth_looks.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/records/character/personal_attribute_response.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/digit_label.h"

namespace {

constexpr TextId kCubeLevel{26, 11};  // the stages' names are 1 to 10

constexpr int kCubeAttributeRows = 6;
constexpr float kRollSeconds = 1.2f;
constexpr float kLightSeconds = 2.2f;
constexpr float kCubeBarStep = 2;  // percent a frame
constexpr engine::Size kPowerFlashSize{655, 55};
constexpr growthLooks::SparkFlight kPowerSparks{"uieffect/plist/yellowdot/yellowdot.plist", 20};

std::string cubePicture(const std::string& name) { return "pelkui/res/picture/mofang1/" + name + ".png"; }

constexpr int kAboveBar = 4;

const MagicAttribute* attributeNamed(const std::vector<MagicAttribute>& attributes, const std::string& name) {
    const auto found = std::ranges::find(attributes, name, &MagicAttribute::name);
    return found == attributes.end() ? nullptr : &*found;
}

/// A label without a number gets its value at once.
void rollTo(Widget label, int value) {
    if (!label) return;
    label.node()->stopAllActions();
    const auto shown = static_cast<int>(std::strtol(label.text().c_str(), nullptr, 10));
    if (shown != 0 && shown != value)
        label.node()->runAction(ChangeNumAction::create(kRollSeconds, shown, value));
    else
        label.setText(value);
}

/// The sparks have landed on the combat power: its band flashes.
void callbackStrengthEffectCompleted(Widget band) {
    const Widget flash = band.playUiEffect("changtiaofaguang");
    if (!flash) return;
    flash.node()->setScaleX(band.size().width / kPowerFlashSize.width);
    flash.node()->setScaleY(band.size().height / kPowerFlashSize.height);
}

/// The light stays lit.
void finishLvupShow(Widget light) { light.clearAll().setPicture(cubePicture("mofang_wancheng"), /*stretch=*/false); }

/// Words and numbers of "num/mf/", from left to right.
class GainLine {
  public:
    GainLine& word(const std::string& name, float gap = 0) {
        return append(engine::Sprite::create("num/mf/" + name + ".png"), gap);
    }
    GainLine& number(const std::string& digits) {
        return append(engine::DigitLabel::create(digits, "num/mf/a.png", 21, 25, '.'), 0);
    }

    engine::Node* const node = engine::autoreleased(new engine::Node);

  private:
    GainLine& append(engine::Node* piece, float gap) {
        if (!piece) return *this;
        piece->setAnchorPoint({0, 0.5f});
        piece->setScaleY(-1);
        piece->setPosition({x_, 0});
        node->addChild(piece);
        x_ = std::floor(x_ + piece->getContentSize().width + gap);
        return *this;
    }

    float x_ = 0;
};

}  // namespace

CubeView::CubeView(Widget surface)
    : ui_(surface),
      powerLabel_(engine::DigitLabel::create("", "pelkui/res/picture/mainui1/number1.png", 13, 18, '0')),
      shownPower_(store().fightPower) {
    powerLabel_->setScaleY(-1);
    powerLabel_->setAnchorPoint({0, 0.5f});
    powerLabel_->setPosition({0, ui_["zhandouli"].middle().y});
    ui_["zhandouli"].setText("").add(powerLabel_.get());
    if (engine::Sprite* const glow = engine::Sprite::create(cubePicture("faguang"))) {
        glow->setPosition(ui_["mofang0"].middle());
        ui_["mofang0"].add(glow);
        glow->runAction(engine::repeatForever(engine::rotateBy(6, 360)));
    }
}

void CubeView::showMaterial(const MagicCubeData& cube) const {
    const std::string counts = growthLooks::fraction(cube.materialCount, cube.needMaterial);
    ui_["jxshuzhi"].setText(cube.materialCount);
    ui_["text3"].setText(counts).setColor(growthLooks::colourOfAmount(cube.materialCount, cube.needMaterial));
    ui_["text5"].setText(counts);
}

void CubeView::resetData(const MagicCubeData& cube) {
    showReward(ui_["jxicon"], {cube.itemId, static_cast<int>(cube.itemIcon), 0, static_cast<int>(cube.itemQuality)});
    showMaterial(cube);
    ui_["ybsl"].setText(cube.needCoins);
    ui_["jysz"].setOrder(kAboveBar).setText(growthLooks::fraction(cube.cubeExp, cube.cubeMaxExp));
    const auto [stage, lights] = std::div(cube.currentCubeLv, MagicCubeData::kLevelsOfAStage);
    ui_["dengji"].setText(kCubeLevel(TextId{kCubeLevel.table, stage + 1}, lights));
    ui_.showAll({"kuang6", "mofang0"});
    setMofangEffect(cube.currentCubeLv);
    showAttributes(cube);
    updateShopTime(cube.shopTimeLeft);
    JudgeisVisibleMiJinCount(cube.mijingCount);
    showPower();
}

/// Those that the next level adds follow those that the cube has.
void CubeView::showAttributes(const MagicCubeData& cube) const {
    const auto showRaise = [this](int row, bool shown, s64 raise) {
        ui_.at("xiangshang", row).show(shown);
        ui_.at("tisheng", row).show(shown).setText(raise);
    };
    int row = 1;
    for (const MagicAttribute& attribute : cube.attributes) {
        const MagicAttribute* const next = attributeNamed(cube.nextAttributes, attribute.name);
        ui_.at("sx", row).show().setText(attribute.name + ":");
        rollTo(ui_.at("shuzhi", row).show(), attribute.value);
        showRaise(row++, next != nullptr, next ? s64{next->value} - attribute.value : 0);
    }
    for (const MagicAttribute& next : cube.nextAttributes) {
        if (attributeNamed(cube.attributes, next.name)) continue;
        ui_.at("sx", row).show().setText(next.name);
        ui_.at("shuzhi", row).show().setText(0);
        showRaise(row++, true, next.value);
    }
    for (; row <= kCubeAttributeRows; ++row)
        for (const char* const part : {"sx", "shuzhi", "xiangshang", "tisheng"}) ui_.at(part, row).hide();
}

void CubeView::updateShopTime(const CoolDown& left) const {
    const auto closeShop = [ui = ui_] {
        ui["text10"].stopCountDown().setText("");
        ui["huidi"].show();
    };
    if (left.secondsLeft() == 0) return closeShop();
    ui_["huidi"].hide();
    ui_["text10"].countDown(left, closeShop);
}

void CubeView::JudgeisVisibleMiJinCount(int count) const { ui_["text7"].setText(count).show(count > 0); }

void CubeView::setMofangEffect(int level) const {
    const char* const picture = level <= 20 ? "mofang1" : level <= 40 ? "mofang2" : "mofang3";
    ui_["mofang0"].setPicture(cubePicture(picture), /*stretch=*/false);
}

// ---- Combat power ----

void CubeView::acceptPower() { shownPower_ = store().fightPower; }

void CubeView::showPower() {
    const s64 power = store().fightPower;
    const s64 former = std::exchange(shownPower_, power);
    powerLabel_->stopAllActions();
    powerLabel_->setString(std::to_string(former));
    if (former == power) return;
    onStrengthChg();
    powerLabel_->runAction(engine::sequence({engine::delay(1), ChangeNumAction::create(kRollSeconds, former, power)}));
}

void CubeView::onStrengthChg() const {
    if (const Widget glow = ui_["zhezhao"].playUiEffect("shuxingkuang_glow")) glow.node()->setScaleX(0.7f);
    kPowerSparks.fly(ui_, ui_["zhezhao"], ui_["zhandouli"],
                     [band = ui_["shili"]] { callbackStrengthEffectCompleted(band); });
}

// ---- The bar and the lights ----

float CubeView::nextExpPercent(float shown, float target) {
    const float next = shown + kCubeBarStep;
    if (shown <= target) return std::min(next, target);
    return next > 100 ? 0 : next;
}

void CubeView::step(const MagicCubeData& cube) {
    updateLevel(cube.currentCubeLv);
    const float percent = nextExpPercent(shownExp_, cube.expPercent());
    if (shownExp_ == percent) return;
    shownExp_ = percent;
    ui_["jyt"].setProgress(std::lround(percent * 100), 100 * 100, "pelkui/res/picture/beibao1/TYJINGYAN2.png");
}

void CubeView::updateLevel(int level) {
    if (shownLevel_ >= level) return;
    const int light = ++shownLevel_ % MagicCubeData::kLevelsOfAStage;
    if (light == 0)
        cleanShowLevel();
    else
        douplvEffect(light);
}

void CubeView::cleanShowLevel() const {
    for (int light = 1; light < MagicCubeData::kLevelsOfAStage; ++light) ui_.at("dj", light).clearAll();
}

void CubeView::douplvEffect(int number) const {
    const Widget light = ui_.at("dj", number);
    const Widget former = number > 1 ? ui_.at("dj", number - 1) : Widget();
    if (const Widget flow = growthLooks::playFor(former, "xueliudong", kLightSeconds)) {
        const engine::Point way = light.position() - former.position();
        flow.node()->setRotation(std::atan2(way.x, way.y) * 180 / std::numbers::pi_v<float> - 90);
    }
    growthLooks::playFor(light, "xueqiu", kLightSeconds, [light] { finishLvupShow(light); });
}

// ---- Devouring ----

void CubeView::floatGain(const DevourGain& gain, float delay, bool counted) const {
    constexpr float kWordGap = 10;
    constexpr int kAboveLayout = 50;
    GainLine line;
    if (gain.multiplier != 0) {
        line.word("baoji").number(kxStringFormat("{0%.1f}", gain.multiplier / 100.0)).word("bei", kWordGap);
        if (counted) line.word("baoji").number(std::to_string(gain.luckyCount)).word("ci", kWordGap);
    }
    line.word("jingyan1").number(std::to_string(gain.exp));

    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    line.node->setPosition({screen.width / 2 - 100, screen.height / 2});
    ui_.parent().node()->addChild(line.node, kAboveLayout);
    growthLooks::floatAway(line.node, {0, -120}, delay);
}

void CubeView::doTunshiAction() const { growthLooks::playFor(ui_["kuang6"], "star_fly", 1); }

void CubeView::dobuttonEffect() const { growthLooks::playFor(ui_["mfs3"], "mofangshanghang", 0.75f); }

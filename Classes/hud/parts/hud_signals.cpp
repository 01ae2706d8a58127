#include "Classes/hud/parts/hud_signals.h"

#include "Classes/hud/panels/touch_hero_icon.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "engine/nodes/digit_label.h"
#include "engine/nodes/label.h"
#include "engine/run/action.h"

namespace {

constexpr TextId kAvengeFireTexts[] = {{1, 2024}, {1, 2025}, {1, 2042}};

}  // namespace

// ---- Banners ----

HudSignals::Banner HudSignals::addBanner(engine::Ref<engine::Node>& shown, const engine::Point& place, int tag) {
    if (shown) shown->removeFromParent();
    const Banner banner{hudSprite(hudPicture("mijing/lianzhan_di")), hudSprite(hudPicture("mijing/lianzhan_icon"))};
    shown = banner.board;
    banner.board->addChild(banner.icon);
    banner.board->setPosition(place);
    hud_.addChild(banner.board, 0, tag);
    banner.board->runAction(engine::sequence(
        {engine::delay(2), engine::callWithNode([](engine::Node* board) { board->removeFromParent(); })}));
    return banner;
}

void HudSignals::showGetGold(u32 amount) {
    const auto [board, icon] = addBanner(goldBanner_, {screenMiddle().x, MainUI::screen().minY() + 230}, kNoTag);
    icon->setPosition({sizeOf(icon).width / 2 + 100, sizeOf(board).height / 2});
    engine::DigitLabel* const digits = hudDigits("mijing/lianzhashuizi", 33, 42, {0, 0.5f});
    digits->setString(std::to_string(amount));
    digits->setPosition(icon->getPosition() + engine::Point{sizeOf(icon).width / 2 + 30, 0});
    board->addChild(digits);
}

void HudSignals::createMultiChopMoneyPanel(u32 count) {
    const auto [board, icon] = addBanner(killBanner_, screenMiddle() - engine::Point{0, 130}, kMultiKillTag);
    const engine::Point middle{sizeOf(board).width / 2, sizeOf(board).height / 2 - 20};
    icon->setPosition(middle - engine::Point{1.5f * sizeOf(icon).width, 0});
    engine::DigitLabel* const digits = hudDigits("mijing/14", 44, 53, {0, 0.5f});
    digits->setString(std::to_string(count));
    digits->setPosition(middle - engine::Point{sizeOf(icon).width / 2, 0});
    board->addChild(digits);
}

// ---- Before a guild battle ----

void HudSignals::startLegionBattleReadyTime(int seconds) {
    if (!battleReady_) {
        battleReady_ = engine::Node::create();
        engine::Sprite* const words = hudSprite(hudPicture("pata1/zhandou"));
        battleReady_->addChild(words);
        battleReadyDigits_ = hudDigits("pata/shuizi", 38, 54, {1, 0.5f});
        battleReadyDigits_->setPosition({-sizeOf(words).width / 2, 0});
        battleReady_->addChild(battleReadyDigits_);
        battleReady_->setPosition(screenMiddle() + engine::Point{38, 0});
        hud_.addChild(battleReady_, kBattleReadyTag, kBattleReadyTag);
    }
    battleReady_->setVisible(true);
    battleReadySeconds_ = seconds;
    battleReadyDigits_->setString(std::to_string(seconds));
    schedule(&HudSignals::legionBattleReadyTick, 1);
}

void HudSignals::legionBattleReadyTick(float) {
    if (battleReadySeconds_ > 1) return battleReadyDigits_->setString(std::to_string(--battleReadySeconds_));
    unschedule(&HudSignals::legionBattleReadyTick);
    battleReady_->setVisible(false);
}

// ---- The fire of revenge ----

void HudSignals::createAvengeFirePanel() {
    avengeFire_ = engine::Node::create();
    const KXUtilExt* const effects = KXUtilExt::getInstance();
    effects->addCompentEffect(avengeFire_, "uieffect/zhanhuo/output/zhanhuo.xml", "zhanhuo", /*loop=*/true, 0, {0, 30},
                              1, nullptr, nullptr, /*flipY=*/true);
    effects->addAvengeFireBuffEffect(avengeFire_);
    avengeCount_ = hudDigits("mainui1/firen", 21, 26, {0, 0.5f});
    avengeCount_->setPosition({50, 30});
    avengeFire_->addChild(avengeCount_, 2);
    float y = 0;
    for (engine::Label*& line : avengeLines_) {
        line = engine::Label::create("", {.font = "Helvetica-Bold", .size = 18, .color = 0xFFEEC86F, .outline = 4});
        line->setPosition({0, std::exchange(y, y - 30)});
        avengeFire_->addChild(line, 2);
    }
    avengeFire_->setPosition(screenMiddle() - engine::Point{0, 140});
    hud_.addChild(avengeFire_);
}

void HudSignals::updateAvengeFirePanel(int count, const std::array<int, 3>& values) {
    store().avengeFirePanelShown = count != 0;
    if (count == 0) return showNode(avengeFire_, false);
    if (!avengeFire_) createAvengeFirePanel();
    avengeFire_->setVisible(true);
    avengeCount_->setString(std::to_string(count));
    for (std::size_t i = 0; i < values.size(); ++i) avengeLines_[i]->setString(kAvengeFireTexts[i](values[i]));
}

void HudSignals::showAvengeFire() {
    const auto value = [](std::size_t index) { return static_cast<int>(store().avengeFireValues[index]); };
    updateAvengeFirePanel(static_cast<s16>(store().avengeFireValue), {value(0), value(1), value(2)});
}

// ---- A buff ----

void HudSignals::getRandomBuffEffect() {
    engine::Node* const glow =
        KXUtilExt::getInstance()->addCompentEffect(&hud_, "uieffect/lt_faguang/output/lt_faguang.xml", "lt_faguang",
                                                   /*loop=*/false, 0, screenMiddle(), 0, nullptr, nullptr, false);
    const engine::Node* const buffs = widgetOf(surfaceOf(hud_.getTouchHeroIcon()), "buff");
    if (glow && buffs) glow->runAction(engine::moveTo(1, middleOnHud(hud_, *buffs)));
}

/*
 * Shows short signals around the middle of the screen, in two ways. The banners for gold and kills
 * are made anew each time by addBanner, replace their predecessor and remove themselves. The
 * countdown and the fire of revenge are built at first need and from then on only shown, hidden
 * and given new numbers. A tick each second drives the countdown, while the fire changes only when
 * a caller or the store brings new values.
 */
#include "Classes/hud/parts/hud_signals.h"

#include "Classes/hud/panels/touch_hero_icon.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "engine/nodes/digit_label.h"
#include "engine/nodes/label.h"
#include "engine/run/action.h"

namespace {

// Line i of the fire takes text i and value i, so there must be as many texts as there are labels
// in avengeFireTexts_.
constexpr TextId kAvengeFireTexts[] = {{1, 2024}, {1, 2025}, {1, 2042}};

}  // namespace

// ---- Banners ----

HudSignals::Banner HudSignals::addBanner(engine::Ref<engine::Node>& shown, const engine::Point& place, int tag) {
    // The former banner may have removed itself already; the reference in shown has kept it valid
    // for this call.
    if (shown) shown->removeFromParent();
    const Banner banner{hudSprite(hudPicture("mijing/lianzhan_di")), hudSprite(hudPicture("mijing/lianzhan_icon"))};
    shown = banner.board;
    banner.board->addChild(banner.icon);
    banner.board->setPosition(place);
    hud_.addChild(banner.board, 0, tag);
    // The action belongs to its board and gets that same board as argument, so an old banner's end
    // cannot take away the one that replaced it.
    banner.board->runAction(engine::sequence(
        {engine::delay(2), engine::callWithNode([](engine::Node* board) { board->removeFromParent(); })}));
    return banner;
}

void HudSignals::showGetGold(u32 amount) {
    const auto [board, icon] = addBanner(getGoldPanel_, {screenMiddle().x, MainUI::screen().minY() + 230}, kNoTag);
    icon->setPosition({sizeOf(icon).width / 2 + 100, sizeOf(board).height / 2});
    engine::DigitLabel* const digits = hudDigits("mijing/lianzhashuizi", 33, 42, {0, 0.5f});
    digits->setString(std::to_string(amount));
    // The digits start 30 to the right of the icon and grow from there. With an icon 60 wide, its
    // middle is at 130 and the digits begin at 130 + 30 + 30 = 190.
    digits->setPosition(icon->getPosition() + engine::Point{sizeOf(icon).width / 2 + 30, 0});
    board->addChild(digits);
}

void HudSignals::createMultiChopMoneyPanel(u32 count) {
    const auto [board, icon] = addBanner(multiChopPanel_, screenMiddle() - engine::Point{0, 130}, kMultiKillTag);
    const engine::Point middle{sizeOf(board).width / 2, sizeOf(board).height / 2 - 20};
    icon->setPosition(middle - engine::Point{1.5f * sizeOf(icon).width, 0});
    engine::DigitLabel* const digits = hudDigits("mijing/14", 44, 53, {0, 0.5f});
    digits->setString(std::to_string(count));
    digits->setPosition(middle - engine::Point{sizeOf(icon).width / 2, 0});
    board->addChild(digits);
}

// ---- Before a guild battle ----

void HudSignals::startLegionBattleReadyTime(int seconds) {
    if (!battleReadyNode_) {
        battleReadyNode_ = engine::Node::create();
        engine::Sprite* const words = hudSprite(hudPicture("pata1/zhandou"));
        battleReadyNode_->addChild(words);
        // Anchored at their right edge, the digits end where the words begin and grow to the left,
        // so going from 10 to 9 does not move the last digit.
        battleReadyLabel_ = hudDigits("pata/shuizi", 38, 54, {1, 0.5f});
        battleReadyLabel_->setPosition({-sizeOf(words).width / 2, 0});
        battleReadyNode_->addChild(battleReadyLabel_);
        battleReadyNode_->setPosition(screenMiddle() + engine::Point{38, 0});
        hud_.addChild(battleReadyNode_, kBattleReadyTag, kBattleReadyTag);
    }
    battleReadyNode_->setVisible(true);
    battleReadyTime_ = CoolDown::told(seconds);
    schedule(&HudSignals::legionBattleReadyTick, 1);
    // The direct call shows the first number without a second's wait. It must follow schedule:
    // with 0 seconds it takes the timer off again and hides the node at once.
    legionBattleReadyTick(0);
}

// It counts nothing itself but shows what battleReadyTime_ has left. At 0 the timer ends, and the
// node stays hidden for the next start.
void HudSignals::legionBattleReadyTick(float) {
    if (const s64 seconds = battleReadyTime_.wholeSeconds(); seconds > 0)
        return battleReadyLabel_->setString(std::to_string(seconds));
    unschedule(&HudSignals::legionBattleReadyTick);
    battleReadyNode_->setVisible(false);
}

// ---- The fire of revenge ----

void HudSignals::createAvengeFirePanel() {
    avengeFirePanel_ = engine::Node::create();
    const KXUtilExt* const effects = KXUtilExt::getInstance();
    effects->addCompentEffect(avengeFirePanel_, "uieffect/zhanhuo/output/zhanhuo.xml", "zhanhuo", /*loop=*/true,
                              {.at = {0, 30}, .tag = 1, .flipY = true});
    effects->addAvengeFireBuffEffect(avengeFirePanel_);
    avengeFireCount_ = hudDigits("mainui1/firen", 21, 26, {0, 0.5f});
    avengeFireCount_->setPosition({50, 30});
    avengeFirePanel_->addChild(avengeFireCount_, 2);
    float y = 0;
    for (engine::Label*& line : avengeFireTexts_) {
        line = engine::Label::create("", {.font = "Helvetica-Bold", .size = 18, .color = 0xFFEEC86F, .outline = 4});
        // The exchange places the line at y and then moves y on, which puts the three lines at 0,
        // -30 and -60.
        line->setPosition({0, std::exchange(y, y - 30)});
        avengeFirePanel_->addChild(line, 2);
    }
    avengeFirePanel_->setPosition(screenMiddle() - engine::Point{0, 140});
    hud_.addChild(avengeFirePanel_);
}

void HudSignals::updateAvengeFirePanel(int count, const std::array<int, 3>& values) {
    // This comes before the early return, so that a count of 0 clears the flag too.
    store().avengeFirePanelShown = count != 0;
    // If the panel was not built yet, showNode ignores the null, and a count of 0 builds nothing.
    if (count == 0) return showNode(avengeFirePanel_, false);
    if (!avengeFirePanel_) createAvengeFirePanel();
    avengeFirePanel_->setVisible(true);
    avengeFireCount_->setString(std::to_string(count));
    for (std::size_t i = 0; i < values.size(); ++i)
        avengeFireTexts_[i]->setString(kAvengeFireTexts[i](values[i]).str());
}

void HudSignals::showAvengeFire() {
    const auto value = [](std::size_t index) { return static_cast<int>(store().avengeFireValues[index]); };
    // The count is cut to 16 bits with a sign: a stored 65535 becomes -1, which still shows the
    // panel, as only 0 hides it.
    updateAvengeFirePanel(static_cast<s16>(store().avengeFireValue), {value(0), value(1), value(2)});
}

// ---- A buff ----

void HudSignals::getRandomBuffEffect() {
    // The glow starts in the middle of the screen and glides to the portrait's buffs within a
    // second. Without that widget it stays where it is.
    engine::Node* const glow =
        KXUtilExt::getInstance()->addCompentEffect(&hud_, "uieffect/lt_faguang/output/lt_faguang.xml", "lt_faguang",
                                                   /*loop=*/false, {.at = screenMiddle()});
    const engine::Node* const buffs = widgetOf(surfaceOf(hud_.getTouchHeroIcon()), "buff");
    if (glow && buffs) glow->runAction(engine::moveTo(1, middleOnHud(hud_, *buffs)));
}

/*
 * Plays a short show on a panel: coins fall, the amount appears in the middle, and a spark flies
 * to the balance. The three parts are separate child nodes with their own timed actions, and each
 * removes itself at the end, so the caller has nothing to clean up. They share no state but the
 * constant kSparkStarts, which lets the spark appear at the moment the amount goes.
 */
#include "Classes/dungeons/seats/coin_rain.h"

#include "Classes/device/game_sound_system.h"
#include "Classes/ui/helper/leave_parent.h"
#include "Classes/ui/text/cc_node_rgb.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/digit_label.h"
#include "engine/nodes/particle_node.h"

namespace {

constexpr int kCoinSound = 132;
constexpr int kCoinShowers = 3;
constexpr float kSparkStarts = 1.5f;  // seconds; the amount goes then

engine::Node* makeRain(const engine::Size& screen) {
    CCNodeRGB* const rain = CCNodeRGB::node();
    for (int shower = 1; shower <= kCoinShowers; ++shower) {
        // Each shower stands in the middle of its third: on a screen 900 wide at 150, 450 and 750.
        const float x = screen.width / kCoinShowers * (static_cast<float>(shower) - 0.5f);
        KXUtilExt::getInstance()->addCompentEffect(rain, "uieffect/coin_rain/output/coin_rain.xml", "coin_rain",
                                                   /*loop=*/true, {.at = {x, 1}, .tag = shower});
    }
    rain->setPosition({0, screen.height / 2 - 100});
    // The rain is gone after 2.5 seconds, half a second after the spark has landed.
    rain->runAction(engine::sequence({engine::delay(2), engine::fadeOut(0.5f), leaveParent()}));
    return rain;
}

engine::Node* makeAmount(u32 amount, const engine::Point& middle) {
    engine::Node* const sign = engine::Node::create();
    const Widget purse = updateIcon(sign, "pelkui/res/picture/hongbao/15.png", 122, /*fit=*/false, /*inside=*/true);
    if (engine::Node* const digits =
            updateLabelNum(sign, "pelkui/res/picture/hongbao/14.png", 125, static_cast<int>(amount))) {
        digits->setAnchorPoint({0, 0.5f});
        digits->setPosition({purse.middle().x, 0});
        // The digits begin at the middle of the purse, and the sign moves left by half their width
        // to balance them: digits 200 wide shift it by 100.
        sign->setPosition({-digits->getContentSize().width / 2, 0});
    }
    // Added to the shift and not set in its place, so it also holds when the digits couldn't be
    // made.
    sign->setPosition(sign->getPosition() + middle);
    sign->setVisible(false);
    // Hidden for 0.3 seconds, then visible for 1.2, which adds up to kSparkStarts. A change of the
    // delay must keep that sum.
    sign->runAction(
        engine::sequence({engine::delay(0.3f), engine::show(), engine::delay(kSparkStarts - 0.3f), leaveParent()}));
    return sign;
}

engine::Node* makeSpark(const engine::Point& from, const engine::Point& to) {
    engine::Node* const spark = engine::Node::create();
    if (auto* const trail = engine::ParticleNode::create("uieffect/plist/yellowdot/yellowdot.plist")) {
        trail->setScaleY(-1);
        spark->addChild(trail);
    }
    spark->setPosition(from);
    spark->setVisible(false);
    spark->runAction(engine::sequence(
        {engine::delay(kSparkStarts), engine::show(), engine::bezierTo(0.5f, {from, to, to}), leaveParent()}));
    return spark;
}

}  // namespace

void showMoneyAction(engine::Node& panel, u32 amount, Widget balance) {
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    const engine::Point middle{screen.width / 2, screen.height / 2};
    panel.addChild(makeRain(screen), 1);
    panel.addChild(makeAmount(amount, middle), 2);
    // Without a balance widget there is no spark. Its middle goes through world space into the
    // panel's own, because the spark is a child of the panel. The layers 1, 2 and 4 put the rain
    // below the amount and the spark on top.
    if (balance)
        panel.addChild(
            makeSpark(middle, panel.convertToNodeSpace(balance.node()->convertToWorldSpace(balance.middle()))), 4);
    GameSoundSystem::getInstance()->playUIEffect(kCoinSound);
}

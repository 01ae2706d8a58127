/*
 * Sends the request for one red packet and shows how it ended. node sends at once and starts the
 * time limit; showResult then shows either the server's refusal, as a rising line on the grab
 * itself, or the diamonds in a Winnings panel. That panel hangs in the game's menu layer and not
 * below the grab, so it outlasts it.
 */
#include "Classes/social/gifts/rob_money_ui.h"

#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/text/cc_label_ttf_packed.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/nodes/digit_label.h"
#include "engine/run/action.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kWinningsLayout{"pelk_hongbao/ui_huode.gui.xml", {"bg", "num"}};

constexpr float kRefusalStays = 0.8f, kRefusalRises = 1, kRefusalFades = 0.5f;
constexpr float kRefusalRise = 150;
constexpr float kWinningsStay = 2, kWinningsFade = 1;

/// The diamonds that were won, over all panels. Another win starts it anew.
class Winnings : public PanelPart {
  public:
    bool init() override {
        if (!openPart(kWinningsLayout)) return false;
        amount_ = engine::DigitLabel::create("0", "num/5b.png", 30, 34, '.');
        if (!amount_) return false;
        amount_->setAnchorPoint({0, 0.5f});
        amount_->setPosition({0, ui["num"].middle().y});
        amount_->setScaleY(-1);
        ui["num"].add(amount_.get());
        return true;
    }

    void show(u32 diamonds) {
        amount_->setString(std::to_string(diamonds));
        for (engine::Node* const part : fadingParts()) {
            // Breaks off a fade that an earlier win has begun; fading to 255 in no time then
            // restores full opacity.
            part->stopAllActions();
            part->runAction(engine::fadeTo(0, 255));
        }
        next_.after(kWinningsStay, [this] { fade(); });
    }

  private:
    [[nodiscard]] std::vector<engine::Node*> fadingParts() const {
        std::vector<engine::Node*> parts{amount_.get()};
        if (const Widget ground = ui["bg"]) parts.push_back(ground.node());
        return parts;
    }

    void fade() {
        for (engine::Node* const part : fadingParts()) part->runAction(engine::fadeOut(kWinningsFade));
        Widget(hudPortrait::getCurrentSurfaceNode())["hongbao"].playUiEffect("yuanbao_small");
        // Waits as long as the fade takes, so the panel goes 3 seconds after the last win.
        next_.after(kWinningsFade, [this] { removeFromParent(); });
    }

    engine::Ref<engine::DigitLabel> amount_;  // below "num"
    Timer next_;
};

void showSuccessEffect(u32 diamonds) {
    GameMenu* const layer = GameScene::getInstance() ? GameScene::getInstance()->getGameMenu() : nullptr;
    if (!layer) return;
    Winnings* uiMoneyGot = childOfClass<Winnings>(layer);
    // A panel that is still up is used again, so a second win changes the number instead of laying
    // another panel over it.
    if (!uiMoneyGot && (uiMoneyGot = initPanel(new Winnings))) layer->put(uiMoneyGot, kWinningsLayer);
    if (uiMoneyGot) uiMoneyGot->show(diamonds);
}

}  // namespace

RobMoneyUI_I* RobMoneyUI_I::node(u64 redPacketId) {
    RobMoneyUI_I* const grab = engine::autoreleased(new RobMoneyUI_I(redPacketId));
    KXSenderHandler::requestRobRedBao(redPacketId);
    grab->reply_.begin(ServerWait::Sign::Late, kReply);
    // If no reply comes, the grab removes itself, and RobMoneyDate::step drops it on finding it
    // without a parent.
    grab->leaveAfter(ServerWait::kSeconds);
    return grab;
}

void RobMoneyUI_I::showResult(NetDataPackage* reply) {
    reply_.end();
    // The message stands before the diamonds, so it must be taken out even after a success that
    // doesn't show it.
    const ServerText message = reply->popString();
    if (reply->getResult() != 0) return createlable(message);
    showSuccessEffect(reply->popU32());
    leaveAfter(0);
}

void RobMoneyUI_I::createlable(const std::string& reason) {
    CCLabelTTFPacked* const line = CCLabelTTFPacked::labelTTFPackedWithStr(
        reason, KXUtilExt::getInstance()->getColor3B(kWarningRed), "Helvetica-Bold", 22, 1, 8);
    line->setAnchorPoint({0.5f, 0.5f});
    addChild(line);
    line->runAction(engine::sequence({engine::delay(kRefusalStays), engine::moveBy(kRefusalRises, {0, kRefusalRise}),
                                      engine::fadeOut(kRefusalFades)}));
    // 0.8 + 1 + 0.5 = 2.3 seconds, the length of the sequence above. Leaving sooner would cut the
    // line off, as it is a child of the grab.
    leaveAfter(kRefusalStays + kRefusalRises + kRefusalFades);
}

void RobMoneyUI_I::leaveAfter(float seconds) {
    leaving_.after(seconds, [this] { removeFromParent(); });
}

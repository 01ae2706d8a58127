/*
 * Slides one panel in from above in either of two modes. A request names the friend and offers a
 * button that blesses him; a notice shows a random number of climbers and has no button. The
 * notice also fills a world hook, so that code elsewhere can raise it without knowing this class.
 */
#include "Classes/towers/ling_long_friend_buff_req.h"

#include "Classes/app/game_scene.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/towers/common/tower_rules.h"
#include "Classes/world/world_hooks.h"
#include "engine/run/director.h"
#include "kxtek/base/random.h"

namespace {

const PanelLayout kBlessingRequestLayout{"pelk_pata/ui_buff.gui.xml", {"player", "gw"}};

constexpr TextId kAsksInLingLong{33, 9};
constexpr TextId kAsksInWarGod{35, 38};
constexpr TextId kClimbersCheered{33, 34};
constexpr TextId kBlessingSent{33, 37};
constexpr float kRequestSeconds = 7;
constexpr float kNoticeSeconds = 3.5f;

void showClimbersNotice() {
    GameScene* const scene = GameScene::getInstance();
    engine::Node* const notice =
        scene ? LingLongFriendBuffReq::node(1, "", LingLongFriendBuffReq::kNotice, 0) : nullptr;
    if (notice) scene->put(notice, kRequestLayer);
}

const HookFilling kClimbersNoticeHook{worldHooks::offerFriendBuff, showClimbersNotice};

}  // namespace

bool LingLongFriendBuffReq::init() {
    const float height = engine::Director::get().getWinSize().height;
    const bool asks = mode_ == kRequest;
    if (asks) setPosition({0, height / 2 + 50});
    // With a height of 640 the request is given -440 and the notice -800. The request also stays
    // twice as long, to leave time for an answer.
    if (!slideIn(kBlessingRequestLayout, asks ? 200 - height : -1.25f * height, From::Above,
                 asks ? kRequestSeconds : kNoticeSeconds))
        return false;
    onTap({{"gw", &LingLongFriendBuffReq::bless}});
    ui["gw"].show(asks);
    ui["player"].setText(asks ? requestText() : kClimbersCheered(getRandomInt(1000, 2000)));
    return true;
}

Text LingLongFriendBuffReq::requestText() const {
    if (tower_ == towers::kLingLong) return kAsksInLingLong(requesterName_);
    return tower_ == towers::kWarGod ? kAsksInWarGod(requesterName_) : Text();
}

void LingLongFriendBuffReq::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    // A tap during the slide out must not bless or start leaving again.
    if (isLeaving()) return;
    SlidingNotice::onTouchInUE(name, widget);
    // A tap anywhere dismisses a notice, while a request waits for its button or its time.
    if (mode_ != kRequest) slideOut();
}

void LingLongFriendBuffReq::bless() {
    KXSenderHandler::reqGetLingLongTowerBuff2(requesterId_, tower_ != towers::kLingLong);
    warn(kBlessingSent);
    slideOut();
}

/*
 * Takes red packet ids in and turns them into grabs, spread over frames. An id moves from queue_
 * to waiting_ when its request goes out, and leaves with a reply or once its grab has left the
 * tree. The timer runs until both are empty, and checkNumber starts it again.
 */
#include "Classes/social/gifts/rob_money_date.h"

#include <algorithm>

#include "Classes/app/game_scene.h"
#include "Classes/social/gifts/rob_money_ui.h"
#include "Classes/ui/kit/attached.h"
#include "engine/run/director.h"

RobMoneyDate::RobMoneyDate() {
    replies_.listen(RobMoneyUI_I::kReply, [this](NetDataPackage* reply) { onGrabbed(reply); });
}

RobMoneyDate::~RobMoneyDate() = default;

RobMoneyDate* RobMoneyDate::getInstence() {
    GameScene* const scene = GameScene::getInstance();
    if (!scene) return nullptr;
    if (!childOfClass<RobMoneyDate>(scene)) scene->put(engine::autoreleased(new RobMoneyDate), kPassingNoticeLayer);
    return childOfClass<RobMoneyDate>(scene);
}

void RobMoneyDate::checkNumber(u64 redPacketId) {
    const auto isFor = [redPacketId](const auto& grab) { return grab->redPacketId() == redPacketId; };
    if (std::ranges::count(queue_, redPacketId) > 0 || std::ranges::any_of(waiting_, isFor)) return;
    queue_.push_back(redPacketId);
    if (!steps_.isRunning()) steps_.every(0, [this] { step(); });
}

void RobMoneyDate::step() {
    // Comes before anything else, so that grabs already gone don't hold the timer.
    std::erase_if(waiting_, [](const auto& grab) { return !grab->getParent(); });  // no reply came in time
    if (queue_.empty()) {
        if (waiting_.empty()) steps_.stop();
        return;
    }
    RobMoneyUI_I* const grab = RobMoneyUI_I::node(queue_.front());
    queue_.pop_front();
    const engine::Size screen = engine::Director::get().getWinSize();
    grab->setPosition({screen.width / 2, screen.height / 2});
    addChild(grab);
    waiting_.emplace_back(grab);
}

void RobMoneyDate::onGrabbed(NetDataPackage* reply) {
    if (waiting_.empty()) return;
    // This copy of the reference keeps the grab alive once pop_front has dropped the queue's own.
    const engine::Ref<RobMoneyUI_I> grab = waiting_.front();
    waiting_.pop_front();
    grab->showResult(reply);
}

/*
 * Keeps the list of running waits and settles them by an answer, by time or all at once. begin
 * enters a wait and end takes it out; countDown subtracts the passed time from all and hands the
 * expired ones to runOut, which ends the wait before it calls back.
 */
#include "Classes/ui/message/server_wait.h"

#include <algorithm>
#include <utility>

#include "Classes/settings/colours.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/message/kx_top_message.h"
#include "engine/base/log.h"

void ServerWait::begin(Sign sign, int answer, float seconds, std::function<void()> over) {
    end();
    sign_ = sign;
    tellsOfLoss_ = sign != Sign::None;
    answer_ = answer;
    timeLeft_ = seconds;
    over_ = std::move(over);
    all_.push_back(this);
    KXTopMessage::showWaiting();
}

void ServerWait::end() {
    if (std::erase(all_, this) == 0) return;
    over_ = {};
    KXTopMessage::showWaiting();
}

ServerWait::Sign ServerWait::sign() {
    Sign highest = Sign::None;
    for (const ServerWait* const wait : all_) highest = std::max(highest, wait->sign_);
    return highest;
}

void ServerWait::hideSign() {
    for (ServerWait* const wait : all_) {
        wait->sign_ = Sign::None;
        wait->tellsOfLoss_ = false;
    }
    KXTopMessage::showWaiting();
}

void ServerWait::failAll() {
    clock_ += kSeconds;
    // Goes over a copy, as a callback may begin, end or destroy waits; one that is no longer in
    // all_ is not touched.
    for (ServerWait* const wait : std::vector(all_))
        if (std::ranges::count(all_, wait)) wait->runOut(/*tellPlayer=*/false);
}

void ServerWait::countDown(float dt) {
    clock_ += dt;
    for (ServerWait* const wait : all_) wait->timeLeft_ -= dt;
    for (ServerWait* const wait : std::vector(all_)) {
        if (!std::ranges::count(all_, wait) || wait->timeLeft_ > 0) continue;
        engine::logWarning("the wait for the answer %x has run out", wait->answer_);
        wait->runOut(/*tellPlayer=*/true);
    }
}

void ServerWait::runOut(bool tellPlayer) {
    // Taken out first, as end() clears over_ and the callback may destroy this object: after the
    // call no member is used.
    const std::function<void()> over = std::exchange(over_, {});
    const bool isMissed = tellsOfLoss_;
    end();
    if (tellPlayer && isMissed && sign() == Sign::None)
        KXTopMessage::getInstance()->setWarning(kNoAnswer, kWarningRed, 0, 20);
    if (over) over();
}

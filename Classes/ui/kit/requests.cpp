#include "Classes/ui/kit/requests.h"

#include <algorithm>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/result_means.h"
#include "Classes/net/socket_controller.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/timer.h"
#include "kxtek/net/net_data_package.h"

namespace {

constexpr int kReplySeconds = 10;

struct SceneRequests : Attached {
    Requests requests;
};

}  // namespace

struct Requests::Wait {
    [[nodiscard]] bool isFor(u16 reply) const { return std::ranges::count(replies, reply); }

    std::vector<u16> replies;
    Timer signWatch;
    std::function<void()> onFailure;
};

Requests::Requests() = default;

Requests::~Requests() {
    for (const auto& [code, unused] : listening_) KXSenderHandler::removePackageListener(code, this);
    KXTopMessage::closeNetWaitingOf(this);
}

void Requests::listen(u16 code, Handler handler, RefusalHandler onRefused) {
    if (listening_.insert_or_assign(code, Listening{std::move(handler), std::move(onRefused)}).second)
        KXSenderHandler::addPackageListener(code, this);
}

bool Requests::request(std::initializer_list<u16> replies, const std::function<void()>& send,
                       std::function<void()> onFailure) {
    if (std::ranges::any_of(replies, [this](u16 reply) { return isWaiting(reply); })) return false;
    const u32 sentBefore = SocketController::requestCount();
    send();
    if (SocketController::requestCount() == sentBefore) return false;

    for (const u16 reply : replies)
        if (!listening_.contains(reply)) listen(reply, nullptr);
    Wait& wait = *waits_.emplace_back(std::make_unique<Wait>());
    wait.replies = replies;
    wait.onFailure = std::move(onFailure);
    const u16 first = *replies.begin();
    // The sign goes when its time is up, and when the server has asked the player something in place of the reply.
    wait.signWatch.every(0, [this, first] {
        if (KXTopMessage::getInstance()->getIsNetWaitting()) return;
        if (const auto failed = endWait(first)) failed();
    });
    KXTopMessage::getInstance()->setNetWaiting(this, kReplySeconds, first);
    return true;
}

bool Requests::isWaiting(u16 reply) const {
    return std::ranges::any_of(waits_, [reply](const auto& wait) { return wait->isFor(reply); });
}

void Requests::stopWaiting(u16 reply) { endWait(reply); }

std::function<void()> Requests::endWait(u16 reply) {
    const auto found = std::ranges::find_if(waits_, [reply](const auto& wait) { return wait->isFor(reply); });
    if (found == waits_.end()) return {};
    const std::unique_ptr<Wait> wait = std::move(*found);  // its timer may be calling us
    waits_.erase(found);
    if (waits_.empty()) KXTopMessage::closeNetWaitingOf(this);
    return std::move(wait->onFailure);
}

void Requests::onReceived(NetDataPackage* package) {
    const Handler handler = listening_.at(package->getType()).handler;  // it may replace itself
    const WeakLink<Requests> self = links_.link();
    const std::function<void()> onFailure = endWait(package->getType());
    const bool failed = package->getResult() != 0 && resultMeans(package->getType()) == ResultMeans::Values;
    if (handler) handler(package);
    if (failed && onFailure && self.get()) onFailure();
}

void Requests::onRefused(u16 code, u8 result) {
    const RefusalHandler handler = listening_.at(code).onRefused;
    const WeakLink<Requests> self = links_.link();
    const std::function<void()> onFailure = endWait(code);
    if (handler) handler(result);
    if (onFailure && self.get()) onFailure();
}

bool sendAndWait(std::initializer_list<u16> replies, const std::function<void()>& send) {
    KXTopMessage* const top = KXTopMessage::getInstance();
    SceneRequests* const known = childOfClass<SceneRequests>(top);
    Requests& requests = (known ? known : attach<SceneRequests>(top))->requests;
    return requests.request(replies, send);
}

void stopAwaiting(u16 reply) {
    if (auto* const known = childOfClass<SceneRequests>(KXTopMessage::getInstance()))
        known->requests.stopWaiting(reply);
}

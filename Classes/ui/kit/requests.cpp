#include "Classes/ui/kit/requests.h"

#include <algorithm>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/result_means.h"
#include "Classes/net/socket_controller.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/message/kx_top_message.h"
#include "kxtek/net/net_data_package.h"

namespace {

struct SceneRequests : Attached {
    Requests requests;
};

}  // namespace

struct Requests::Wait {
    [[nodiscard]] bool isFor(u16 reply) const { return std::ranges::count(replies, reply); }

    std::vector<u16> replies;
    ServerWait server;
    std::function<void()> onFailure;
};

Requests::Requests() = default;

Requests::~Requests() {
    for (const auto& [code, unused] : listening_) KXSenderHandler::removePackageListener(code, this);
}

void Requests::listen(u16 code, Handler handler, RefusalHandler onRefused) {
    if (listening_.insert_or_assign(code, Listening{std::move(handler), std::move(onRefused)}).second)
        KXSenderHandler::addPackageListener(code, this);
}

bool Requests::sendOnce(ServerWait::Sign sign, std::initializer_list<u16> replies, const std::function<void()>& send,
                        std::function<void()> onFailure) {
    const bool isOut = std::ranges::any_of(replies, [this](u16 reply) { return isWaiting(reply); });
    return !isOut && sendAnyway(sign, replies, send, std::move(onFailure));
}

bool Requests::sendAnyway(ServerWait::Sign sign, std::initializer_list<u16> replies, const std::function<void()>& send,
                          std::function<void()> onFailure) {
    const u32 sentBefore = SocketController::requestCount();
    send();
    if (SocketController::requestCount() == sentBefore) return false;

    for (const u16 reply : replies)
        if (!listening_.contains(reply)) listen(reply, nullptr);
    Wait& wait = *waits_.emplace_back(std::make_unique<Wait>());
    wait.replies = replies;
    wait.onFailure = std::move(onFailure);
    const u16 first = *replies.begin();
    wait.server.begin(sign, first, ServerWait::kSeconds, [this, first] {
        if (const auto failed = endWait(first)) failed();
    });
    return true;
}

bool Requests::isWaiting(u16 reply) const {
    return std::ranges::any_of(waits_, [reply](const auto& wait) { return wait->isFor(reply); });
}

void Requests::stopWaiting(u16 reply) { endWait(reply); }

std::function<void()> Requests::endWait(u16 reply) {
    const auto found = std::ranges::find_if(waits_, [reply](const auto& wait) { return wait->isFor(reply); });
    if (found == waits_.end()) return {};
    std::function<void()> onFailure = std::move((*found)->onFailure);
    waits_.erase(found);
    return onFailure;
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

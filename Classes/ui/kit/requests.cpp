/*
 * Pairs what is sent to the server with its reply. A request that went out leaves a Wait behind,
 * which a reply, a refusal, the timer or stopWaiting() ends. Waits are kept oldest first, and a
 * reply ends the oldest one that expects its code; then the code's handler runs, and after a
 * failure onFailure. Callers of sendAndWait() share one Requests that hangs on the top message
 * node.
 */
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
    u64 about = 0;
    ServerWait server;
    std::function<void()> onFailure;
};

Requests::Requests() = default;

Requests::~Requests() {
    for (const auto& [code, unused] : listening_) KXSenderHandler::removePackageListener(code, this);
}

void Requests::listen(u16 code, Handler handler, RefusalHandler onRefused) {
    // The result tells whether the code is new, so a second listen() swaps the handlers without
    // registering again.
    if (listening_.insert_or_assign(code, Listening{std::move(handler), std::move(onRefused)}).second)
        KXSenderHandler::addPackageListener(code, this);
}

bool Requests::sendOnce(ServerWait::Sign sign, u64 about, std::initializer_list<u16> replies,
                        const std::function<void()>& send, std::function<void()> onFailure) {
    const auto isSame = [&](const auto& wait) {
        // One common reply is enough. A wait for 10 and 11 holds back a request for 11 and 12
        // about the same thing, but not one for 11 about something else.
        return wait->about == about && std::ranges::any_of(replies, [&](u16 reply) { return wait->isFor(reply); });
    };
    const auto same = std::ranges::find_if(waits_, isSame);
    if (same == waits_.end()) return sendAnyway(sign, about, replies, send, std::move(onFailure));
    (*same)->server.tellIfLost();
    return false;
}

bool Requests::sendAnyway(ServerWait::Sign sign, u64 about, std::initializer_list<u16> replies,
                          const std::function<void()>& send, std::function<void()> onFailure) {
    // `send` may decide against sending. The count then stays the same, and no wait is set up for
    // a reply that won't come.
    const u32 sentBefore = SocketController::requestCount();
    send();
    if (SocketController::requestCount() == sentBefore) return false;

    // A code without handlers has to be heard too, as its reply ends the wait. Handlers that are
    // there stay.
    for (const u16 reply : replies)
        if (!listening_.contains(reply)) listen(reply, nullptr);
    Wait& wait = *waits_.emplace_back(std::make_unique<Wait>());
    wait.replies = replies;
    wait.about = about;
    wait.onFailure = std::move(onFailure);
    // One code is enough to find the wait again, so the list of replies mustn't be empty.
    const u16 first = *replies.begin();
    wait.server.begin(sign, first, ServerWait::kSeconds, [this, first] {
        if (const auto wait = endWait(first); wait && wait->onFailure) wait->onFailure();
    });
    return true;
}

bool Requests::requestTab(u16 reply, std::initializer_list<u16> row, const std::function<void()>& send,
                          std::function<void()> markShown) {
    return requestEach(reply, send, [this, lists = std::vector(row), markShown = std::move(markShown)] {
        // The failed wait is already out of the list. If A and B were tapped and A fails, B is
        // still awaited and keeps the mark; if B then fails too, markShown runs.
        if (std::ranges::none_of(lists, std::bind_front(&Requests::isWaiting, this))) markShown();
    });
}

bool Requests::isWaiting(u16 reply) const {
    return std::ranges::any_of(waits_, [reply](const auto& wait) { return wait->isFor(reply); });
}

void Requests::stopWaiting(u16 reply) { endWait(reply); }

std::unique_ptr<Requests::Wait> Requests::endWait(u16 reply) {
    const auto found = std::ranges::find_if(waits_, [reply](const auto& wait) { return wait->isFor(reply); });
    if (found == waits_.end()) return nullptr;
    std::unique_ptr<Wait> wait = std::move(*found);
    waits_.erase(found);
    wait->server.end();
    return wait;
}

void Requests::onReceived(NetDataPackage* package) {
    const u16 code = package->getType();
    const Handler handler = listening_.at(code).handler;  // it may replace itself
    const auto handle = [&] {
        if (handler) handler(package);
    };
    // Where results are values, a packet with one other than 0 still goes to the handler, and
    // onFailure follows.
    hear(code, handle, package->getResult() != 0 && resultMeans(code) == ResultMeans::Values);
}

void Requests::onRefused(u16 code, u8 result) {
    const RefusalHandler handler = listening_.at(code).onRefused;
    const auto handle = [&] {
        if (handler) handler(result);
    };
    hear(code, handle, /*failed=*/true);
}

void Requests::hear(u16 code, const std::function<void()>& handle, bool failed) {
    const WeakLink<Requests> self = links_.link();
    // Ended before the handler runs, so that the handler can send the same request again without
    // being held back.
    const std::unique_ptr<Wait> wait = endWait(code);
    answered_ = wait ? std::optional(wait->about) : std::nullopt;
    handle();
    // The handler may have destroyed this object, which the link tells. The wait is held locally,
    // so its onFailure outlasts the call.
    if (failed && wait && wait->onFailure && self.get()) wait->onFailure();
    if (self.get()) answered_.reset();
}

bool sendAndWait(std::initializer_list<u16> replies, const std::function<void()>& send) {
    KXTopMessage* const top = KXTopMessage::getInstance();
    // Made on first use and shared from then on, so a reply awaited for one caller holds back the
    // same request of another.
    SceneRequests* const known = childOfClass<SceneRequests>(top);
    Requests& requests = (known ? known : attach<SceneRequests>(top))->requests;
    return requests.request(replies, send);
}

void stopAwaiting(u16 reply) {
    if (auto* const known = childOfClass<SceneRequests>(KXTopMessage::getInstance()))
        known->requests.stopWaiting(reply);
}

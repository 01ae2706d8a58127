#include "Classes/ui/kit/requests.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/socket_controller.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/timer.h"
#include "kxtek/net/net_data_package.h"

namespace {

constexpr int kReplySeconds = 10;
constexpr float kAfterTheSign = 0.1f;  // which runs out first, and tells the player

struct SceneRequests : Attached {
    Requests requests;
};

}  // namespace

struct Requests::Wait {
    Timer timeOut;
    std::function<void()> onFailure;
};

Requests::Requests() = default;

Requests::~Requests() {
    for (const auto& [code, unused] : listening_) KXSenderHandler::removePackageListener(code, this);
    KXTopMessage::closeNetWaitingOf(this);
}

void Requests::listen(u16 code, Handler handler, OnRefusal refusal) {
    if (listening_.insert_or_assign(code, Listening{std::move(handler), refusal}).second)
        KXSenderHandler::addPackageListener(code, this);
}

bool Requests::request(u16 reply, const std::function<void()>& send, std::function<void()> onFailure) {
    if (isWaiting(reply)) return false;
    const u32 sentBefore = SocketController::requestCount();
    send();
    if (SocketController::requestCount() == sentBefore) return false;

    if (!listening_.contains(reply)) listen(reply, nullptr);
    Wait& wait = *(waits_[reply] = std::make_unique<Wait>());
    wait.onFailure = std::move(onFailure);
    wait.timeOut.after(kReplySeconds + kAfterTheSign, [this, reply] {
        if (const auto failed = endWait(reply)) failed();
    });
    KXTopMessage::getInstance()->setNetWaiting(this, kReplySeconds, reply, /*showIconNow=*/false);
    return true;
}

void Requests::stopWaiting(u16 reply) { endWait(reply); }

std::function<void()> Requests::endWait(u16 reply) {
    const auto wait = waits_.extract(reply);
    if (!wait) return {};
    if (waits_.empty()) KXTopMessage::closeNetWaitingOf(this);
    return std::move(wait.mapped()->onFailure);
}

void Requests::onReceived(NetDataPackage* package) {
    const WeakLink<Requests> self = links_.link();
    const auto [handler, refusal] = listening_.at(package->getType());
    if (!handler && !isWaiting(package->getType())) return;
    const std::function<void()> onFailure = endWait(package->getType());
    const bool accepted = package->getResult() == 0;
    if (!accepted && refusal == OnRefusal::Warn) warnOf(package);
    if (handler && (accepted || refusal == OnRefusal::Handle)) handler(package);
    if (!accepted && onFailure && self.get()) onFailure();
}

bool sendAndWait(u16 reply, const std::function<void()>& send, OnRefusal refusal) {
    KXTopMessage* const top = KXTopMessage::getInstance();
    SceneRequests* const known = childOfClass<SceneRequests>(top);
    Requests& requests = (known ? known : attach<SceneRequests>(top))->requests;
    requests.listen(reply, nullptr, refusal);
    return requests.request(reply, send);
}

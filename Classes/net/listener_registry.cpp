/*
 * Passes an incoming packet to whoever registered for its code. Package listeners each parse a
 * body copy of their own, while message listeners share one record that is read for them.
 * checkPackages() serves the package listeners first, and a refusal goes to them alone. The
 * registries hold bare pointers, so a listener must be removed before it dies.
 */
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/listeners_by_code.h"
#include "Classes/net/message.h"
#include "Classes/net/net_package_listener.h"
#include "Classes/net/result_means.h"
#include "engine/base/object.h"
#include "kxtek/net/net_data_package.h"

namespace {

// Made on first use: static objects may subscribe.
ListenersByCode<NetPackageListener>& packageListeners() {
    static ListenersByCode<NetPackageListener> all;
    return all;
}

ListenersByCode<NetMessageListener>& messageListeners() {
    static ListenersByCode<NetMessageListener> all;
    return all;
}

std::unique_ptr<NetDataPackage> bodyCopy(const NetDataPackage* package) {
    return NetDataPackage::packWithPackage(package, NetDataPackage::kBodyCopy);
}

}  // namespace

// A listener under three codes counts three times.
std::size_t countPackageListeners() { return packageListeners().size() + messageListeners().size(); }

void KXSenderHandler::addPackageListener(u16 code, NetPackageListener* listener) {
    packageListeners().add(code, listener);
}

void KXSenderHandler::addPackageListener(u16 code, NetMessageListener* listener) {
    messageListeners().add(code, listener);
}

void KXSenderHandler::removePackageListener(u16 code, NetPackageListener* listener) {
    packageListeners().remove(code, listener);
}

void KXSenderHandler::removePackageListener(u16 code, NetMessageListener* listener) {
    messageListeners().remove(code, listener);
}

// Stays true after the last listener has left, since remove() keeps the emptied set; message
// listeners don't count here.
bool KXSenderHandler::hasBeenHeard(u16 code) { return packageListeners().knows(code); }

void KXSenderHandler::checkPackages(NetDataPackage* package) {
    const u16 code = package->getType();
    if (isRefusal(*package)) {
        const u8 result = package->getResult();
        return packageListeners().tell(code, [=](NetPackageListener* listener) { listener->onRefused(code, result); });
    }
    // Popping advances a package: with one shared copy, the second listener would start behind the
    // fields the first had read.
    packageListeners().tell(code, [&](NetPackageListener* listener) {
        if (const auto copy = bodyCopy(package)) listener->onReceived(copy.get());
    });

    // Looked up only now, so a message listener added during the calls above still hears this
    // packet.
    if (!messageListeners().knows(code)) return;
    const auto message = engine::Ref<AbstractMessage>::adopt(AbstractMessage::createMessage(code));
    if (!message) return;
    message->read(bodyCopy(package).get());
    messageListeners().tell(code, [&](NetMessageListener* listener) { listener->onMessage(message.get()); });
}

#include <map>
#include <set>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/message.h"
#include "Classes/net/net_package_listener.h"
#include "engine/base/object.h"
#include "kxtek/net/net_data_package.h"

namespace {

template <class Listener>
using Registry = std::map<u16, std::set<Listener*>>;

Registry<NetPackageListener>& packageListeners() {
    static Registry<NetPackageListener> all;
    return all;
}

Registry<NetMessageListener>& messageListeners() {
    static Registry<NetMessageListener> all;
    return all;
}

template <class Listener>
void remove(Registry<Listener>& registry, u16 code, Listener* listener) {
    if (const auto entry = registry.find(code); entry != registry.end()) entry->second.erase(listener);
}

/// Calls whoever is registered when his turn comes, by address: a call may remove, and delete, any of them.
template <class Listener, class Call>
void forEach(const std::set<Listener*>& listeners, const Call& call) {
    for (auto next = listeners.begin(); next != listeners.end();) {
        Listener* const listener = *next;
        call(listener);
        next = listeners.upper_bound(listener);
    }
}

}  // namespace

void KXSenderHandler::addPackageListener(u16 code, NetPackageListener* listener) {
    packageListeners()[code].insert(listener);
}

void KXSenderHandler::addPackageListener(u16 code, NetMessageListener* listener) {
    messageListeners()[code].insert(listener);
}

void KXSenderHandler::removePackageListener(u16 code, NetPackageListener* listener) {
    remove(packageListeners(), code, listener);
}

void KXSenderHandler::removePackageListener(u16 code, NetMessageListener* listener) {
    remove(messageListeners(), code, listener);
}

void KXSenderHandler::checkPackages(NetDataPackage* package) {
    const u16 code = package->getType();
    // A set, once made, stays in its map: the walks below may look at it after every call.
    if (const auto entry = packageListeners().find(code); entry != packageListeners().end())
        forEach(entry->second, [&](NetPackageListener* listener) {
            if (const auto copy = NetDataPackage::packWithPackage(package, NetDataPackage::kBodyCopy))
                listener->onReceived(copy.get());
        });

    const auto entry = messageListeners().find(code);
    if (entry == messageListeners().end()) return;
    const auto message = engine::Ref<AbstractMessage>::adopt(AbstractMessage::createMessage(code));
    const auto copy = message ? NetDataPackage::packWithPackage(package, NetDataPackage::kBodyCopy) : nullptr;
    if (!copy) return;
    message->read(copy.get());
    forEach(entry->second, [&](NetMessageListener* listener) { listener->onMessage(message.get()); });
}

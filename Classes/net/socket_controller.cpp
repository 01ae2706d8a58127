#include "Classes/net/socket_controller.h"

#include <deque>
#include <mutex>

#include "Classes/app/main_controller.h"
#include "Classes/login/login_data.h"
#include "kxtek/net/net_data_package.h"

namespace {

using Package = std::unique_ptr<NetDataPackage>;

/// A first-in first-out queue between the GL thread and the connection's threads.
struct PackageQueue {
    std::mutex mutex;
    std::deque<Package> packages;

    void clear() {
        std::deque<Package> dropped;
        const std::lock_guard lock(mutex);
        packages.swap(dropped);
    }
};

PackageQueue received;
PackageQueue waiting;  // for the link

}  // namespace

SocketController::~SocketController() {
    isConnected = false;
    closeSocket();
}

void SocketController::fileHead(u16 type, Package package, bool) {
    package->setType(type);
    package->setPriority(0);
    package->setVersion(2);
    package->setFlag(0);
    package->setId(MainController::loginData ? MainController::loginData->roleId : 0);
    sendPacket(std::move(package));
}

void SocketController::sendPacket(Package package) {
    const std::lock_guard lock(waiting.mutex);
    waiting.packages.push_back(std::move(package));
}

Package SocketController::getPackage() {
    const std::lock_guard lock(received.mutex);
    if (received.packages.empty() || !canGetPackege) return nullptr;
    Package package = std::move(received.packages.front());
    received.packages.pop_front();
    return package;
}

std::vector<Package> SocketController::getPackByType(u16 type) {
    std::vector<Package> copies;
    const std::lock_guard lock(received.mutex);
    for (const Package& package : received.packages)
        if (package->getType() == type)
            copies.push_back(NetDataPackage::packWithPackage(package.get(), NetDataPackage::kBodyCopy));
    return copies;
}

std::vector<Package> SocketController::takeWaitingPackages() {
    const std::lock_guard lock(waiting.mutex);
    std::vector<Package> taken(std::make_move_iterator(waiting.packages.begin()),
                               std::make_move_iterator(waiting.packages.end()));
    waiting.packages.clear();
    return taken;
}

void SocketController::closeSocket() {
    received.clear();
    waiting.clear();
}

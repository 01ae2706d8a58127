/*
 * Ties a listener's registrations to the lifetime of an object.
 */
#include "Classes/net/package_subscription.h"

#include <utility>

#include "Classes/net/kx_sender_handler.h"

PackageSubscription::PackageSubscription(NetPackageListener* listener, std::vector<u16> codes)
    : listener_(listener), codes_(std::move(codes)) {
    for (const u16 code : codes_) KXSenderHandler::addPackageListener(code, listener_);
}

PackageSubscription::~PackageSubscription() {
    // A code listed twice was registered once, so its second removal finds nothing.
    for (const u16 code : codes_) KXSenderHandler::removePackageListener(code, listener_);
}

/*
 * Turns a host name into an IPv4 socket address without tying the caller to a slow resolver. A
 * dotted number is converted at once; a name goes to a detached thread, and the caller waits at
 * most 30 seconds for its eventfd. INADDR_ANY stands for failure on the way and becomes nullopt at
 * the end.
 */
#include "kxtek/net/host_lookup.h"

#include <arpa/inet.h>
#include <netdb.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include <atomic>
#include <memory>
#include <thread>

#include "kxtek/net/socket.h"

namespace {

constexpr int kLongestMilliseconds = 30'000;

/// Shared with the resolving thread, which outlives a caller that stops waiting.
struct Lookup {
    explicit Lookup(std::string name) : host(std::move(name)) {}
    ~Lookup() {
        if (done >= 0) ::close(done);
    }

    void run() {
        addrinfo wanted{};
        wanted.ai_family = AF_INET;
        wanted.ai_socktype = SOCK_STREAM;
        addrinfo* found = nullptr;
        if (getaddrinfo(host.c_str(), nullptr, &wanted, &found) == 0 && found) {
            address = reinterpret_cast<const sockaddr_in*>(found->ai_addr)->sin_addr.s_addr;
            freeaddrinfo(found);
        }
        // Signalled after a failed lookup too, so that the caller wakes at once and finds
        // INADDR_ANY.
        eventfd_write(done, 1);
    }

    const std::string host;
    const int done = eventfd(0, EFD_CLOEXEC);
    std::atomic<in_addr_t> address = INADDR_ANY;  // in network order
};

in_addr_t resolve(const std::string& host, const Socket& socket) {
    if (in_addr number; inet_pton(AF_INET, host.c_str(), &number) == 1) return number.s_addr;
    const auto lookup = std::make_shared<Lookup>(host);
    // The thread holds its own reference: name and descriptor stay valid until run() returns, even
    // when the caller has given up.
    std::thread([lookup] { lookup->run(); }).detach();
    return socket.waitFor(lookup->done, POLLIN, kLongestMilliseconds) ? lookup->address.load() : INADDR_ANY;
}

}  // namespace

std::optional<sockaddr_in> lookUpHost(const std::string& host, u16 port, const Socket& socket) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(port);
    address.sin_addr.s_addr = resolve(host, socket);
    if (address.sin_addr.s_addr == INADDR_ANY) return std::nullopt;
    return address;
}

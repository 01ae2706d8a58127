/*
 * Plays a TCP server on the loopback address with blocking calls. The constructor already listens,
 * so a client can connect before accept() takes the connection into client_, which sending and
 * receiving then use. Failed set-up calls throw, while a broken connection just ends a send or
 * receive early.
 */
#include "tests/support/loopback_peer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>

namespace {

int checked(int result) {
    if (result < 0) throw std::runtime_error("no loopback socket");
    return result;
}

sockaddr* general(sockaddr_in& address) { return reinterpret_cast<sockaddr*>(&address); }

}  // namespace

LoopbackPeer::LoopbackPeer() : listener_(checked(::socket(AF_INET, SOCK_STREAM, 0))) {
    // The port stays 0, so bind() lets the system pick a free one, and getsockname() reads it back
    // for port().
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    checked(::bind(listener_, general(address), size));
    checked(::listen(listener_, 0));
    checked(::getsockname(listener_, general(address), &size));
    port_ = ntohs(address.sin_port);
}

LoopbackPeer::~LoopbackPeer() {
    close();
    stopListening();
    for (const int other : others_) ::close(other);
}

void LoopbackPeer::accept() {
    close();
    client_ = checked(::accept(listener_, nullptr, nullptr));
}

void LoopbackPeer::send(const std::string& bytes) {
    std::size_t sent = 0;
    while (sent < bytes.size()) {
        // The system may take only a part, hence the loop. MSG_NOSIGNAL makes a vanished client an
        // error result; SIGPIPE would end the test program.
        const ssize_t count = ::send(client_, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
        if (count <= 0) return;
        sent += static_cast<std::size_t>(count);
    }
}

void LoopbackPeer::sendInChunks(const std::string& bytes, std::size_t chunk) {
    for (std::size_t at = 0; at < bytes.size(); at += chunk) send(bytes.substr(at, chunk));
}

std::string LoopbackPeer::receive(std::size_t size) {
    std::string bytes(size, '\0');
    std::size_t come = 0;
    while (come < size) {
        const ssize_t count = ::recv(client_, bytes.data() + come, size - come, 0);
        if (count <= 0) break;
        come += static_cast<std::size_t>(count);
    }
    bytes.resize(come);
    return bytes;
}

std::string LoopbackPeer::receiveUntil(const std::string& ending) {
    std::string bytes;
    while (bytes.find(ending) == std::string::npos) {
        // One byte at a time, so that nothing behind the ending is taken from the socket: the next
        // receive() still finds it.
        const std::string next = receive(1);
        if (next.empty()) break;
        bytes += next;
    }
    return bytes;
}

void LoopbackPeer::close() {
    if (client_ >= 0) ::close(client_);
    client_ = -1;
}

void LoopbackPeer::reset() {
    // Lingering switched on with zero seconds makes close() drop the connection with a reset.
    const linger atOnce{1, 0};
    ::setsockopt(client_, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
    close();
}

void LoopbackPeer::stopListening() {
    if (listener_ >= 0) ::close(listener_);
    listener_ = -1;
}

void LoopbackPeer::fallSilent() {
    // The system answers until the queue of those not yet accepted is full.
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(port_);
    for (int i = 0; i < 3; ++i) {
        // Non-blocking, for connect() would otherwise wait for the answer that is not to come. The
        // sockets stay open in others_ to keep their places in the queue.
        others_.push_back(checked(::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0)));
        ::connect(others_.back(), general(address), sizeof address);
    }
}

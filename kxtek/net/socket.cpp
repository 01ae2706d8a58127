#include "kxtek/net/socket.h"

#include <fcntl.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>

namespace {

constexpr int kReceiveBuffer = 256 * 1024;
constexpr int kSendBuffer = 128 * 1024;

template <class T>
void setOption(int descriptor, int level, int name, const T& value) {
    setsockopt(descriptor, level, name, &value, sizeof value);
}

void setBlocking(int descriptor, bool blocking) {
    const int flags = fcntl(descriptor, F_GETFL);
    fcntl(descriptor, F_SETFL, blocking ? flags & ~O_NONBLOCK : flags | O_NONBLOCK);
}

}  // namespace

std::shared_ptr<Socket> Socket::open(int stallSeconds) {
    const int descriptor = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const int shutSignal = eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK);
    std::shared_ptr<Socket> socket(new Socket(descriptor, shutSignal, stallSeconds));
    return descriptor >= 0 && shutSignal >= 0 ? socket : nullptr;
}

Socket::Socket(int descriptor, int shutSignal, int stallSeconds)
    : descriptor_(descriptor), shutSignal_(shutSignal), stallSeconds_(stallSeconds) {
    setOption(descriptor, SOL_SOCKET, SO_RCVBUF, kReceiveBuffer);
    setOption(descriptor, SOL_SOCKET, SO_SNDBUF, kSendBuffer);
    setOption(descriptor, SOL_SOCKET, SO_RCVTIMEO, timeval{stallSeconds, 0});
    // Without this a cut cable goes unnoticed for a quarter of an hour. A send that stands still fails before, also on
    // a busy machine.
    setOption(descriptor, IPPROTO_TCP, TCP_USER_TIMEOUT, stallSeconds * 1000 + 10'000);
    // A small request must not wait for the answer to the one before it.
    setOption(descriptor, IPPROTO_TCP, TCP_NODELAY, 1);
}

Socket::~Socket() {
    if (descriptor_ >= 0) ::close(descriptor_);
    if (shutSignal_ >= 0) ::close(shutSignal_);
}

bool Socket::connect(const sockaddr_in& address) {
    // Not blocking meanwhile: shutting a socket that isn't connected yet would not end a blocked connect.
    setBlocking(descriptor_, false);
    int error = ::connect(descriptor_, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0 ? 0 : errno;
    if (error == EINPROGRESS) {
        error = ETIMEDOUT;
        socklen_t size = sizeof error;
        if (waitFor(descriptor_, POLLOUT, stallSeconds_ * 1000))
            getsockopt(descriptor_, SOL_SOCKET, SO_ERROR, &error, &size);
    }
    if (error != 0) {
        const sockaddr none{AF_UNSPEC, {}};  // forgets the attempt, so that the next one may start
        ::connect(descriptor_, &none, sizeof none);
        errno = error;
        return false;
    }
    setBlocking(descriptor_, true);
    return true;
}

std::size_t Socket::receive(void* buffer, std::size_t size) {
    ssize_t count;
    do count = ::recv(descriptor_, buffer, size, 0);
    while (count < 0 && errno == EINTR);
    if (count == 0) errno = closedByPeer() ? 0 : ECONNABORTED;
    return count < 0 ? 0 : static_cast<std::size_t>(count);
}

/// A broken connection tells its error once. When the sending thread gets it, the receiving one sees a mere end.
bool Socket::closedByPeer() const {
    tcp_info info{};
    socklen_t size = sizeof info;
    return getsockopt(descriptor_, IPPROTO_TCP, TCP_INFO, &info, &size) == 0 && info.tcpi_state == TCP_CLOSE_WAIT;
}

std::size_t Socket::send(const iovec* pieces, std::size_t count) {
    msghdr message{};
    message.msg_iov = const_cast<iovec*>(pieces);
    message.msg_iovlen = count;
    ssize_t sent;
    bool again;
    do {
        sent = ::sendmsg(descriptor_, &message, MSG_NOSIGNAL | MSG_DONTWAIT);
        again =
            sent < 0 && (errno == EINTR || (errno == EAGAIN && waitFor(descriptor_, POLLOUT, stallSeconds_ * 1000)));
    } while (again);
    return sent < 0 ? 0 : static_cast<std::size_t>(sent);
}

bool Socket::waitFor(int descriptor, short events, int milliseconds) const {
    pollfd polled[] = {{shutSignal_, POLLIN, 0}, {descriptor, events, 0}};
    return ::poll(polled, 2, milliseconds) > 0 && polled[0].revents == 0;
}

void Socket::shutDown() {
    shutDown_ = true;
    eventfd_write(shutSignal_, 1);  // nobody reads it: it stays up
    ::shutdown(descriptor_, SHUT_RDWR);
}

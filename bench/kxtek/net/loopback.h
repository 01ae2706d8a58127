#pragma once

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <thread>

#include "kxtek/base/int_types.h"

/// One connection on this machine with plain blocking calls: its server side runs a function on a thread of its own.
class Loopback {
  public:
    explicit Loopback(const std::function<void(int socket)>& serve) {
        listener_ = ::socket(AF_INET, SOCK_STREAM, 0);
        address_.sin_family = AF_INET;
        address_.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address_;
        ::bind(listener_, address(), size);
        ::listen(listener_, 1);
        ::getsockname(listener_, address(), &size);
        server_ = std::thread([this, serve] {
            const int socket = withoutDelay(::accept(listener_, nullptr, nullptr));
            serve(socket);
            ::close(socket);
        });
    }
    ~Loopback() {
        server_.join();
        ::close(listener_);
    }
    Loopback(const Loopback&) = delete;
    Loopback& operator=(const Loopback&) = delete;

    [[nodiscard]] u16 port() const { return ntohs(address_.sin_port); }
    /// A plain client socket; the caller closes it.
    [[nodiscard]] int connect() {
        const int socket = withoutDelay(::socket(AF_INET, SOCK_STREAM, 0));
        ::connect(socket, address(), sizeof address_);
        return socket;
    }

  private:
    static int withoutDelay(int socket) {
        const int on = 1;
        ::setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
        return socket;
    }
    sockaddr* address() { return reinterpret_cast<sockaddr*>(&address_); }

    int listener_ = -1;
    sockaddr_in address_{};
    std::thread server_;
};

/// Sends back whatever comes, until the other side closes.
inline void echo(int socket) {
    char bytes[1 << 16];
    for (ssize_t count; (count = ::read(socket, bytes, sizeof bytes)) > 0;)
        if (::write(socket, bytes, static_cast<std::size_t>(count)) != count) return;
}

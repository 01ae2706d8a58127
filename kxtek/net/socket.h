#pragma once

#include <netinet/in.h>
#include <sys/uio.h>

#include <atomic>
#include <memory>

/// A TCP socket that one thread reads, another one writes and anyone may shut. The descriptor closes with the last
/// holder, so no thread ever meets a number that has been given away again.
class Socket {
  public:
    /// Null when the system has no socket left. A connect, a send or a receive that makes no headway for
    /// `stallSeconds` fails.
    [[nodiscard]] static std::shared_ptr<Socket> open(int stallSeconds);
    ~Socket();
    Socket(const Socket&) = delete;
    Socket& operator=(const Socket&) = delete;

    /// May be called again after a failure.
    bool connect(const sockaddr_in& address);
    /// Waits for bytes and gives how many came. 0 leaves the reason in errno: 0 when the peer closed, EAGAIN when
    /// nothing came in time.
    std::size_t receive(void* buffer, std::size_t size);
    /// Waits until some of the bytes are taken and gives how many; 0 on failure.
    std::size_t send(const iovec* pieces, std::size_t count);

    /// Waits until any descriptor has one of the poll events; false after the time or shutDown().
    bool waitFor(int descriptor, short events, int milliseconds) const;
    void pause(int milliseconds) const { waitFor(-1, 0, milliseconds); }

    /// Ends whatever the threads wait for on this socket, now and later.
    void shutDown();
    [[nodiscard]] bool isShutDown() const { return shutDown_; }
    [[nodiscard]] int descriptor() const { return descriptor_; }

  private:
    Socket(int descriptor, int shutSignal, int stallSeconds);
    [[nodiscard]] bool closedByPeer() const;

    const int descriptor_;
    const int shutSignal_;
    const int stallSeconds_;
    std::atomic<bool> shutDown_ = false;
};

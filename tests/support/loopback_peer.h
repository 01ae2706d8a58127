#pragma once

#include <string>
#include <vector>

#include "kxtek/base/int_types.h"

/// A server of one client on this machine, played by the test itself. Every call waits for what it needs.
class LoopbackPeer {
  public:
    LoopbackPeer();
    ~LoopbackPeer();
    LoopbackPeer(const LoopbackPeer&) = delete;
    LoopbackPeer& operator=(const LoopbackPeer&) = delete;

    [[nodiscard]] u16 port() const { return port_; }
    void accept();
    void send(const std::string& bytes);
    void sendInChunks(const std::string& bytes, std::size_t chunk);
    std::string receive(std::size_t size);  // less when the client closes
    std::string receiveUntil(const std::string& ending);
    void close();
    void reset();  // the client gets an error instead of an end
    void stopListening();
    /// From now on new connections get neither a yes nor a no.
    void fallSilent();

  private:
    int listener_;
    int client_ = -1;
    std::vector<int> others_;
    u16 port_ = 0;
};

#pragma once

#include <chrono>
#include <string>
#include <thread>

#include "tests/support/loopback_peer.h"

/// Plays the resource server, one request at a time.
class FileServer {
  public:
    /// Waits for a request, and gives its path and what range it wants. The answer is `body`; with `promised` the
    /// connection ends before the rest comes.
    std::string answer(const std::string& body, const std::string& status = "200 OK", std::size_t promised = 0) {
        peer_.accept();
        const std::string asked = peer_.receiveUntil("\r\n\r\n");
        peer_.send("HTTP/1.1 " + status +
                   "\r\nContent-Length: " + std::to_string(promised > 0 ? promised : body.size()) + "\r\n\r\n" + body);
        if (promised > 0) peer_.close();
        const std::size_t range = asked.find("Range: bytes=");
        const std::string path = asked.substr(4, asked.find(" HTTP") - 4);
        return range == std::string::npos
                   ? path
                   : path + " " + asked.substr(range + 13, asked.find("\r\n", range) - range - 13);
    }
    [[nodiscard]] u16 port() const { return peer_.port(); }
    [[nodiscard]] std::string address() const { return "http://127.0.0.1:" + std::to_string(port()) + "/"; }

  private:
    LoopbackPeer peer_;
};

/// Gives others the processor until the condition holds; false after a minute.
template <class Condition>
bool waitUntil(Condition holds) {
    for (int i = 0; i < 60'000; ++i) {
        if (holds()) return true;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return false;
}

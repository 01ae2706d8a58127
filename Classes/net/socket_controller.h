#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <vector>

#include "kxtek/base/int_types.h"

class KXNetConnection;
class NetDataPackage;

/// The client's one connection to the game server: sends requests, or keeps them until the link is up, and queues
/// what arrives for the packet pump. The operations belong to the GL thread.
class SocketController {
  public:
    SocketController() = default;
    ~SocketController();  // drops the queued packages; the connection stays
    SocketController(const SocketController&) = delete;
    SocketController& operator=(const SocketController&) = delete;

    /// Fills the head of a request and sends it. With false it waits for sendDelayAllPackages.
    static void fileHead(u16 type, std::unique_ptr<NetDataPackage> package, bool sendNow);
    /// Goes out at once, or in order right after the link comes up.
    static void sendPacket(std::unique_ptr<NetDataPackage> package);

    /// The oldest received packet; null when there is none or the pump may not take any.
    [[nodiscard]] static std::unique_ptr<NetDataPackage> getPackage();
    /// Copies of the received packets of one code that still wait, oldest first.
    [[nodiscard]] static std::vector<std::unique_ptr<NetDataPackage>> getPackByType(u16 type);
    /// The requests that wait for the link, taken out of the queue.
    [[nodiscard]] static std::vector<std::unique_ptr<NetDataPackage>> takeWaitingPackages();
    /// Drops every queued package of both directions.
    static void closeSocket();

    inline static std::atomic<bool> isConnected = false;
    /// Cleared while a scene change is under way.
    inline static bool canGetPackege = true;
};

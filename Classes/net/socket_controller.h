#pragma once

#include <atomic>
#include <cstdio>
#include <memory>
#include <string>
#include <vector>

#include "kxtek/base/int_types.h"

class KXNetConnection;
class NetDataPackage;

/// The client's one connection to the game server: sends requests, or keeps them until the link is up, and queues
/// what arrives for the packet pump. The operations belong to the GL thread; the atomic figures may be read anywhere.
class SocketController {
  public:
    SocketController() = default;
    ~SocketController();  // drops the queued packages; the connection stays
    SocketController(const SocketController&) = delete;
    SocketController& operator=(const SocketController&) = delete;

    /// Drops what is queued in both directions and connects. `extra` goes into the connection's opener: 0 for the first
    /// connection, then the login record's connection key. Without a network only the close result changes.
    static void connect(const std::string& host, int port, u32 extra);
    /// The same, in any state: the old connection goes first and reports nothing more.
    static void reConnect(const std::string& host, int port, u32 extra);
    /// What has come and isn't read yet goes with it: the next scene would take it for its own.
    static void closeCurrentConnect();

    /// Fills the head of a request and sends it. With false it waits for sendDelayAllPackages.
    static void fileHead(u16 type, std::unique_ptr<NetDataPackage> package, bool sendNow);
    /// Goes out at once, or in order right after the opener when the link comes up.
    static void sendPacket(std::unique_ptr<NetDataPackage> package);
    static void Ping();
    /// How many requests the game has made; it tells whether a call has sent one.
    [[nodiscard]] static u32 requestCount() { return requestCount_; }

    /// The oldest received packet; null when there is none or the pump may not take any. After a failure the last
    /// packets still come, then the connection goes.
    [[nodiscard]] static std::unique_ptr<NetDataPackage> getPackage();
    /// Drops every queued package of both directions.
    static void closeSocket();

    /// Why the link is down: -1 no connection, 0 the link is up, 1 no connect in time, 2 closed by the server,
    /// 4 a send failed, 7 a receive failed, 8 no network. Who has dealt with one sets it back to -1. While received
    /// packets wait it is 0: what came before a break is dealt with first.
    [[nodiscard]] static int getCloseResult();
    static void setCloseResult(int code) { closeResult = code; }
    /// Whether the last connection has ended by itself, dealt with or not.
    [[nodiscard]] static bool hasConnectionFailed() { return isConnectFail; }

    static std::unique_ptr<KXNetConnection> conn;  // null: none
    inline static std::string host;                // of the last connect
    inline static int port = 0;

    /// The opener is out, and requests follow it at once.
    inline static std::atomic<bool> isConnected = false;
    /// Cleared while a scene change is under way.
    inline static bool canGetPackege = true;
    /// The last round trip in milliseconds, at least 1; whoever shows it sets it back to 0.
    inline static std::atomic<u32> m_uPingOffsetTime = 0;
    inline static std::atomic<u32> lastPingTime = 0;  // in milliseconds of a clock that never goes back
    inline static std::atomic<bool> pingAnswered = false;

    // Only kept: nothing in the game calls these.
    static void sendDelayAllPackages();
    [[nodiscard]] static bool hasPackage();  // whether getPackage() would give one
    /// Copies of the received packets of one code that still wait, oldest first.
    [[nodiscard]] static std::vector<std::unique_ptr<NetDataPackage>> getPackByType(u16 type);
    /// The requests that wait for the link, taken out of the queue.
    [[nodiscard]] static std::vector<std::unique_ptr<NetDataPackage>> takeWaitingPackages();
    /// For a ping reply: writes the round trip as a line to the file and to the standard output.
    static void printPingInfo(std::FILE* file, const NetDataPackage* package);
    /// The round trip that printPingInfo saw last, in milliseconds.
    [[nodiscard]] static u32 getPingReplyTime();

  private:
    static void dropConnection();

    // Called by the connection, on its threads.
    static void sendData(KXNetConnection* connection);
    static void receiveData(KXNetConnection* connection);
    static void connResult(int code);

    inline static u32 requestCount_ = 0;
    inline static std::atomic<bool> isConnectFail = false;
    inline static std::atomic<int> closeResult = -1;
    inline static std::atomic<u32> extraData = 0;
};

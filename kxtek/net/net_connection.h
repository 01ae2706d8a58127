#pragma once

#include <netinet/in.h>

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

class KXNetConnection;
class NetDataCache;
class Socket;
struct iovec;

/// What the receive thread is about.
enum tENetEvent {
    kNetEventNone = 0,     // receiving, when connected
    kNetEventConnect = 1,  // a connect was asked for
    kNetEventRetry = 2,    // the first attempt failed
    kNetEventReconnect = 3,
};

/// Failure codes of a connection.
enum class NetFailure {
    ConnectTimeOut = 1,
    Closed = 2,  // by the peer
    ReconnectLimit = 3,
    Send = 4,
    Receive = 7,
};

/// May stand in for the callbacks, which come first where both are set. Called on the connection's threads.
class NetWorkListener {
  public:
    virtual void netConnected(KXNetConnection*) {}
    virtual void netFailed(KXNetConnection*, int /*code*/) {}
    virtual void netReceived(KXNetConnection*) {}
    virtual void netWaitReceive(KXNetConnection*) {}
    /// Part of a head came, and setTryRecvedAllHead(false) was called. Returns the head bytes that the buffer holds
    /// now.
    virtual int netCompleteHead(KXNetConnection*, char* /*head*/, int held) { return held; }
    virtual u32 netContentLength(const char* /*head*/) { return 0; }
    virtual void netEventTick(KXNetConnection*, tENetEvent) {}

  protected:
    ~NetWorkListener() = default;
};

/// Settings of all connections.
class ConnectionManage {
  public:
    static void setErrorMsg(const std::string& text);

    // Only kept: nothing in the game calls these.
    /// The text of the last error.
    [[nodiscard]] static std::string getErrorMsg();
    /// How long a connect, a send or a packet under way may stand still in connections made from now on; 30 at first.
    static void setStallTimeOut(int seconds);
};

/// The TCP connection to the game server. Its owner queues nodes and takes received ones; a receive thread and a send
/// thread do the rest and sleep while there is nothing to do.
///
/// A received packet begins with a head of fixed length, from which the length callback tells the whole packet's.
/// The callbacks run on the connection's threads. The destructor joins these, so it must not run on one of them.
class KXNetConnection {
  public:
    /// Null when there is no socket left. Of an address like "scheme://host/path" the host counts.
    [[nodiscard]] static std::unique_ptr<KXNetConnection> create(const std::string& address, u16 port);
    virtual ~KXNetConnection();
    KXNetConnection(const KXNetConnection&) = delete;
    KXNetConnection& operator=(const KXNetConnection&) = delete;

    /// Connects anew, whatever the connection is doing. One attempt a second until the time-out; a call from a callback
    /// is fine.
    virtual void startConnect();
    /// Ends the connection without a failure. The queues stay.
    void closeNetWork();

    using Notify = void (*)(KXNetConnection*);
    void setCallBackFunc(Notify connected, Notify received, void (*failed)(int code));
    void setRecvPackHeadLength(s16 length);  // at least 1
    /// Tells the whole packet's length, head included, from its head.
    void setRecvContentLength(u32 (*lengthOfPacket)(const char* head)) { lengthOfPacket_ = lengthOfPacket; }

    /// Takes a reference of its own. Nodes queued before the link is up go out, in order, when it is.
    void addSendNode(NetDataCache* node);
    void sendDataToHost(const char* bytes, u32 length);
    /// Waits until what is queued has gone out, for a tenth of a second at most: what closes next would drop it.
    void finishSending();
    /// The oldest received node, with the reference that is now the caller's; null when there is none.
    [[nodiscard]] NetDataCache* getRecvNode();
    [[nodiscard]] std::size_t getWirteBufQueueSize();

    void setCurEvent(tENetEvent event);

    void cleanConnectHistrory() { connects_ = 0; }

    // Only kept: nothing in the game calls these.
    void reConnect() { startConnect(); }
    void setListener(NetWorkListener* listener) { listener_ = listener; }
    [[nodiscard]] s16 getRecvPackHeadLength() const { return headLength_; }
    /// Larger packets arrive as several nodes of at most this size; 0, as at first: none does.
    void setMaxRecvSize(u32 size);
    void setTryRecvedAllHead(bool whole) { tryWholeHead_ = whole; }
    /// Counts from the first failed attempt; 5 seconds at first.
    void setConnectTimeOut(s16 seconds) { connectTimeOut_ = seconds; }
    void startNotifyWait(bool notify) { notifyEvents_ = notify; }
    [[nodiscard]] bool getStartWaitNotify() const { return notifyEvents_; }
    /// With a limit above 0 a connection that breaks is made anew, with as many attempts as that.
    void setExcepConncetCount(s16 limit, bool onlyWithPendingSends);
    [[nodiscard]] s16 getExcepConncetCount() const { return reconnectLimit_; }
    void setCurExcepConncetCount(s16 count) { reconnectAttempts_ = count; }
    [[nodiscard]] s16 getCurExcepConncetCount() const { return reconnectAttempts_; }
    void cleanReadQueue();
    void cleanWriteQueue();
    [[nodiscard]] std::size_t getReadBufQueueSize();
    [[nodiscard]] bool getIsConnected() const { return connected_; }
    [[nodiscard]] int getSocketFD();  // -1: none
    [[nodiscard]] tENetEvent getCurEvent() const { return event_; }
    [[nodiscard]] const std::string& getHostName() const { return host_; }
    /// How much of the current packet has come, from 0 to 1.
    float getCurPackRecved(u32* received, u32* expected) const;
    [[nodiscard]] u32 getRecvNodeHistrory() const { return receivedNodes_; }
    [[nodiscard]] s16 getConnectHistory() const { return connects_; }

    // Of this connection: what has gone out, and what its receiver has been told of.
    [[nodiscard]] u64 getOwnSendBytes() const { return ownSent_; }
    [[nodiscard]] u64 getDeliveredBytes() const { return delivered_; }

    // Of all connections together.
    [[nodiscard]] static u32 getThreadReciveTick();
    [[nodiscard]] static u32 getThreadSendTick();

  private:
    using Node = engine::Ref<NetDataCache>;

    KXNetConnection(const std::string& address, u16 port);
    bool creatSocketAndSetSockOpt(const Socket* inPlaceOf);
    bool changeSocket(const Socket* from, std::shared_ptr<Socket> to);
    std::shared_ptr<Socket> currentSocket();
    void joinThreads();

    void receiveThread();
    void connectToHost(Socket& socket);
    void connectFailed();
    void recvManage(Socket& socket);
    bool recvHead(Socket& socket);
    bool recvNode(Socket& socket, NetDataCache& node);
    bool fillBuffer(Socket& socket);
    void receiveFailed(Socket& socket);

    void sendThread();
    void sendManage(Socket& socket);
    std::size_t sendPieces(Socket& socket, iovec* pieces, std::size_t count);

    void notify(const std::atomic<Notify>& callback, void (NetWorkListener::*tell)(KXNetConnection*));
    void failNotify(NetFailure failure);

    const std::string host_;
    const u16 port_;
    std::optional<sockaddr_in> address_;

    std::mutex eventMutex_;  // guards the socket
    std::shared_ptr<Socket> socket_;
    std::atomic<tENetEvent> event_ = kNetEventNone;
    std::atomic<bool> connected_ = false;
    std::thread receiveThread_;
    std::thread sendThread_;

    std::atomic<Notify> connectedCallback_ = nullptr;
    std::atomic<Notify> receivedCallback_ = nullptr;
    std::atomic<void (*)(int)> failedCallback_ = nullptr;
    u32 (*lengthOfPacket_)(const char*) = nullptr;
    NetWorkListener* listener_ = nullptr;
    bool notifyEvents_ = false;

    std::mutex readMutex_;
    std::deque<Node> received_;
    std::mutex writeMutex_;
    std::condition_variable sendWork_;
    std::deque<Node> toSend_;  // a node leaves when its last byte is out
    bool sendBroken_ = false;

    s16 headLength_ = 1;
    u32 maxReceiveSize_ = 0;
    bool tryWholeHead_ = true;
    s16 connectTimeOut_ = 5;
    std::chrono::steady_clock::time_point firstFailure_;
    s16 reconnectLimit_ = 0;
    bool reconnectOnlyWithSends_ = false;
    std::atomic<s16> reconnectAttempts_ = 0;

    // What the receive thread has read ahead: small packets come many to a call.
    std::vector<char> buffer_;
    std::size_t bufferBegin_ = 0;
    std::size_t bufferEnd_ = 0;

    std::atomic<u32> currentReceived_ = 0;
    std::atomic<u32> currentExpected_ = 0;
    std::atomic<u32> receivedNodes_ = 0;
    std::atomic<s16> connects_ = 0;
    std::atomic<u64> ownSent_ = 0;
    std::atomic<u64> delivered_ = 0;
};

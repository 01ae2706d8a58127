#include "kxtek/net/net_connection.h"

#include <algorithm>
#include <array>
#include <cerrno>
#include <cstring>
#include <system_error>

#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "kxtek/net/host_lookup.h"
#include "kxtek/net/net_data_cache.h"
#include "kxtek/net/socket.h"

namespace {

constexpr char kSource[] = "kxtek/KXNetWork";
constexpr int kAttemptPauseMilliseconds = 1000;
constexpr std::chrono::milliseconds kLongestFarewell{100};
constexpr std::size_t kBufferSize = 16 * 1024;
constexpr std::size_t kWorthOwnRead = 4096;  // what is missing of a packet goes from here on straight into its node
constexpr std::size_t kNodesPerSend = 64;

std::atomic<u32> receivePasses = 0;
std::atomic<u32> sendPasses = 0;

std::mutex errorMutex;
std::string errorText;
std::atomic<int> stallSeconds = 30;

/// The host of "scheme://host/path"; a bare name is one too.
std::string hostOf(const std::string& address) {
    const std::size_t scheme = address.find("://");
    const std::size_t begin = scheme == std::string::npos ? 0 : scheme + 3;
    return address.substr(begin, address.find('/', begin) - begin);
}

}  // namespace

std::string ConnectionManage::getErrorMsg() {
    const std::lock_guard lock(errorMutex);
    return errorText;
}

void ConnectionManage::setErrorMsg(const std::string& text) {
    const std::lock_guard lock(errorMutex);
    errorText = text;
}

void ConnectionManage::setStallTimeOut(int seconds) { stallSeconds = seconds; }

u32 KXNetConnection::getThreadReciveTick() { return receivePasses; }
u32 KXNetConnection::getThreadSendTick() { return sendPasses; }

std::unique_ptr<KXNetConnection> KXNetConnection::create(const std::string& address, u16 port) {
    engine::logInfo("xxxxxxxxx  hostname %s", address.c_str());
    std::unique_ptr<KXNetConnection> connection(new KXNetConnection(address, port));
    if (!connection->creatSocketAndSetSockOpt(nullptr)) return nullptr;
    engine::logInfo("xxxxxxxxx  m_hostName = realHost %s", connection->host_.c_str());
    return connection;
}

KXNetConnection::KXNetConnection(const std::string& address, u16 port)
    : host_(hostOf(address)), port_(port), buffer_(kBufferSize) {}

KXNetConnection::~KXNetConnection() {
    closeNetWork();
    joinThreads();
}

bool KXNetConnection::creatSocketAndSetSockOpt(const Socket* inPlaceOf) {
    std::shared_ptr<Socket> socket = Socket::open(stallSeconds);
    if (!socket) engine::logWarning("Create socketFD fail.");
    return socket && changeSocket(inPlaceOf, std::move(socket));
}

/// False, and nothing done, when another thread was first.
bool KXNetConnection::changeSocket(const Socket* from, std::shared_ptr<Socket> to) {
    {
        const std::lock_guard lock(eventMutex_);
        if (socket_.get() != from) return false;
        socket_.swap(to);
        connected_ = false;
    }
    if (!from) return true;
    to->shutDown();
    { const std::lock_guard lock(writeMutex_); }  // the send thread either sees the flag or already waits
    sendWork_.notify_all();
    return true;
}

std::shared_ptr<Socket> KXNetConnection::currentSocket() {
    const std::lock_guard lock(eventMutex_);
    return socket_;
}

int KXNetConnection::getSocketFD() {
    const std::shared_ptr<Socket> socket = currentSocket();
    return socket ? socket->descriptor() : -1;
}

void KXNetConnection::setCurEvent(tENetEvent event) {
    event_ = event;
    engine::logInfo("set event %d", event);
}

void KXNetConnection::setCallBackFunc(Notify connected, Notify received, void (*failed)(int code)) {
    connectedCallback_ = connected;
    receivedCallback_ = received;
    failedCallback_ = failed;
}

void KXNetConnection::setRecvPackHeadLength(s16 length) {
    headLength_ = std::max(length, s16{1});
    buffer_.resize(std::max(kBufferSize, static_cast<std::size_t>(headLength_)));
}

void KXNetConnection::setMaxRecvSize(u32 size) {
    if (static_cast<u32>(headLength_) >= size) engine::assertionFailed(kSource, __func__, __LINE__);
    maxReceiveSize_ = size;
}

void KXNetConnection::setExcepConncetCount(s16 limit, bool onlyWithPendingSends) {
    reconnectLimit_ = limit;
    reconnectOnlyWithSends_ = onlyWithPendingSends;
}

void KXNetConnection::startConnect() {
    if (receiveThread_.joinable() || sendThread_.joinable()) closeNetWork();
    joinThreads();
    if (!currentSocket() && !creatSocketAndSetSockOpt(nullptr)) return;
    setCurEvent(kNetEventConnect);
    // A callback's own thread was not joined: it finds the new socket and goes on with it.
    try {
        if (!receiveThread_.joinable()) receiveThread_ = std::thread(&KXNetConnection::receiveThread, this);
        if (!sendThread_.joinable()) sendThread_ = std::thread(&KXNetConnection::sendThread, this);
    } catch (const std::system_error&) {
        engine::assertionFailed(kSource, __func__, __LINE__);
    }
}

void KXNetConnection::joinThreads() {
    for (std::thread* thread : {&receiveThread_, &sendThread_})
        if (thread->joinable() && thread->get_id() != std::this_thread::get_id()) thread->join();
}

void KXNetConnection::closeNetWork() {
    while (const std::shared_ptr<Socket> socket = currentSocket())
        if (changeSocket(socket.get(), nullptr)) engine::logInfo("Close network----------------");
}

void KXNetConnection::notify(const std::atomic<Notify>& callback, void (NetWorkListener::*tell)(KXNetConnection*)) {
    if (const Notify call = callback) {
        call(this);
    } else if (listener_) {
        (listener_->*tell)(this);
    }
}

void KXNetConnection::failNotify(NetFailure failure) {
    const bool socketIsLost = failure != NetFailure::Send && failure != NetFailure::ReconnectLimit;
    if (socketIsLost) closeNetWork();
    const int code = static_cast<int>(failure);
    if (const auto failed = failedCallback_.load()) {
        failed(code);
    } else if (listener_) {
        listener_->netFailed(this, code);
    }
}

// The queues.

void KXNetConnection::addSendNode(NetDataCache* node) {
    {
        const std::lock_guard lock(writeMutex_);
        toSend_.emplace_back(node);
    }
    if (connected_) sendWork_.notify_all();
}

void KXNetConnection::sendDataToHost(const char* bytes, u32 length) {
    const Node node = Node::adopt(NetDataCache::memNodeWithSize(length));
    if (!node) return;
    node->pushNodeData(bytes, length);
    addSendNode(node.get());
}

void KXNetConnection::finishSending() {
    std::unique_lock lock(writeMutex_);
    sendWork_.wait_for(lock, kLongestFarewell, [this] { return !connected_ || sendBroken_ || toSend_.empty(); });
}

NetDataCache* KXNetConnection::getRecvNode() {
    const std::lock_guard lock(readMutex_);
    if (received_.empty()) return nullptr;
    NetDataCache* node = received_.front().get();
    node->retain();
    received_.pop_front();
    return node;
}

void KXNetConnection::cleanReadQueue() {
    const std::lock_guard lock(readMutex_);
    received_.clear();
}

void KXNetConnection::cleanWriteQueue() {
    const std::lock_guard lock(writeMutex_);
    toSend_.clear();
}

std::size_t KXNetConnection::getReadBufQueueSize() {
    const std::lock_guard lock(readMutex_);
    return received_.size();
}

std::size_t KXNetConnection::getWirteBufQueueSize() {
    const std::lock_guard lock(writeMutex_);
    return toSend_.size();
}

float KXNetConnection::getCurPackRecved(u32* received, u32* expected) const {
    const u32 come = currentReceived_;
    const u32 whole = currentExpected_;
    if (received) *received = come;
    if (expected) *expected = whole;
    return whole == 0 ? 0.0f : static_cast<float>(come) / static_cast<float>(whole);
}

// The receive thread.

void KXNetConnection::receiveThread() {
    engine::AutoreleasePool pool;
    engine::logInfo("***************************Start Pthread!");
    while (const std::shared_ptr<Socket> socket = currentSocket()) {
        ++receivePasses;
        if (notifyEvents_ && listener_) listener_->netEventTick(this, event_);
        if (event_ != kNetEventNone) connectToHost(*socket);
        if (connected_) {
            recvManage(*socket);
        } else {
            socket->pause(kAttemptPauseMilliseconds);
        }
        pool.drain();
    }
    engine::logInfo("***************************end pthread!");
}

void KXNetConnection::connectToHost(Socket& socket) {
    if (!address_) {
        address_ = lookUpHost(host_, port_, socket);
        engine::logInfo("xxxxxxxxx  struct hostent *host = gethostbyname %s", host_.c_str());
        if (!address_) engine::logWarning("no name associated with %s", host_.c_str());
    }
    if (!address_) errno = EHOSTUNREACH;
    if (!address_ || !socket.connect(*address_)) {
        if (!socket.isShutDown()) connectFailed();
        return;
    }
    {
        const std::lock_guard lock(eventMutex_);
        if (socket_.get() != &socket) return;
        connected_ = true;
    }
    setCurEvent(kNetEventNone);
    bufferBegin_ = bufferEnd_ = 0;
    reconnectAttempts_ = 0;
    engine::logInfo("Connect to host . History: %d", ++connects_);
    notify(connectedCallback_, &NetWorkListener::netConnected);
    {
        const std::lock_guard lock(writeMutex_);
        sendBroken_ = false;
    }
    sendWork_.notify_all();
}

void KXNetConnection::connectFailed() {
    using std::chrono::steady_clock;
    ConnectionManage::setErrorMsg(std::strerror(errno));
    engine::logWarning("Connect to host fail.Address:%s History: %d", host_.c_str(), connects_.load());
    engine::logWarning("port:%d", port_);
    if (event_ == kNetEventConnect) {
        firstFailure_ = steady_clock::now();
        setCurEvent(kNetEventRetry);
    } else if (event_ == kNetEventRetry &&
               steady_clock::now() - firstFailure_ >= std::chrono::seconds(connectTimeOut_)) {
        setCurEvent(kNetEventNone);
        failNotify(NetFailure::ConnectTimeOut);
    } else if (event_ == kNetEventReconnect && ++reconnectAttempts_ >= reconnectLimit_) {
        setCurEvent(kNetEventNone);
        failNotify(NetFailure::ReconnectLimit);
    }
}

void KXNetConnection::recvManage(Socket& socket) {
    if (listener_) listener_->netWaitReceive(this);
    currentReceived_ = 0;
    currentExpected_ = 0;
    if (!recvHead(socket)) return;

    const char* head = &buffer_[bufferBegin_];
    const u32 said = lengthOfPacket_ ? lengthOfPacket_(head) : listener_ ? listener_->netContentLength(head) : 0;
    const u32 whole = std::max(said, static_cast<u32>(headLength_));
    const u32 largestNode = maxReceiveSize_ == 0 ? whole : maxReceiveSize_;
    currentExpected_ = whole;
    s16 id = 0;
    for (u32 left = whole; left > 0; ++id) {
        Node node = Node::adopt(NetDataCache::memNodeWithSize(std::min(left, largestNode)));
        if (!node) errno = ENOMEM;
        if (!node || !recvNode(socket, *node)) return receiveFailed(socket);
        left -= node->getTotalSize();
        node->setId(id);
        node->setHeadLength(id == 0 ? headLength_ : s16{0});
        node->setFullCache(whole <= largestNode);
        node->setIsLastNode(left == 0);
        {
            const std::lock_guard lock(readMutex_);
            received_.push_back(std::move(node));
        }
        ++receivedNodes_;
        notify(receivedCallback_, &NetWorkListener::netReceived);
    }
    delivered_ += whole;
}

/// Leaves a whole head at the buffer's begin.
bool KXNetConnection::recvHead(Socket& socket) {
    const auto wanted = static_cast<std::size_t>(headLength_);
    while (bufferEnd_ - bufferBegin_ < wanted) {
        std::copy(buffer_.begin() + bufferBegin_, buffer_.begin() + bufferEnd_, buffer_.begin());
        bufferEnd_ -= bufferBegin_;
        bufferBegin_ = 0;
        if (!fillBuffer(socket)) {
            const bool idle = errno == EAGAIN && bufferEnd_ == 0;
            if (!idle) receiveFailed(socket);
            return false;
        }
        if (bufferEnd_ < wanted && !tryWholeHead_ && listener_) {
            const int held = listener_->netCompleteHead(this, buffer_.data(), static_cast<int>(bufferEnd_));
            bufferEnd_ = std::clamp<std::size_t>(static_cast<std::size_t>(held), bufferEnd_, wanted);
        }
    }
    return true;
}

bool KXNetConnection::fillBuffer(Socket& socket) {
    const std::size_t count = socket.receive(&buffer_[bufferEnd_], buffer_.size() - bufferEnd_);
    bufferEnd_ += count;
    return count > 0;
}

/// Fills the whole node, first with what was read ahead.
bool KXNetConnection::recvNode(Socket& socket, NetDataCache& node) {
    std::size_t missing = node.getTotalSize();
    char* place = node.pushUsedInfo(node.getTotalSize());
    while (missing > 0) {
        std::size_t count = std::min(missing, bufferEnd_ - bufferBegin_);
        if (count > 0) {
            std::memcpy(place, &buffer_[bufferBegin_], count);
            bufferBegin_ += count;
        } else if (missing >= kWorthOwnRead) {
            count = socket.receive(place, missing);
            if (count == 0) return false;
        } else {
            bufferBegin_ = bufferEnd_ = 0;
            if (!fillBuffer(socket)) return false;
        }
        place += count;
        missing -= count;
        currentReceived_ += static_cast<u32>(count);
    }
    return true;
}

void KXNetConnection::receiveFailed(Socket& socket) {
    const int error = errno;
    if (socket.isShutDown()) return;  // by the owner
    ConnectionManage::setErrorMsg(error == 0 ? "closed by the peer" : std::strerror(error));
    if (reconnectLimit_ > 0 && (!reconnectOnlyWithSends_ || getWirteBufQueueSize() > 0)) {
        engine::logInfo("Check exception reconnect OK!");
        setCurEvent(kNetEventReconnect);
        if (creatSocketAndSetSockOpt(&socket)) return;
    }
    failNotify(error == 0 ? NetFailure::Closed : NetFailure::Receive);
}

// The send thread.

void KXNetConnection::sendThread() {
    engine::AutoreleasePool pool;
    engine::logInfo("***************************Start send pthread!");
    while (const std::shared_ptr<Socket> socket = currentSocket()) {
        ++sendPasses;
        sendManage(*socket);
        pool.drain();
    }
    engine::logInfo("***************************End of send pthread!");
}

void KXNetConnection::sendManage(Socket& socket) {
    std::array<Node, kNodesPerSend> nodes;
    std::array<iovec, kNodesPerSend> pieces;
    std::size_t count = 0;
    {
        std::unique_lock lock(writeMutex_);
        sendWork_.wait(lock, [&] { return socket.isShutDown() || (connected_ && !sendBroken_ && !toSend_.empty()); });
        if (socket.isShutDown()) return;
        for (count = 0; count < std::min(kNodesPerSend, toSend_.size()); ++count) {
            nodes[count] = toSend_[count];
            pieces[count] = {nodes[count]->getCurReadPoint(), nodes[count]->getUsedSize()};
        }
    }
    const std::size_t sent = sendPieces(socket, pieces.data(), count);
    {
        const std::lock_guard lock(writeMutex_);
        for (std::size_t i = 0; i < sent && !toSend_.empty() && toSend_.front() == nodes[i]; ++i) toSend_.pop_front();
        sendBroken_ = sent < count && !socket.isShutDown();  // else a new link may be up already
    }
    sendWork_.notify_all();
    if (sent == count || socket.isShutDown()) return;
    failNotify(NetFailure::Send);
    engine::logWarning("Send fail");
}

/// Gives how many pieces went out whole.
std::size_t KXNetConnection::sendPieces(Socket& socket, iovec* pieces, std::size_t count) {
    std::size_t sent = 0;
    while (true) {
        while (sent < count && pieces[sent].iov_len == 0) ++sent;
        if (sent == count) return sent;
        std::size_t taken = socket.send(pieces + sent, count - sent);
        if (taken == 0) return sent;
        ownSent_ += taken;
        for (std::size_t i = sent; taken > 0; ++i) {
            const std::size_t part = std::min(taken, pieces[i].iov_len);
            pieces[i].iov_base = static_cast<char*>(pieces[i].iov_base) + part;
            pieces[i].iov_len -= part;
            taken -= part;
        }
    }
}

// The client's network without a game, for net_run.py to judge:
//
//     net_session link PORT STALL [requests | pings]    connects, sends, and tells what came until the link ended
//     net_session download FOLDER URL FILE              fetches what is missing of a file

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <future>
#include <string>
#include <thread>

#include "Classes/net/socket_controller.h"
#include "engine/base/gl_thread.h"
#include "engine/base/log.h"
#include "engine/base/object.h"
#include "engine/files/package.h"
#include "kxtek/base/md5.h"
#include "kxtek/net/http_client.h"
#include "kxtek/net/http_request.h"
#include "kxtek/net/http_response.h"
#include "kxtek/net/net_connection.h"
#include "kxtek/net/net_data_cache.h"
#include "kxtek/net/net_data_package.h"
#include "tests/classes/net/sender/every_request.h"
#include "tests/classes/net/sender/known_player.h"

namespace {

constexpr u16 kEnd = 0x7FFE;  // asks the server to close

// kEnd goes last, so the server closes after it has read the requests, and that lets the loop in
// link come to its end.
void sendEveryRequest() {
    for (const RequestCall& request : everyRequest()) request.send();
    SocketController::fileHead(kEnd, NetDataPackage::packWithAutoSize(), true);
}

int link(int port, int stallSeconds, const std::string& what) {
    const KnownPlayer player;
    const SocketController controller;
    ConnectionManage::setStallTimeOut(stallSeconds);
    SocketController::connect("127.0.0.1", port, 0xA1B2C3D4);
    // The link need not stand yet; requests made after connect wait for it.
    if (what == "requests") sendEveryRequest();
    int count = 0;
    std::string all;
    // A close result alone is not enough to stop: conn goes when getPackage finds nothing left, so
    // the last packets are still counted.
    while (SocketController::getCloseResult() <= 0 || SocketController::conn) {
        // About one ping for each turn of 16 milliseconds, once the link stands.
        if (what == "pings" && SocketController::isConnected) SocketController::Ping();
        while (const auto package = SocketController::getPackage()) {
            const NetDataCache* bytes = package->getMemNode();
            // Whole packets in the order in which they came, so the checksum printed below changes
            // with a lost, doubled or swapped one.
            all.append(bytes->getHead(), bytes->getTotalSize());
            ++count;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(16));
    }
    std::printf("%d packets, %s, close result %d\n", count, getMd5WithString(all).c_str(),
                SocketController::getCloseResult());
    // The exit code tells nothing of how the link ended; the printed line does.
    return 0;
}

int download(const std::string& folder, const std::string& url, const std::string& file) {
    struct Listener final : NHttpListener {
        void httpComplete(SimpleHttpResponse* response) override {
            std::printf("%s, status %d, %llu bytes\n", response->getSuccess() ? "success" : "failure",
                        response->getResponseCode(), static_cast<unsigned long long>(response->getRecvdSize()));
            // Lets download go on. A promise takes one value, so a second call for the same
            // request would throw.
            done.set_value();
        }
        void httpProgress(const char*, double, double) override {}
        std::promise<void> done;
    } listener;
    // Comes before the request is made, which names the file that is to be saved.
    engine::setWritableFolder(folder);
    auto request = std::make_unique<SimpleHttpRequest>();
    request->setUrl(url);
    request->setRequestType(kHttpRequestGet);
    request->setResponseSavedFile(file, true, true);
    NHttpClient* client = NHttpClient::getInstance(true);
    client->setReponseLisener(&listener);
    client->send(std::move(request));
    listener.done.get_future().wait();
    // The client has a pointer to the listener, a local of this function, so the client has to go
    // first.
    NHttpClient::destroyInstance();
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    engine::claimGLThread();
    const engine::AutoreleasePool pool;
    engine::setLogLevel(engine::LogLevel::Warning);
    const std::string mode = count > 1 ? arguments[1] : "";
    // The fourth argument of link may be left out; then it sends nothing and just listens. A
    // download needs exactly its three.
    if (mode == "link" && count >= 4)
        return link(std::atoi(arguments[2]), std::atoi(arguments[3]), count > 4 ? arguments[4] : "");
    if (mode == "download" && count == 5) return download(arguments[2], arguments[3], arguments[4]);
    std::fprintf(stderr, "see the first lines of net_session.cpp\n");
    // 2 stands for wrong arguments, apart from the 0 of a finished run.
    return 2;
}

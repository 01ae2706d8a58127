/*
 * Runs the HTTP client against a peer on this machine that plays the server byte by byte. A test
 * sends a request, answers it by hand through the peer, and then waits in Listener::next() for the
 * response, which arrives on another thread. This gives control over where a reply stops, stalls
 * or breaks off, and so over what the client reports and leaves in the file. The last two tests
 * need no connection: they check the splitting of addresses and the reading of an address out of a
 * reply.
 */
#include "kxtek/net/http_client.h"

#include <gtest/gtest.h>

#include <cerrno>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/files/package.h"
#include "kxtek/net/http_request.h"
#include "kxtek/net/http_response.h"
#include "tests/support/expect_log.h"
#include "tests/support/loopback_peer.h"
#include "tests/support/places.h"

namespace {

std::string fileContent(const std::string& path) {
    std::ifstream in(path, std::ios::binary);
    // A missing file and an empty one both read as "".
    return (std::stringstream() << in.rdbuf()).str();
}

std::string reply(const std::string& status, const std::string& body) {
    // The length lets the client see the end of the body while the connection stays open.
    return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

/// Keeps its responses for the test to wait for.
class Listener final : public NHttpListener {
  public:
    // Cancels before the mutex and the queue are gone, so that no callback reaches a listener that
    // is being destroyed.
    ~Listener() { NHttpClient::cancel(this); }

    // Comes from the client's side while the test thread sleeps in next(), hence the lock. The
    // queue takes a reference, so the response outlives this call.
    void httpComplete(SimpleHttpResponse* response) override {
        const std::lock_guard lock(mutex_);
        responses_.emplace_back(response);
        changed_.notify_all();
    }
    void httpProgress(const char*, double total, double received) override {
        const std::lock_guard lock(mutex_);
        lastTotal = total;
        lastReceived = received;
        changed_.notify_all();
    }
    // Gives the oldest response first, or null if none comes within 60 seconds.
    engine::Ref<SimpleHttpResponse> next() {
        std::unique_lock lock(mutex_);
        if (!changed_.wait_for(lock, std::chrono::seconds(60), [&] { return !responses_.empty(); })) return nullptr;
        auto response = responses_.front();
        responses_.pop_front();
        return response;
    }
    void waitForProgress(double received) {
        std::unique_lock lock(mutex_);
        // lastReceived is not reset between transfers, so this suits the first transfer that a
        // listener hears of.
        EXPECT_TRUE(changed_.wait_for(lock, std::chrono::seconds(60), [&] { return lastReceived >= received; }));
    }
    [[nodiscard]] bool heardNothing() const { return responses_.empty(); }

    double lastTotal = 0;
    double lastReceived = 0;

  private:
    std::mutex mutex_;
    std::condition_variable changed_;
    std::deque<engine::Ref<SimpleHttpResponse>> responses_;
};

class HttpClient : public testing::Test {
  protected:
    HttpClient() { engine::setWritableFolder(folder.path()); }
    // Runs before the members are destroyed, so the client is gone while the listener, the peer
    // and the folder still exist. The listener's own cancel() then finds no client.
    ~HttpClient() override { NHttpClient::destroyInstance(); }

    [[nodiscard]] std::unique_ptr<SimpleHttpRequest> request(HttpRequestType type) const {
        auto made = std::make_unique<SimpleHttpRequest>();
        made->setUrl("http://127.0.0.1/file");
        // The port is handed over separately, as the peer has a different one for each test.
        made->setRequestPort(peer.port());
        made->setRequestType(type);
        return made;
    }
    static void send(std::unique_ptr<SimpleHttpRequest> request, NHttpListener& to) {
        NHttpClient* client = NHttpClient::getInstance(true);
        // A request belongs to the listener set at the moment it is sent. Setting another one
        // later does not redirect it.
        client->setReponseLisener(&to);
        client->send(std::move(request));
    }
    /// Plays the server for one request and gives what it was asked.
    std::string answer(const std::string& bytes) {
        // Waits for a new connection. Where the client reuses the one it has, a test calls
        // receiveUntil() directly instead.
        peer.accept();
        const std::string asked = peer.receiveUntil("\r\n\r\n");
        peer.send(bytes);
        return asked;
    }

    ScratchFolder folder;
    LoopbackPeer peer;
    Listener listener;
};

TEST_F(HttpClient, JudgesTheReply) {
    // Success takes a status of 200 or 206 and a complete body: 203 fails with all its bytes, and
    // "cut" fails because 5 of 6 arrived. A HEAD reply is complete without the 5000 bytes it
    // announces. The body of the 404 does not count as received, and a connection closed without a
    // reply leaves the code at 0.
    const struct {
        const char* what;
        HttpRequestType type;
        std::string bytes;
        bool success;
        int code;
        std::string body;
        u64 received;
    } kCases[] = {
        {"whole", kHttpRequestGet, reply("200 OK", "hello"), true, 200, "hello", 5},
        {"long", kHttpRequestGet, reply("200 OK", std::string(100'000, 'x')), true, 200, std::string(100'000, 'x'),
         100'000},
        {"empty", kHttpRequestGet, reply("200 OK", ""), true, 200, "", 0},
        {"a part", kHttpRequestGet, reply("206 Partial Content", "hello"), true, 206, "hello", 5},
        {"chunked", kHttpRequestGet, "HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n5\r\nhello\r\n0\r\n\r\n",
         true, 200, "hello", 5},
        {"to the close", kHttpRequestGet, "HTTP/1.0 200 OK\r\n\r\nhello", true, 200, "hello", 5},
        {"head", kHttpRequestHead, "HTTP/1.1 200 OK\r\nContent-Length: 5000\r\n\r\n", true, 200, "", 0},
        {"cut", kHttpRequestGet, "HTTP/1.1 200 OK\r\nContent-Length: 6\r\n\r\nhello", false, 200, "hello", 5},
        {"missing", kHttpRequestGet, reply("404 Not Found", "no"), false, 404, "", 0},
        {"another good status", kHttpRequestGet, reply("203 Changed", "hello"), false, 203, "hello", 5},
        {"no HTTP", kHttpRequestGet, "", false, 0, "", 0},
    };
    for (const auto& row : kCases) {
        send(request(row.type), listener);
        answer(row.bytes);
        // For "to the close" this marks the end of the body; for "cut" and "no HTTP" it is the
        // failure itself.
        peer.close();
        const auto response = listener.next();
        ASSERT_TRUE(response) << row.what;
        EXPECT_EQ(response->getSuccess(), row.success) << row.what;
        EXPECT_EQ(response->getResponseCode(), row.code) << row.what;
        // Compares just the beginning, so an expected "" accepts whatever data there is.
        EXPECT_EQ(response->getResponseData().substr(0, row.body.size()), row.body) << row.what;
        EXPECT_EQ(response->getRecvdSize(), row.received) << row.what;
    }
}

TEST_F(HttpClient, PostsDataOrAForm) {
    auto post = request(kHttpRequestPost);
    // 7 is the length of the text, and the peer reads exactly as many bytes below.
    post->setRequestData("a=1&b=2", 7);
    send(std::move(post), listener);
    peer.accept();
    EXPECT_NE(peer.receiveUntil("\r\n\r\n").find("POST /file"), std::string::npos);
    EXPECT_EQ(peer.receive(7), "a=1&b=2");
    peer.send(reply("200 OK", ""));
    EXPECT_TRUE(listener.next()->getSuccess());

    auto form = request(kHttpRequestPost);
    form->addFormData({{FormOptValue::Name, "kind"}, {FormOptValue::Contents, "3"}});
    form->addFormData({{FormOptValue::Name, "picture"},
                       {FormOptValue::FileName, "a.png"},
                       {FormOptValue::Contents, "PNG"},
                       {FormOptValue::ContentType, "image/png"}});
    form->addFormData(std::vector<FormOptValue>(16, {FormOptValue::Name, "many"}));  // refused, with an assertion
    send(std::move(form), listener);
    // No accept() here: the form comes over the connection that the first post left open.
    const std::string head = peer.receiveUntil("\r\n\r\n");
    const std::size_t length = head.find("Content-Length: ");
    ASSERT_NE(length, std::string::npos);
    // 16 is the length of "Content-Length: ", and the number ends at the line break. The body has
    // to be read by this count, because nothing else marks its end.
    const std::string body = peer.receive(std::stoul(head.substr(length + 16)));
    for (const char* part : {"name=\"kind\"\r\n\r\n3\r\n",
                             "name=\"picture\"; filename=\"a.png\"\r\nContent-Type: image/png", "\r\n\r\nPNG\r\n"})
        EXPECT_NE(body.find(part), std::string::npos) << part << " in " << body;
    // The refused part leaves no trace, and the two parts before it are sent all the same.
    EXPECT_EQ(body.find("many"), std::string::npos);
    peer.send(reply("200 OK", ""));
    EXPECT_TRUE(listener.next()->getSuccess());
}

TEST_F(HttpClient, ResumesADownload) {
    // A 206 is appended to the file, a 200 replaces it, even with nothing, and an error page
    // leaves it alone. What arrived of a broken rest is kept for another try. The whole size is
    // the 6 bytes on disk plus the announced 5, so 11 also where the transfer fails; after a 200
    // it is the length of the reply alone.
    const struct {
        const char* what;
        std::string bytes;
        bool success;
        std::string content;
        u64 wholeSize;
    } kCases[] = {
        {"the rest", reply("206 Partial Content", "world"), true, "hello world", 11},
        {"everything, from a server without ranges", reply("200 OK", "HELLO WORLD"), true, "HELLO WORLD", 11},
        {"nothing at all", reply("200 OK", ""), true, "", 0},
        {"an error page", reply("503 Busy", "later"), false, "hello ", 11},
        {"the rest in part", "HTTP/1.1 206 OK\r\nContent-Length: 5\r\n\r\nwor", false, "hello wor", 11},
    };
    for (const auto& row : kCases) {
        // Written anew for each row, and closed at the end of the statement, so the client finds
        // exactly 6 bytes and asks for those from 6 on.
        std::ofstream(folder.path() + "pack.zip") << "hello ";
        auto download = request(kHttpRequestGet);
        download->setResponseSavedFile("pack.zip", true, true);
        send(std::move(download), listener);
        EXPECT_NE(answer(row.bytes).find("Range: bytes=6-"), std::string::npos);
        peer.close();
        const auto response = listener.next();
        EXPECT_EQ(response->getSuccess(), row.success) << row.what;
        EXPECT_EQ(fileContent(folder.path() + "pack.zip"), row.content) << row.what;
        EXPECT_EQ(response->getUrlAllSize(), row.wholeSize) << row.what;
        // A body that goes to a file is not kept in memory too.
        EXPECT_EQ(response->getResponseData(), "");
    }
}

TEST_F(HttpClient, WarnsOfATransferThatBreaksOff) {
    // Counted from here, so that earlier lines do not matter; the broken transfer adds exactly
    // one.
    const unsigned before = problemLines();
    send(request(kHttpRequestGet), listener);
    answer("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nwor");
    peer.close();
    EXPECT_FALSE(listener.next()->getSuccess());
    EXPECT_EQ(problemLines(), before + 1);
}

TEST_F(HttpClient, FailsWhenTheFileCannotTakeTheBody) {
    auto nowhere = request(kHttpRequestGet);
    nowhere->setResponseSavedFile("missing/pack.zip", false, true);
    send(std::move(nowhere), listener);
    // The peer never answers: the folder is missing, so the request fails over its file, with -1
    // in place of a status.
    auto response = listener.next();
    EXPECT_FALSE(response->getSuccess());
    EXPECT_EQ(response->getResponseCode(), -1);
    EXPECT_EQ(response->getHttpRequest()->getWriteError(), ENOENT);

    // This Linux device can be opened, but every write to it fails for lack of space. The link
    // gives it a name inside the writable folder.
    std::filesystem::create_symlink("/dev/full", folder.path() + "full");
    // A small body can wait in a buffer, so its error shows only when the file is flushed or
    // closed; a large one fails during the transfer.
    for (const std::size_t size : {10u, 100'000u}) {
        auto full = request(kHttpRequestGet);
        full->setResponseSavedFile("full", false, true);
        send(std::move(full), listener);
        answer(reply("200 OK", std::string(size, 'x')));
        response = listener.next();
        EXPECT_FALSE(response->getSuccess()) << size;
        EXPECT_EQ(response->getHttpRequest()->getWriteError(), ENOSPC) << size;
    }
}

// A host could fill the disk.
TEST_F(HttpClient, EndsATransferThatGrowsBeyondItsLimit) {
    constexpr std::size_t kMiB = 1 << 20;
    const std::string endless = "HTTP/1.1 200 OK\r\n\r\n" + std::string(2 * kMiB, 'x');  // and no end
    // Without a file, the limit lies between 1 and 2 MiB, and the data received up to then stays
    // in the response.
    send(request(kHttpRequestGet), listener);
    answer(endless);
    auto response = listener.next();
    EXPECT_FALSE(response->getSuccess());
    EXPECT_GE(response->getResponseData().size(), kMiB);
    EXPECT_LT(response->getResponseData().size(), 2 * kMiB);

    auto download = request(kHttpRequestGet);
    download->setResponseSavedFile("pack.zip", false, true);
    download->setMaxFileSize(50'000);
    send(std::move(download), listener);
    answer(endless);
    EXPECT_FALSE(listener.next()->getSuccess());
    // Nothing is left on disk of a download that went over its limit of 50,000.
    EXPECT_EQ(fileContent(folder.path() + "pack.zip"), "");
}

TEST_F(HttpClient, StopsOnlyTheTransferUnderWay) {
    NHttpClient* client = NHttpClient::getInstance(true);
    // With nothing under way there is no address to give back.
    EXPECT_EQ(client->stopCurrentRequest(), "");
    // Both are queued before the first is answered, so the second is waiting when the first is
    // stopped.
    for (const char* const name : {"a.zip", "b.zip"}) {
        auto download = request(kHttpRequestGet);
        download->setResponseSavedFile(name, false, true);
        send(std::move(download), listener);
    }
    answer("HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nhello");
    // Makes sure that the transfer has begun; stopping too early could find nothing under way.
    listener.waitForProgress(5);
    EXPECT_EQ(listener.lastTotal, 10);
    EXPECT_EQ(client->stopCurrentRequest(), "http://127.0.0.1/file");
    EXPECT_FALSE(listener.next()->getSuccess());
    // The second download arrives on a connection of its own and is not touched by the stop.
    answer(reply("200 OK", "hello"));
    EXPECT_TRUE(listener.next()->getSuccess());
    EXPECT_GT(client->getDownloadSpeed(), 0);
}

TEST_F(HttpClient, AnswersDontWaitBehindAFile) {
    Listener other;
    auto download = request(kHttpRequestGet);
    download->setResponseSavedFile("pack.zip", false, true);
    send(std::move(download), listener);
    answer("HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nhello");
    // From here the download hangs at 5 of 10 bytes until the peer sends the rest.
    listener.waitForProgress(5);
    LoopbackPeer server;
    auto question = request(kHttpRequestGet);
    // A second peer takes the question, since the first is still busy with the download.
    question->setRequestPort(server.port());
    send(std::move(question), other);
    server.accept();
    server.receiveUntil("\r\n\r\n");
    server.send(reply("200 OK", "at once"));
    const auto response = other.next();
    ASSERT_TRUE(response);
    EXPECT_EQ(response->getResponseData(), "at once");
    // The question was answered first, although it was sent second.
    EXPECT_TRUE(listener.heardNothing());
    peer.send("world");
    EXPECT_TRUE(listener.next()->getSuccess());
    EXPECT_EQ(fileContent(folder.path() + "pack.zip"), "helloworld");
}

TEST_F(HttpClient, GivesUpWhenNothingFlows) {
    // One second without data is enough. The peer keeps the connection open, so nothing but this
    // limit can end the transfer.
    NHttpClient::getInstance(true)->setNoFlowTimeout(1);
    send(request(kHttpRequestGet), listener);
    answer("HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nhello");
    EXPECT_FALSE(listener.next()->getSuccess());
}

TEST_F(HttpClient, ARequestKeepsItsListenerUntilThatCancels) {
    Listener second;
    {
        // Lives just for this block: its destructor cancels the second transfer halfway, and the
        // request of the listener "second" still has to be served.
        Listener third;
        send(request(kHttpRequestGet), listener);
        send(request(kHttpRequestGet), third);
        send(request(kHttpRequestGet), second);
        answer(reply("200 OK", "one"));
        EXPECT_EQ(listener.next()->getResponseData(), "one");
        peer.receiveUntil("\r\n\r\n");  // the same connection serves the next request
        peer.send("HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nhello");
        third.waitForProgress(5);
    }
    // The cancelled transfer gave up its connection, so the next request comes over a new one.
    answer(reply("200 OK", "three"));
    EXPECT_EQ(second.next()->getResponseData(), "three");
    send(request(kHttpRequestGet), listener);
    NHttpClient::destroyInstance();  // in the middle of it
    // Destroying the client drops the request without telling its listener, and getInstance(false)
    // does not make a new client.
    EXPECT_TRUE(listener.heardNothing());
    EXPECT_EQ(NHttpClient::getInstance(false), nullptr);
}

TEST(HttpRequest, TakesThePortOutOfAnAddress) {
    // The port is cut out of the address only if it is a number that fits 16 bits: 70000 does not,
    // and such an address stays as it was. A colon in the path is no port, and 0 means that none
    // was given.
    const struct {
        const char* text;
        const char* url;
        u16 port;
    } kCases[] = {
        {"http://a.example:8080/list?x=1", "http://a.example/list?x=1", 8080},
        {"http://a.example:40000", "http://a.example", 40000},
        {"https://a.example/list", "https://a.example/list", 0},
        {"http://a.example/12:30", "http://a.example/12:30", 0},
        {"http://a.example:port/", "http://a.example:port/", 0},
        {"http://a.example:70000/", "http://a.example:70000/", 0},
        {"http://a.example:/", "http://a.example:/", 0},
        {"", "", 0},
    };
    for (const auto& row : kCases) {
        SimpleHttpRequest request;
        request.parseURL(row.text);
        EXPECT_EQ(request.getUrl(), row.url);
        EXPECT_EQ(request.getRequestPort(), row.port) << row.text;
    }
}

TEST(HttpResponse, NamesTheCallersAddress) {
    // The address begins after the "[" and runs to the "]", or to the end of the text where that
    // is missing. A space inside the brackets makes it invalid, and without a "[" there is none.
    const struct {
        const char* body;
        const char* address;
    } kCases[] = {
        {"you are [10.1.2.3], hello", "10.1.2.3"}, {"[10.1.2.3 ]", ""}, {"10.1.2.3", ""}, {"", ""}, {"[10.1", "10.1"},
    };
    for (const auto& row : kCases) {
        // The response can stand without a request, as only its data is read here.
        const auto response = engine::Ref<SimpleHttpResponse>::adopt(new SimpleHttpResponse(nullptr));
        response->addResponseData(row.body, std::strlen(row.body));
        EXPECT_EQ(NHttpClient::convertResponseToIpFromVerifyIp(*response), row.address) << row.body;
    }
}

}  // namespace

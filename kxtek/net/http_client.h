#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

#include "kxtek/base/int_types.h"
#include "kxtek/base/locks.h"

class SimpleHttpRequest;
class SimpleHttpResponse;

/// Hears what becomes of its requests, on the client's worker threads, one call at a time. Calls NHttpClient::cancel
/// before it dies.
class NHttpListener {
  public:
    /// The response lives for the call; to keep it, retain it.
    virtual void httpComplete(SimpleHttpResponse* response) = 0;
    /// Bytes of this transfer; a total of 0 means that the server didn't say.
    virtual void httpProgress(const char* url, double total, double received) = 0;

  protected:
    ~NHttpListener() = default;
};

/// Runs HTTP requests one after another on a worker thread, and those that write a file on a second one: no answer
/// waits behind a large download. Any thread may call it.
///
/// Listener and time-outs are set before a request is sent and then belong to it: what another user sets later
/// changes nothing for it.
class NHttpClient {
  public:
    /// Null when there is none and none is to be made.
    [[nodiscard]] static NHttpClient* getInstance(bool create = true);
    /// Ends the transfer under way and forgets all requests; nobody is told. Not from a listener's call.
    static void destroyInstance();
    ~NHttpClient();
    NHttpClient(const NHttpClient&) = delete;
    NHttpClient& operator=(const NHttpClient&) = delete;

    void setReponseLisener(NHttpListener* listener);
    void setConnectTimeout(int seconds) { connectTimeout_ = seconds; }  // 15 at first
    /// How long the received bytes may stand still; 60 at first.
    void setNoFlowTimeout(int seconds) { noFlowTimeout_ = seconds; }
    void send(std::unique_ptr<SimpleHttpRequest> request);
    /// For a listener of its own, whichever is set: threads that send at once don't mix up theirs.
    void send(std::unique_ptr<SimpleHttpRequest> request, NHttpListener* listener);

    /// Drops the listener's requests, and waits until the one under way has left its file and its listener. Fine
    /// without a client, and from the listener's own calls.
    static void cancel(NHttpListener* listener);
    /// Of the file under way, or the last one, in bytes a second.
    [[nodiscard]] double getDownloadSpeed() const { return files_.speed; }

    // Only kept: nothing in the game calls these.
    [[nodiscard]] int getConnectTimeout() const { return connectTimeout_; }
    /// Makes the request under way fail, a file's before any other, and gives its address; empty when there is none.
    std::string stopCurrentRequest();
    /// Whether all listeners have heard the end of their requests.
    [[nodiscard]] bool isIdle();
    /// Asks a page that names the caller's address in square brackets; without an argument the one set last.
    void send_requestMyIp(const std::string& page = {});
    void setMyIpPage(const std::string& page) { myIpPage_ = page; }
    /// The address in such a reply; empty when there is none.
    [[nodiscard]] static std::string convertResponseToIpFromVerifyIp(const SimpleHttpResponse& response);

  private:
    struct Job;
    /// Its thread and its transfers.
    struct Worker {
        Worker();
        ~Worker();

        void* const multi;                      // libcurl's; keeps connections open from one request to the next
        std::deque<std::unique_ptr<Job>> jobs;  // the one under way stays in front
        bool underWay = false;
        u32 finished = 0;
        std::atomic<double> speed = 0;
        std::thread thread;
    };

    NHttpClient();
    void end();
    void forget(const NHttpListener* listener);
    static u32 dropJobs(const Worker& worker, const NHttpListener* listener);
    static void dropJob(Job& job);
    void work(Worker& worker);
    void process(Worker& worker, Job& job);

    ReentrantLock calling_;  // held while a listener is called; taken before mutex_
    std::mutex mutex_;
    std::condition_variable changed_;
    bool quit_ = false;
    NHttpListener* listener_ = nullptr;
    std::atomic<int> connectTimeout_ = 15;
    std::atomic<int> noFlowTimeout_ = 60;
    std::string myIpPage_;
    Worker answers_;
    Worker files_;
};

/*
 * Runs queued HTTP requests on two worker threads and reports to the listener of each job. send()
 * appends a job under mutex_ and wakes the workers through changed_; work() takes the front job,
 * lets process() run it without mutex_, and removes it only afterwards. calling_ is held from the
 * check of a job's listener to the end of the call, so once another thread has cleared the
 * listener under that lock, the job no longer calls it.
 */
#include "kxtek/net/http_client.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/object.h"
#include "kxtek/net/http_request.h"
#include "kxtek/net/http_response.h"
#include "kxtek/net/http_transfer.h"

namespace {
std::mutex instanceMutex;
std::unique_ptr<NHttpClient> instance;
}  // namespace

struct NHttpClient::Job {
    std::unique_ptr<SimpleHttpRequest> request;
    const std::string url;
    const HttpLimits limits;
    NHttpListener* listener;  // guarded by the calling lock
    std::atomic<bool> stopped = false;
};

NHttpClient* NHttpClient::getInstance(bool create) {
    const std::lock_guard lock(instanceMutex);
    if (!instance && create) instance.reset(new NHttpClient);
    return instance.get();
}

void NHttpClient::destroyInstance() {
    NHttpClient* client = getInstance(/*create=*/false);
    if (!client) return;
    client->end();  // first: until then a listener may still ask for the instance
    // Declared before the lock and so destroyed after it is released: the client's destructor runs
    // without instanceMutex.
    std::unique_ptr<NHttpClient> ended;
    const std::lock_guard lock(instanceMutex);
    ended.swap(instance);
}

NHttpClient::Worker::Worker() : multi((curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init())) {}
NHttpClient::Worker::~Worker() { curl_multi_cleanup(multi); }

NHttpClient::NHttpClient() {
    for (Worker* const worker : {&answers_, &files_})
        worker->thread = std::thread(&NHttpClient::work, this, std::ref(*worker));
}

NHttpClient::~NHttpClient() { end(); }

// Runs twice when the instance is destroyed, here and from the destructor; the second time no
// thread is joinable. A worker must not call it, as it can't join itself.
void NHttpClient::end() {
    {
        const std::lock_guard calling(calling_);
        const std::lock_guard lock(mutex_);
        // Set under mutex_, or a worker that has just tested its condition could miss the
        // notification and sleep on.
        quit_ = true;
        for (const Worker* const worker : {&answers_, &files_})
            for (const auto& job : worker->jobs) dropJob(*job);
    }
    changed_.notify_all();
    for (Worker* const worker : {&answers_, &files_}) {
        // A worker in the middle of a transfer sleeps in libcurl's poll and not on changed_.
        curl_multi_wakeup(worker->multi);
        if (worker->thread.joinable()) worker->thread.join();
    }
}

// Callers hold calling_, because process() reads the listener under it.
void NHttpClient::dropJob(Job& job) {
    job.listener = nullptr;
    job.stopped = true;
}

void NHttpClient::setReponseLisener(NHttpListener* listener) {
    const std::lock_guard lock(mutex_);
    listener_ = listener;
}

void NHttpClient::send(std::unique_ptr<SimpleHttpRequest> request) {
    std::unique_lock lock(mutex_);
    NHttpListener* const listener = listener_;
    // The other send() locks mutex_ again, which a std::mutex doesn't allow while it is held.
    lock.unlock();
    send(std::move(request), listener);
}

void NHttpClient::send(std::unique_ptr<SimpleHttpRequest> request, NHttpListener* listener) {
    if (!request) return;
    {
        const std::lock_guard lock(mutex_);
        if (quit_) return;
        // Copied before the request is moved into the job; process() moves it on into the
        // response, and progress calls still need the address.
        const std::string url = request->getUrl();
        Worker& worker = request->writesFile() ? files_ : answers_;
        worker.jobs.emplace_back(new Job{std::move(request), url, {connectTimeout_, noFlowTimeout_}, listener});
    }
    changed_.notify_all();
}

void NHttpClient::cancel(NHttpListener* listener) {
    if (NHttpClient* client = getInstance(/*create=*/false)) client->forget(listener);
}

// Clears the listener from its jobs, then waits until each worker's count of finished jobs shows
// that none of them is running. With 7 finished and the listener's job under way it waits for 8;
// with its jobs only queued, 7 is enough and the wait ends at once.
void NHttpClient::forget(const NHttpListener* listener) {
    u32 answers = 0;
    u32 files = 0;
    {
        const std::lock_guard calling(calling_);
        const std::lock_guard lock(mutex_);
        if (listener_ == listener) listener_ = nullptr;
        answers = dropJobs(answers_, listener);
        files = dropJobs(files_, listener);
    }
    for (const Worker* const worker : {&answers_, &files_}) curl_multi_wakeup(worker->multi);
    const std::thread::id caller = std::this_thread::get_id();
    // On a worker's thread the wait could be for the very job whose listener is calling, and that
    // one finishes only after the call returns.
    if (caller == answers_.thread.get_id() || caller == files_.thread.get_id()) return;
    // Its file may be opened again at once: the transfer must have left it.
    std::unique_lock lock(mutex_);
    // The comparison is not for equality, since a worker may finish further jobs before this
    // thread wakes.
    changed_.wait(lock, [&] { return answers_.finished >= answers && files_.finished >= files; });
}

/// Returns how many jobs the worker has finished when none of them is under way any more.
u32 NHttpClient::dropJobs(const Worker& worker, const NHttpListener* listener) {
    u32 finished = worker.finished;
    for (const auto& job : worker.jobs) {
        if (job->listener != listener) continue;
        dropJob(*job);
        // Dropped jobs that still wait stay in the queue; work() takes them in turn, and the first
        // step of their transfer ends them before any data flows.
        if (worker.underWay && job == worker.jobs.front()) ++finished;
    }
    return finished;
}

// Unlike cancel(), this leaves the listener in place, so it still gets its httpComplete.
std::string NHttpClient::stopCurrentRequest() {
    const std::lock_guard lock(mutex_);
    for (const Worker* const worker : {&files_, &answers_}) {
        if (!worker->underWay) continue;
        worker->jobs.front()->stopped = true;
        curl_multi_wakeup(worker->multi);
        return worker->jobs.front()->url;
    }
    return {};
}

bool NHttpClient::isIdle() {
    const std::lock_guard lock(mutex_);
    return answers_.jobs.empty() && files_.jobs.empty();
}

void NHttpClient::work(Worker& worker) {
    engine::AutoreleasePool pool;
    std::unique_lock lock(mutex_);
    while (true) {
        changed_.wait(lock, [&] { return quit_ || !worker.jobs.empty(); });
        if (quit_) break;
        worker.underWay = true;
        // The reference stays good without the lock: other threads only append, and this one alone
        // removes jobs.
        Job& job = *worker.jobs.front();
        lock.unlock();
        process(worker, job);
        pool.drain();
        lock.lock();
        worker.underWay = false;
        worker.jobs.pop_front();
        ++worker.finished;
        changed_.notify_all();
    }
    engine::logInfo("///////////////==exit http pthread==////////////////");
}

void NHttpClient::process(Worker& worker, Job& job) {
    const auto response = engine::Ref<SimpleHttpResponse>::adopt(new SimpleHttpResponse(std::move(job.request)));
    HttpTransfer transfer(worker.multi, *response, job.limits);
    u64 told = 0;
    transfer.run([&] {
        worker.speed = transfer.speed();
        // The step also runs when nothing has arrived, so the listener is told only when the count
        // has changed.
        if (response->getRecvdSize() != told) {
            told = response->getRecvdSize();
            const std::lock_guard calling(calling_);
            if (job.listener)
                job.listener->httpProgress(job.url.c_str(), static_cast<double>(transfer.announcedSize()),
                                           static_cast<double>(told));
        }
        return !job.stopped;
    });
    const std::lock_guard calling(calling_);
    if (job.listener) job.listener->httpComplete(response.get());
}

void NHttpClient::send_requestMyIp(const std::string& page) {
    auto request = std::make_unique<SimpleHttpRequest>();
    request->setRequestType(kHttpRequestGet);
    request->setUrl(page.empty() ? myIpPage_ : page);
    send(std::move(request));
}

std::string NHttpClient::convertResponseToIpFromVerifyIp(const SimpleHttpResponse& response) {
    const std::string& body = response.getResponseData();
    const std::size_t bracket = body.find('[');
    if (bracket == std::string::npos) return {};
    const std::size_t end = body.find_first_not_of("0123456789.", bracket + 1);
    if (end != std::string::npos && body[end] != ']') return {};
    // For "x[12.5]y" bracket is 1 and end is 6, so 4 characters from index 2 give "12.5". When the
    // text stops without a closing bracket, end is npos and substr takes all that is left.
    return body.substr(bracket + 1, end - bracket - 1);
}

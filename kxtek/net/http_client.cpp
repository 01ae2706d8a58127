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
    std::unique_ptr<NHttpClient> ended;
    const std::lock_guard lock(instanceMutex);
    ended.swap(instance);
}

NHttpClient::NHttpClient() : multi_((curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init())) {
    worker_ = std::thread(&NHttpClient::work, this);
}

NHttpClient::~NHttpClient() {
    end();
    curl_multi_cleanup(multi_);
}

void NHttpClient::end() {
    {
        const std::lock_guard calling(calling_);
        const std::lock_guard lock(mutex_);
        quit_ = true;
        for (const auto& job : jobs_) dropJob(*job);
    }
    changed_.notify_all();
    curl_multi_wakeup(multi_);
    if (worker_.joinable()) worker_.join();
}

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
    lock.unlock();
    send(std::move(request), listener);
}

void NHttpClient::send(std::unique_ptr<SimpleHttpRequest> request, NHttpListener* listener) {
    if (!request) return;
    {
        const std::lock_guard lock(mutex_);
        if (quit_) return;
        const std::string url = request->getUrl();
        jobs_.emplace_back(new Job{std::move(request), url, {connectTimeout_, noFlowTimeout_}, listener});
    }
    changed_.notify_all();
}

void NHttpClient::cancel(NHttpListener* listener) {
    if (NHttpClient* client = getInstance(/*create=*/false)) client->forget(listener);
}

void NHttpClient::forget(const NHttpListener* listener) {
    u32 waitFor = 0;
    {
        const std::lock_guard calling(calling_);
        const std::lock_guard lock(mutex_);
        if (listener_ == listener) listener_ = nullptr;
        waitFor = finished_;
        for (const auto& job : jobs_) {
            if (job->listener != listener) continue;
            dropJob(*job);
            if (underWay_ && job == jobs_.front()) ++waitFor;
        }
    }
    if (std::this_thread::get_id() == worker_.get_id()) return;
    curl_multi_wakeup(multi_);
    // Its file may be opened again at once: the transfer must have left it.
    std::unique_lock lock(mutex_);
    changed_.wait(lock, [&] { return finished_ >= waitFor; });
}

std::string NHttpClient::stopCurrentRequest() {
    const std::lock_guard lock(mutex_);
    if (!underWay_) return {};
    jobs_.front()->stopped = true;
    curl_multi_wakeup(multi_);
    return jobs_.front()->url;
}

bool NHttpClient::isIdle() {
    const std::lock_guard lock(mutex_);
    return jobs_.empty();
}

void NHttpClient::work() {
    engine::AutoreleasePool pool;
    std::unique_lock lock(mutex_);
    while (true) {
        changed_.wait(lock, [&] { return quit_ || !jobs_.empty(); });
        if (quit_) break;
        underWay_ = true;
        Job& job = *jobs_.front();
        lock.unlock();
        process(job);
        pool.drain();
        lock.lock();
        underWay_ = false;
        jobs_.pop_front();
        ++finished_;
        changed_.notify_all();
    }
    engine::logInfo("///////////////==exit http pthread==////////////////");
}

void NHttpClient::process(Job& job) {
    const auto response = engine::Ref<SimpleHttpResponse>::adopt(new SimpleHttpResponse(std::move(job.request)));
    HttpTransfer transfer(multi_, *response, job.limits);
    u64 told = 0;
    transfer.run([&] {
        speed_ = transfer.speed();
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
    return body.substr(bracket + 1, end - bracket - 1);
}

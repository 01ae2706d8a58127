/*
 * Carries out one request with libcurl and fills in its response. run() sets the options through
 * prepare(), lets perform() drive the transfer, then records status and sizes and closes the file.
 * While libcurl works it calls writeBody, which hands the bytes through takeBody to the file or
 * the response. The caller's step function runs between the rounds and ends the transfer by
 * returning false.
 */
#include "kxtek/net/http_transfer.h"

#include <chrono>

#include "engine/base/log.h"
#include "engine/base/message_box.h"

namespace {

constexpr char kSource[] = "kxtek/KXNHttpClient";
constexpr std::size_t kMostFormOptions = 15;
constexpr long kReadSize = 256 * 1024;
constexpr int kStepMilliseconds = 1000;

template <class Value>
bool set(CURL* handle, CURLoption option, Value value) {
    // curl_easy_setopt is variadic and converts nothing, so callers must pass the exact type of
    // the option, such as 1L for a long.
    return curl_easy_setopt(handle, option, value) == CURLE_OK;
}

u64 number(CURL* handle, CURLINFO info) {
    curl_off_t value = 0;
    curl_easy_getinfo(handle, info, &value);
    // libcurl gives -1 for a length that the server didn't tell; here it becomes 0.
    return value < 0 ? 0 : static_cast<u64>(value);
}

int statusOf(CURL* handle) {
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    return static_cast<int>(status);
}

bool isGood(int status) { return status == 200 || status == 206; }

bool addOption(curl_mimepart* part, const FormOptValue& value) {
    const char* text = value.text.c_str();
    switch (value.option) {
        case FormOptValue::Name:
            return curl_mime_name(part, text) == CURLE_OK;
        case FormOptValue::Contents:
            return curl_mime_data(part, text, value.text.size()) == CURLE_OK;
        case FormOptValue::ContentType:
            return curl_mime_type(part, text) == CURLE_OK;
        case FormOptValue::File:
            return curl_mime_filedata(part, text) == CURLE_OK;
        case FormOptValue::FileName:
            return curl_mime_filename(part, text) == CURLE_OK;
    }
    return false;
}

}  // namespace

HttpTransfer::HttpTransfer(CURLM* multi, SimpleHttpResponse& response, const HttpLimits& limits)
    : multi_(multi),
      handle_(curl_easy_init()),
      response_(response),
      request_(*response.getHttpRequest()),
      limits_(limits) {}

HttpTransfer::~HttpTransfer() {
    curl_mime_free(form_);
    curl_easy_cleanup(handle_);
}

void HttpTransfer::run(const std::function<bool()>& step) {
    // If this fails nothing was asked, and the response keeps its first code of -1.
    bool succeeded = handle_ && !request_.isWriteFileMissing() && prepare();
    if (succeeded) {
        // A 200 reply with an empty body never reaches writeBody, so the old part of a resumed
        // file has to be emptied here.
        succeeded = perform(step) && isGood(statusOf(handle_)) && restartIfWhole();
        response_.setResponseCode(statusOf(handle_));
        response_.setHeadSize(number(handle_, CURLINFO_HEADER_SIZE));
        // A file that had 1000 bytes and a reply announcing 500 more give 1500. After a restart
        // the range is 0, so nothing is counted twice.
        response_.setUrlAllSize(request_.getRequestRange() + announcedSize());
    }
    // closeWriteFile() stands first because it must run after a failed transfer too.
    response_.setSuccess(request_.closeWriteFile() && succeeded);
}

bool HttpTransfer::prepare() {
    const bool follows = request_.getRequestType() == kHttpRequestHead || request_.getRequestType() == kHttpRequestGet;
    // For a file that has 1000 bytes this is "1000-": from byte 1000 to the end.
    const std::string range = std::to_string(request_.getRequestRange()) + "-";
    const std::string& data = request_.getRequestData();
    // NOSIGNAL keeps libcurl from using signals, which don't suit a program with several threads.
    // FAILONERROR makes a status of 400 or more a failed transfer.
    bool ready = set(handle_, CURLOPT_NOSIGNAL, 1L) && set(handle_, CURLOPT_QUICK_EXIT, 1L) &&
                 set(handle_, CURLOPT_PROTOCOLS_STR, "http,https") && set(handle_, CURLOPT_FAILONERROR, 1L) &&
                 set(handle_, CURLOPT_CONNECTTIMEOUT, static_cast<long>(limits_.connect)) &&
                 set(handle_, CURLOPT_URL, request_.getUrl().c_str()) &&
                 set(handle_, CURLOPT_WRITEFUNCTION, &HttpTransfer::writeBody) && set(handle_, CURLOPT_WRITEDATA, this);
    if (request_.getRequestPort() > 0)
        ready = ready && set(handle_, CURLOPT_PORT, static_cast<long>(request_.getRequestPort()));
    if (request_.getWriteFile()) ready = ready && set(handle_, CURLOPT_BUFFERSIZE, kReadSize);
    if (follows) ready = ready && set(handle_, CURLOPT_FOLLOWLOCATION, 1L) && set(handle_, CURLOPT_MAXREDIRS, 5L);
    if (follows && request_.getRequestRange() > 0) ready = ready && set(handle_, CURLOPT_RANGE, range.c_str());
    if (request_.getRequestType() == kHttpRequestHead) ready = ready && set(handle_, CURLOPT_NOBODY, 1L);
    if (request_.getRequestType() == kHttpRequestPost) {
        // libcurl keeps only the pointer to these fields; the string belongs to the request, which
        // outlives the transfer. The size is passed because the data may contain zero bytes.
        ready = ready && set(handle_, CURLOPT_POST, 1L) && set(handle_, CURLOPT_POSTFIELDS, data.data()) &&
                set(handle_, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(data.size())) &&
                addForm(request_.getFormOptValues());
    }
    return ready;
}

bool HttpTransfer::addForm(const std::vector<std::vector<FormOptValue>>& groups) {
    if (groups.empty()) return true;
    form_ = curl_mime_init(handle_);
    for (const std::vector<FormOptValue>& group : groups) {
        // A group of 16 properties is reported and left out, while the other parts are still sent.
        if (group.size() > kMostFormOptions) {
            engine::assertionFailed(kSource, __func__, __LINE__);
            continue;
        }
        curl_mimepart* part = curl_mime_addpart(form_);
        for (const FormOptValue& value : group)
            if (!addOption(part, value)) return false;
    }
    // Set after the plain POST fields, so that the form takes their place.
    return set(handle_, CURLOPT_MIMEPOST, form_);
}

bool HttpTransfer::perform(const std::function<bool()>& step) {
    using std::chrono::steady_clock;
    if (curl_multi_add_handle(multi_, handle_) != CURLM_OK) return false;
    auto lastFlow = steady_clock::now();
    u64 known = 0;
    bool goesOn = step();  // it may have been stopped while it waited
    int running = 1;
    while (goesOn) {
        curl_multi_perform(multi_, &running);
        if (received_ != known) lastFlow = steady_clock::now();
        known = received_;
        // Only body bytes count as flow, and connecting is part of the wait. With a limit of 60
        // and the last bytes at second 20, the transfer ends in the first round from second 80 on;
        // a limit of 0 turns this off.
        const bool stalled =
            limits_.noFlow > 0 && steady_clock::now() - lastFlow >= std::chrono::seconds(limits_.noFlow);
        // step() comes first so that it also runs in the last round and sees the final byte count.
        goesOn = step() && !stalled && running > 0;
        // Sleeps until there is traffic, a curl_multi_wakeup or a second has passed, so the stall
        // check goes on without traffic.
        if (goesOn) curl_multi_poll(multi_, nullptr, 0, kStepMilliseconds, nullptr);
    }
    int left = 0;
    // There is no message when the transfer was stopped early, which counts as failed. It must be
    // read before the handle is removed, as it doesn't survive that.
    const CURLMsg* message = curl_multi_info_read(multi_, &left);
    const bool transferred = message && message->data.result == CURLE_OK;
    if (message && !transferred)
        engine::logWarning("HTTP transfer failed: %s", curl_easy_strerror(message->data.result));
    curl_multi_remove_handle(multi_, handle_);
    return transferred;
}

u64 HttpTransfer::announcedSize() const { return number(handle_, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T); }

double HttpTransfer::speed() const { return static_cast<double>(number(handle_, CURLINFO_SPEED_DOWNLOAD_T)); }

std::size_t HttpTransfer::writeBody(char* bytes, std::size_t, std::size_t size, void* transfer) {
    return static_cast<HttpTransfer*>(transfer)->takeBody(bytes, size) ? size : 0;  // less ends the transfer
}

bool HttpTransfer::takeBody(const char* bytes, std::size_t size) {
    received_ += size;
    response_.setRecvdSize(received_);
    // With any other status the body goes into the response, so an error page can't get into the
    // file.
    if (request_.getWriteFile() && isGood(statusOf(handle_))) return writeToFile(bytes, size);
    // Tested before the bytes are added, so the body may pass the limit by one block: at 1,048,000
    // bytes another 16,384 are still taken, and the next block is refused.
    if (response_.getResponseData().size() >= SimpleHttpRequest::kMaxBodySize) return false;
    response_.addResponseData(bytes, size);
    return true;
}

bool HttpTransfer::writeToFile(const char* bytes, std::size_t size) {
    if (!restartIfWhole()) return false;
    // received_ already includes these bytes. With 1000 in the file and a limit of 1500, a total
    // of 500 received is written and 501 empties the file.
    if (request_.getRequestRange() + received_ <= request_.getMaxFileSize()) return request_.write(bytes, size);
    engine::logWarning("more than was promised: %s", request_.getSavedFile().c_str());
    request_.restartWriteFile();
    return false;
}

/// A server without ranges sends everything again: the part that is there must not stay before it.
bool HttpTransfer::restartIfWhole() {
    // restartWriteFile() sets the range to 0, so later blocks of the same reply don't empty the
    // file again.
    return statusOf(handle_) != 200 || request_.getRequestRange() == 0 || request_.restartWriteFile();
}

/*
 * Fetches a list of files strictly one after another. requestNext sends the request for the file
 * at current_, and httpComplete either advances current_ and requests the next or stops in Failed.
 * Since current_ stays where it was, start then repeats the same file. setFiles has to supply the
 * list first.
 */
#include "Classes/download/file_fetcher.h"

#include <algorithm>

#include "Classes/download/pack_files.h"
#include "engine/base/log.h"
#include "kxtek/files/file_control.h"
#include "kxtek/net/http_request.h"
#include "kxtek/net/http_response.h"

namespace {
constexpr u64 kMostOfAny = 16 << 20;
constexpr int kWholeFile = 200;  // an HTTP status
}  // namespace

void FileFetcher::setFiles(std::vector<File> files) {
    NHttpClient::cancel(this);
    files_ = std::move(files);
    current_ = 0;
    s64 there = 0;
    for (const File& file : files_)
        if (file.size != kAny) there += std::max<s64>(sizeOnDisk(file.name), 0);
    fetched_ = there;
    writeError_ = 0;
    state_ = State::Idle;
}

void FileFetcher::start() {
    if (state_ == State::Running) return;
    state_ = State::Running;
    requestNext();
}

void FileFetcher::retryWhenDue(float dt) {
    constexpr float kRetryDelay = 1;
    // The time grows only in Failed, since the first test cuts the second off. With frames of 0.4
    // s the third call reaches 1.2 and starts.
    if (state_ != State::Failed || (retryTime_ += dt) < kRetryDelay) return;
    retryTime_ = 0;
    start();
}

int FileFetcher::secondsFor(u64 bytes) {
    constexpr int kUnknownTime = 1860;
    const NHttpClient* const client = NHttpClient::getInstance(/*create=*/false);
    const double speed = client ? client->getDownloadSpeed() : 0;
    return speed > 0 ? static_cast<int>(std::min<double>(static_cast<double>(bytes) / speed, INT32_MAX)) : kUnknownTime;
}

void FileFetcher::requestNext() {
    if (current_ == files_.size()) {
        state_ = State::Finished;
        return;
    }
    const File& file = files_[current_];
    engine::logInfo("HttpRequest download ====================================== %s", file.name.c_str());
    auto request = std::make_unique<SimpleHttpRequest>();
    request->setUrl(file.url);
    request->setRequestPort(file.port);
    request->setRequestType(kHttpRequestGet);
    request->setResponseSavedFile(file.name, file.size != kAny, /*open=*/true);
    request->setMaxFileSize(file.size != kAny ? static_cast<u64>(file.size) : kMostOfAny);
    resumed_ = request->getRequestRange();
    // fetched_ already includes the part of this file on the disk. With 100 bytes of finished
    // files and 40 of this one, 140 - 40 leaves 100.
    before_ = fetched_ - resumed_;
    NHttpClient::getInstance()->send(std::move(request), this);
}

// Progress never exceeds the promised size: with 40 of 100 bytes resumed and all 100 sent again,
// min(100, 140) counts 100.
void FileFetcher::httpProgress(const char*, double, double received) {
    const s64 size = files_[current_].size;
    // A server without ranges sends again what is there already.
    if (size != kAny) fetched_ = before_ + std::min(size, resumed_ + static_cast<s64>(received));
}

void FileFetcher::httpComplete(SimpleHttpResponse* response) {
    const File& file = files_[current_];
    bool came = response->getSuccess();
    if (file.size != kAny) {
        s64 there = std::max<s64>(sizeOnDisk(file.name), 0);
        // The size on the disk decides, not the response.
        came = there == file.size;
        const bool isAll = response->getSuccess() && response->getResponseCode() == kWholeFile;
        // A short file is kept for resuming when the transfer broke off, but dropped after a
        // complete answer with status 200, as is one that is too long.
        if (!came && (isAll || there > file.size)) there = 0;  // not the file that was promised
        fetched_ = before_ + there;
        if (!came && there == 0) FileControl::removeFile(file.name);
    } else if (!came) {
        FileControl::removeFile(file.name);
    }
    // Stored before state_, so a reader that sees Failed finds the error belonging to it.
    writeError_ = response->getHttpRequest()->getWriteError();
    engine::logInfo("downloading result :%d", came);
    if (!came) {
        engine::logInfo("downloading failed");
        state_ = State::Failed;
        return;
    }
    ++current_;
    requestNext();
}

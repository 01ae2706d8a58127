/*
 * Holds what one HTTP request asks for and, for a download, the open file that takes its body.
 * setResponseSavedFile opens the file and notes in range_ how much an appended one already has; a
 * failed open, write or close leaves its errno in writeError_.
 */
#include "kxtek/net/http_request.h"

#include <unistd.h>

#include <cerrno>

#include "engine/base/log.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/file_control.h"

void SimpleHttpRequest::setUrl(const std::string& url) {
    engine::logInfo("set url=%s", url.c_str());
    url_ = url;
}

void SimpleHttpRequest::parseURL(const std::string& text) {
    port_ = 0;
    url_ = text;
    const std::size_t scheme = std::min(text.find(':'), text.size());
    const std::size_t host = std::min(text.find_first_not_of('/', scheme + 1), text.size());
    const std::size_t slash = std::min(text.find('/', host), text.size());
    const std::size_t colon = text.find(':', host);
    // A colon behind the slash belongs to the path, and npos means none at all: url_ then keeps
    // the whole text and port_ stays 0.
    if (colon >= slash) return;
    u32 port = 0;
    if (slash == colon + 1 || !stringToU32(text.substr(colon + 1, slash - colon - 1), port) || port > 0xFFFF) return;
    port_ = static_cast<u16>(port);
    // With "host:8080/path" the port becomes 8080 and url_ "host/path".
    url_ = text.substr(0, colon) + text.substr(slash);
}

void SimpleHttpRequest::setResponseSavedFile(const std::string& path, bool append, bool open) {
    savedFile_ = path;
    wantsFile_ = open;
    writeError_ = 0;
    range_ = 0;
    // Closes the former file first, so its buffered bytes are written before the same path may be
    // opened again.
    file_.reset();
    if (!open) return;
    file_.reset(std::fopen(FileControl::fullWritePathFromRelative(path.c_str(), /*skipConvert=*/false).c_str(),
                           append ? "ab" : "wb"));
    if (!file_) {
        writeError_ = errno;
        engine::logWarning("can't write the download %s", path.c_str());
    }
    if (!file_ || !append) return;
    // An append stream needn't start at its end, and ftell has to give the size.
    std::fseek(file_.get(), 0, SEEK_END);
    range_ = static_cast<u32>(std::ftell(file_.get()));
}

bool SimpleHttpRequest::write(const char* bytes, std::size_t size) {
    if (std::fwrite(bytes, 1, size, file_.get()) == size) return true;
    writeError_ = errno;
    return false;
}

bool SimpleHttpRequest::closeWriteFile() {
    // release() keeps the deleter from closing the file a second time.
    if (!file_ || std::fclose(file_.release()) == 0) return true;
    writeError_ = errno;
    return false;
}

bool SimpleHttpRequest::restartWriteFile() {
    range_ = 0;
    // Without the flush, buffered bytes would land in the file after it was emptied.
    return !file_ || (std::fflush(file_.get()) == 0 && ::ftruncate(::fileno(file_.get()), 0) == 0);
}

#pragma once

#include <cstdint>
#include <cstdio>
#include <memory>
#include <string>
#include <vector>

#include "kxtek/base/int_types.h"

enum HttpRequestType {
    kHttpRequestHead = 0,     // no body; follows redirects; from the range's start
    kHttpRequestGet = 1,      // follows redirects; from the range's start
    kHttpRequestPost = 2,     // sends the request data, or the form when there is one
    kHttpRequestDefault = 3,  // a plain GET
};

/// One property of a part of a multipart form.
struct FormOptValue {
    enum Option {
        Name,
        Contents,
        ContentType,
        File,      // contents from the file of this path
        FileName,  // the name that the server is told
    };
    Option option;
    std::string text;
};

/// What NHttpClient fetches.
class SimpleHttpRequest {
  public:
    void setUrl(const std::string& url);
    [[nodiscard]] const std::string& getUrl() const { return url_; }
    /// 0, as at first: the address or its scheme tells.
    void setRequestPort(u16 port) { port_ = port; }
    [[nodiscard]] u16 getRequestPort() const { return port_; }

    void setRequestType(HttpRequestType type) { type_ = type; }
    [[nodiscard]] HttpRequestType getRequestType() const { return type_; }
    [[nodiscard]] const std::string& getRequestData() const { return data_; }
    [[nodiscard]] const std::vector<std::vector<FormOptValue>>& getFormOptValues() const { return form_; }

    /// Comes back with the response; nobody looks at it on the way.
    void setUserData(std::intptr_t data) { userData_ = data; }
    [[nodiscard]] std::intptr_t getUserData() const { return userData_; }

    /// With `open` the body goes into this file of the writable folder: to its end, and only what is missing of it is
    /// asked for, or in place of the old content. When it can't be opened the request will fail.
    void setResponseSavedFile(const std::string& path, bool append, bool open);
    [[nodiscard]] const std::string& getSavedFile() const { return savedFile_; }
    [[nodiscard]] std::FILE* getWriteFile() const { return file_.get(); }
    [[nodiscard]] bool writesFile() const { return wantsFile_; }
    [[nodiscard]] bool isWriteFileMissing() const { return wantsFile_ && !file_; }
    bool write(const char* bytes, std::size_t size);  // to the file
    /// False when the last bytes did not reach the file.
    bool closeWriteFile();
    /// Why the file couldn't be opened or written, as in errno; 0 while all is well.
    [[nodiscard]] int getWriteError() const { return writeError_; }
    /// Empties the file: the server sends the whole body instead of the rest.
    bool restartWriteFile();
    [[nodiscard]] u32 getRequestRange() const { return range_; }

    // A body that grows beyond its limit ends the transfer, and the request fails.

    /// Without a file. What has come until then is kept.
    static constexpr std::size_t kMaxBodySize = 1 << 20;
    /// Of the file, with what it had before; none at first. A file that would grow larger is emptied.
    void setMaxFileSize(u64 size) { maxFileSize_ = size; }
    [[nodiscard]] u64 getMaxFileSize() const { return maxFileSize_; }

    // Only kept: nothing in the game calls these.
    /// Takes address and port from a text like "http://host:8080/path".
    void parseURL(const std::string& text);
    void setRequestData(const char* bytes, std::size_t length) { data_.assign(bytes, length); }
    /// Adds a part to the form; at most 15 properties.
    void addFormData(std::vector<FormOptValue> group) { form_.push_back(std::move(group)); }

  private:
    struct CloseFile {
        void operator()(std::FILE* file) const { std::fclose(file); }
    };

    std::vector<std::vector<FormOptValue>> form_;
    HttpRequestType type_ = kHttpRequestDefault;
    std::string url_;
    std::string data_;
    std::intptr_t userData_ = 0;
    u32 range_ = 0;  // first byte wanted
    u16 port_ = 0;
    std::unique_ptr<std::FILE, CloseFile> file_;
    bool wantsFile_ = false;
    int writeError_ = 0;
    std::string savedFile_;
    u64 maxFileSize_ = UINT64_MAX;
};

#pragma once

#include <memory>
#include <string>

#include "kxtek/base/int_types.h"
#include "kxtek/net/http_request.h"
#include "kxtek/net/net_data_cache.h"

/// What came of a request. It owns the request; a listener that keeps the response retains it.
class SimpleHttpResponse : public NetRefence {
  public:
    explicit SimpleHttpResponse(std::unique_ptr<SimpleHttpRequest> request) : request_(std::move(request)) {}

    [[nodiscard]] SimpleHttpRequest* getHttpRequest() const { return request_.get(); }

    /// The transfer ended well, the status is 200 or 206, and every byte is where it was wanted.
    [[nodiscard]] bool getSuccess() const { return success_; }
    [[nodiscard]] bool isSucceed() const { return success_; }
    void setSuccess(bool success) { success_ = success; }
    /// The HTTP status; 0 when no reply came, -1 when nothing was asked.
    [[nodiscard]] int getResponseCode() const { return code_; }
    void setResponseCode(int code) { code_ = code; }
    /// The body, unless a file took it.
    [[nodiscard]] const std::string& getResponseData() const { return data_; }
    void addResponseData(const char* bytes, std::size_t size) { data_.append(bytes, size); }

    void setUrlAllSize(u64 size) { urlAllSize_ = size; }
    /// Body bytes of this transfer.
    [[nodiscard]] u64 getRecvdSize() const { return receivedSize_; }
    void setRecvdSize(u64 size) { receivedSize_ = size; }
    void setHeadSize(u64 size) { headSize_ = size; }

    // Only kept: nothing in the game calls these.
    /// Bytes of the whole thing at the address, what a resumed download had before included; without a word from the
    /// server only that.
    [[nodiscard]] u64 getUrlAllSize() const { return urlAllSize_; }
    [[nodiscard]] u64 getHeadSize() const { return headSize_; }

  private:
    const std::unique_ptr<SimpleHttpRequest> request_;
    bool success_ = false;
    std::string data_;
    int code_ = -1;
    u64 urlAllSize_ = 0;
    u64 receivedSize_ = 0;
    u64 headSize_ = 0;
};

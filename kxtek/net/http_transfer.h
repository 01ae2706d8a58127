#pragma once

#include <curl/curl.h>

#include <functional>

#include "kxtek/net/http_response.h"

/// Seconds; 0 or less: no limit.
struct HttpLimits {
    int connect = 15;
    int noFlow = 60;  // how long the received byte count may stand still
};

/// One run of a request on the calling thread.
class HttpTransfer {
  public:
    HttpTransfer(CURLM* multi, SimpleHttpResponse& response, const HttpLimits& limits);
    ~HttpTransfer();
    HttpTransfer(const HttpTransfer&) = delete;
    HttpTransfer& operator=(const HttpTransfer&) = delete;

    /// Fills the response. The step is called whenever bytes came and at least once a second; false from it ends the
    /// transfer, and curl_multi_wakeup makes it look at once.
    void run(const std::function<bool()>& step);

    // For the steps.
    [[nodiscard]] u64 announcedSize() const;  // 0: the server didn't say
    [[nodiscard]] double speed() const;       // bytes a second

  private:
    bool prepare();
    bool addForm(const std::vector<std::vector<FormOptValue>>& groups);
    bool perform(const std::function<bool()>& step);
    bool restartIfWhole();

    static std::size_t writeBody(char* bytes, std::size_t, std::size_t size, void* transfer);
    bool takeBody(const char* bytes, std::size_t size);
    bool writeToFile(const char* bytes, std::size_t size);

    CURLM* const multi_;
    CURL* const handle_;
    SimpleHttpResponse& response_;
    SimpleHttpRequest& request_;
    const HttpLimits limits_;
    curl_mime* form_ = nullptr;
    u64 received_ = 0;
};

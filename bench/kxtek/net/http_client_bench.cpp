/*
 * Measures the throughput of a 64 MiB download into a file over loopback, once through NHttpClient
 * and once through a bare curl handle. Both talk to serveFile, which runs on the Loopback's thread
 * and answers request after request on a single connection. With NHttpClient the result comes back
 * through a listener's promise, and the loop waits for it, so one download runs at a time.
 */
#include "kxtek/net/http_client.h"

#include <benchmark/benchmark.h>
#include <curl/curl.h>

#include <cstring>
#include <filesystem>
#include <future>

#include "bench/kxtek/net/loopback.h"
#include "engine/files/package.h"
#include "kxtek/net/http_request.h"
#include "kxtek/net/http_response.h"

// A download into a file, beside the shortest loop that libcurl allows.

namespace {

constexpr std::size_t kSize = 64 << 20;

/// Answers every request on the connection with the same large body.
void serveFile(int socket) {
    const std::string head = "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(kSize) + "\r\n\r\n";
    const std::string piece(1 << 16, 'x');
    char asked[4096];
    // The request is not parsed: each read that brings bytes counts as one request. This holds for
    // a short GET from a client that waits for the answer before it asks again.
    while (::read(socket, asked, sizeof asked) > 0) {
        if (::write(socket, head.data(), head.size()) < 0) return;
        // A write may take less than it is offered, so the rest is counted down. The body must
        // match Content-Length exactly, as that alone tells the client where it ends on a
        // connection that stays open.
        for (std::size_t left = kSize; left > 0;) {
            const ssize_t count = ::write(socket, piece.data(), std::min(left, piece.size()));
            if (count <= 0) return;
            left -= static_cast<std::size_t>(count);
        }
    }
}

void downloadToFile(benchmark::State& state) {
    // A promise can be fulfilled only once, so each download gets a listener of its own.
    struct Listener final : NHttpListener {
        void httpComplete(SimpleHttpResponse* response) override { done.set_value(response->isSucceed()); }
        void httpProgress(const char*, double, double) override {}
        std::promise<bool> done;
    };
    const auto folder = std::filesystem::temp_directory_path().string() + "/";
    engine::setWritableFolder(folder);
    // Its destructor joins the serving thread, which ends when the connection closes. The client
    // must therefore be destroyed before this function returns.
    const Loopback server(serveFile);
    NHttpClient* client = NHttpClient::getInstance(true);
    for (auto _ : state) {
        Listener listener;
        auto request = std::make_unique<SimpleHttpRequest>();
        request->setUrl("http://127.0.0.1/");
        request->setRequestPort(server.port());
        request->setRequestType(kHttpRequestGet);
        request->setResponseSavedFile("pelk-download-bench", false, true);
        client->setReponseLisener(&listener);
        client->send(std::move(request));
        if (!listener.done.get_future().get()) state.SkipWithError("failed");
        // The listener goes out of scope here, so the client has to let go of it first.
        NHttpClient::cancel(&listener);
    }
    NHttpClient::destroyInstance();
    state.SetBytesProcessed(state.iterations() * static_cast<s64>(kSize));
    std::filesystem::remove(folder + "pelk-download-bench");
}
BENCHMARK(downloadToFile)->UseRealTime();

void downloadWithCurlAlone(benchmark::State& state) {
    const std::string path = std::filesystem::temp_directory_path().string() + "/pelk-download-bench";
    const Loopback server(serveFile);
    // One handle for all downloads lets curl keep its connection, which matters because Loopback
    // accepts just one. The cleanup after the loop closes it, so that the server's thread can be
    // joined.
    CURL* handle = curl_easy_init();
    curl_easy_setopt(handle, CURLOPT_URL, "http://127.0.0.1/");
    curl_easy_setopt(handle, CURLOPT_PORT, static_cast<long>(server.port()));
    for (auto _ : state) {
        std::FILE* file = std::fopen(path.c_str(), "wb");
        // With no write function set, libcurl passes the data to fwrite on this file. Opening and
        // closing it are timed, so the flush of its buffer is included.
        curl_easy_setopt(handle, CURLOPT_WRITEDATA, file);
        if (curl_easy_perform(handle) != CURLE_OK) state.SkipWithError("failed");
        std::fclose(file);
    }
    curl_easy_cleanup(handle);
    state.SetBytesProcessed(state.iterations() * static_cast<s64>(kSize));
    std::filesystem::remove(path);
}
BENCHMARK(downloadWithCurlAlone)->UseRealTime();

}  // namespace

#pragma once

#include <atomic>
#include <string>
#include <vector>

#include "kxtek/base/int_types.h"
#include "kxtek/net/http_client.h"

/// Downloads files one after another into the writable storage, also while no frames are drawn. It ends at the first
/// one that doesn't come whole; started again it goes on there, from the byte where that one broke off. GL thread.
class FileFetcher final : NHttpListener {
  public:
    struct File {
        std::string url;
        u16 port;          // 0: as the address says
        std::string name;  // where it is kept; the folder must exist
        s64 size = kAny;   // in bytes
    };
    /// A file of any size is always fetched anew. It is a list: one beyond 16 MiB is refused.
    static constexpr s64 kAny = -1;

    enum class State { Idle, Running, Failed, Finished };

    FileFetcher() = default;
    ~FileFetcher() { NHttpClient::cancel(this); }
    FileFetcher(const FileFetcher&) = delete;
    FileFetcher& operator=(const FileFetcher&) = delete;

    /// Ends the transfer under way. What came of its file stays.
    void setFiles(std::vector<File> files);
    void start();  // unless it runs
    /// Call it every frame: a second after a failure it starts again.
    void retryWhenDue(float dt);
    [[nodiscard]] State state() const { return state_; }
    /// Why the last file couldn't be written, as in errno; 0 when that isn't what failed.
    [[nodiscard]] int writeError() const { return writeError_; }
    /// Of its files, in bytes: what has come so far, in this run of the program or before.
    [[nodiscard]] s64 fetchedSize() const { return fetched_; }

    // Only kept: nothing in the game calls this.
    /// That so many bytes take at the present speed; 1860 while there is none.
    [[nodiscard]] static int secondsFor(u64 bytes);

  private:
    void requestNext();
    void httpComplete(SimpleHttpResponse* response) override;
    void httpProgress(const char* url, double total, double received) override;

    // While it runs these belong to the client's worker, with each transfer's end.
    std::vector<File> files_;
    std::size_t current_ = 0;
    s64 before_ = 0;   // fetched of the other files
    s64 resumed_ = 0;  // of the present one, before this transfer

    float retryTime_ = 0;  // seconds
    std::atomic<State> state_ = State::Idle;
    std::atomic<int> writeError_ = 0;
    std::atomic<s64> fetched_ = 0;
};

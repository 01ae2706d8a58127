#pragma once

#include <functional>
#include <initializer_list>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "Classes/net/net_package_listener.h"
#include "Classes/ui/message/server_wait.h"
#include "Classes/ui/panel/weak_link.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// One listener's talk with the server: the codes that it hears, and the replies that it waits for. All of it ends with
/// this object, which a handler may destroy.
class Requests final : private NetPackageListener {
  public:
    using Handler = std::function<void(NetDataPackage*)>;
    using RefusalHandler = std::function<void(u8 result)>;

    Requests();
    ~Requests();

    /// In place of the code's former handlers. A refusal, which has been told, only reaches the second one.
    void listen(u16 code, Handler handler, RefusalHandler onRefused = {});
    /// Calls `send`, unless the same is still awaited, and shows the waiting sign, which holds all taps, if something
    /// went out; false when nothing did. Any reply of the code ends the wait. `onFailure` is called after a refusal,
    /// and when no reply came.
    bool request(u16 reply, const std::function<void()>& send, std::function<void()> onFailure = {}) {
        return request({reply}, send, std::move(onFailure));
    }
    /// The same for a request that the server answers in one of several ways: the first of these replies ends the wait.
    bool request(std::initializer_list<u16> replies, const std::function<void()>& send,
                 std::function<void()> onFailure = {}) {
        return sendOnce(ServerWait::Sign::Late, 0, replies, send, std::move(onFailure));
    }
    /// As request(), but without the sign: only this request waits for its reply, and the rest of the screen stays
    /// alive. Who asks again meanwhile is told if the reply doesn't come.
    bool requestQuietly(u16 reply, const std::function<void()>& send, std::function<void()> onFailure = {}) {
        return requestQuietly({reply}, send, std::move(onFailure));
    }
    bool requestQuietly(std::initializer_list<u16> replies, const std::function<void()>& send,
                        std::function<void()> onFailure = {}) {
        return sendOnce(ServerWait::Sign::None, 0, replies, send, std::move(onFailure));
    }
    /// Only holds back what is about the same thing: an item, a place, an entry.
    bool requestQuietly(u16 reply, u64 about, const std::function<void()>& send, std::function<void()> onFailure = {}) {
        return sendOnce(ServerWait::Sign::None, about, {reply}, send, std::move(onFailure));
    }
    /// Sends each time, without the sign: for what the player may tap many times in a row. The replies come in order,
    /// so each ends the oldest wait.
    bool requestEach(u16 reply, const std::function<void()>& send, std::function<void()> onFailure = {}) {
        return requestEach(reply, 0, send, std::move(onFailure));
    }
    bool requestEach(u16 reply, u64 about, const std::function<void()>& send, std::function<void()> onFailure = {}) {
        return sendAnyway(ServerWait::Sign::None, about, {reply}, send, std::move(onFailure));
    }
    /// As requestEach(), for the list behind a tab, which the tap has marked. `markShown` gives the mark back to the
    /// tab whose list is shown, when none is awaited any more. `row` has the codes of all lists behind this row of
    /// tabs.
    bool requestTab(u16 reply, std::initializer_list<u16> row, const std::function<void()>& send,
                    std::function<void()> markShown);
    bool requestTab(u16 reply, const std::function<void()>& send, std::function<void()> markShown) {
        return requestTab(reply, {reply}, send, std::move(markShown));
    }
    /// For a handler, that of a refusal, too: what the request was about that has been answered, 0 if it didn't say.
    /// Nothing when somebody else has asked.
    [[nodiscard]] std::optional<u64> answered() const { return answered_; }
    [[nodiscard]] bool isWaiting(u16 reply) const;
    /// For a wait that something else than its reply has ended.
    void stopWaiting(u16 reply);

  private:
    struct Listening {
        Handler handler;
        RefusalHandler onRefused;
    };
    struct Wait;

    void onReceived(NetDataPackage* package) override;
    void onRefused(u16 code, u8 result) override;
    bool sendOnce(ServerWait::Sign sign, u64 about, std::initializer_list<u16> replies,
                  const std::function<void()>& send, std::function<void()> onFailure);
    bool sendAnyway(ServerWait::Sign sign, u64 about, std::initializer_list<u16> replies,
                    const std::function<void()>& send, std::function<void()> onFailure);
    std::unique_ptr<Wait> endWait(u16 reply);  // the oldest for it; null if there is none
    void hear(u16 code, const std::function<void()>& handle, bool failed);

    std::map<u16, Listening> listening_;
    std::vector<std::unique_ptr<Wait>> waits_;  // the oldest first
    std::optional<u64> answered_;               // while a handler runs
    LinkTarget<Requests> links_{this};
};

/// The same request for those who don't stay for the reply: a handler of the world, or a dialog that closes at once.
bool sendAndWait(std::initializer_list<u16> replies, const std::function<void()>& send);
inline bool sendAndWait(u16 reply, const std::function<void()>& send) { return sendAndWait({reply}, send); }
/// For such a wait that something else than its reply has ended.
void stopAwaiting(u16 reply);

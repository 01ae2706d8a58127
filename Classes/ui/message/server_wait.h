#pragma once

#include <functional>
#include <vector>

/// Somebody's wait for the server: it ends with end(), with this object, or when its time is up. All waits stand in one
/// list, and the sign that the game waits shows as long as one of them has it: it takes all touches.
class ServerWait {
  public:
    /// What the player sees of it. Of several waits the highest shows.
    enum class Sign { None, Late, AtOnce, Connecting };  // Late: the touches at once, and the spinner after a second

    static constexpr float kSeconds = 10;

    ServerWait() = default;
    ~ServerWait() { end(); }
    ServerWait(const ServerWait&) = delete;
    ServerWait& operator=(const ServerWait&) = delete;

    /// Anew, if it is on already. `answer` is the awaited code, for the log. When no answer has come in time, the
    /// player is told if he saw the sign or has asked again; then `over` is called, which may destroy this object.
    void begin(Sign sign, int answer = -1, float seconds = kSeconds, std::function<void()> over = {});
    void end();
    /// Without the sign, too: the player is told when no answer comes.
    void tellIfLost() { tellsOfLoss_ = true; }

    [[nodiscard]] static Sign sign();
    /// Gives the player his taps back. All waits go on, but he hears no more of them.
    static void hideSign();
    /// For when no answer can come any more: all waits are over at once, without a word to the player.
    static void failAll();
    /// For the node that shows the sign.
    static void countDown(float dt);
    /// Seconds by which all waits are counted, for who notes when he has asked: whatever is older than kSeconds gets no
    /// answer any more.
    [[nodiscard]] static double clock() { return clock_; }

  private:
    void runOut(bool tellPlayer);

    inline static constinit std::vector<ServerWait*> all_{};
    inline static double clock_ = 0;

    Sign sign_ = Sign::None;
    bool tellsOfLoss_ = false;
    int answer_ = -1;
    float timeLeft_ = 0;  // seconds
    std::function<void()> over_;
};

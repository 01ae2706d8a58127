#pragma once

#include <deque>
#include <optional>
#include <string>

#include "Classes/store/cool_down.h"

/// The voice messages that wait to play by themselves: the nearer the channel, the sooner. Channels are indexes.
class VoicePlayList {
  public:
    /// It came so many seconds ago.
    void add(int channel, std::string fileId, float age);
    /// Lets time pass, and hands out the file whose turn has come. None has while something else sounds.
    [[nodiscard]] std::optional<std::string> tick(float dt, bool busy);
    /// The player has chosen one himself: the others wait for a while.
    void pause();
    void remove(int channel);
    void clear() { items_.clear(); }

  private:
    struct VoicePlayItem {
        int channel;
        std::string fileId;
        CoolDown life;  // until it is stale
    };

    std::deque<VoicePlayItem> items_;
    float autoPlayPause_ = 0;
};

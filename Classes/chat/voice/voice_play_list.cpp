/*
 * Keeps voices waiting, the most urgent channel first, and hands out one per tick() when the
 * caller is not busy and no pause runs, dropping those whose life is over.
 */
#include "Classes/chat/voice/voice_play_list.h"

#include <algorithm>

#include "Classes/chat/chat_message.h"

namespace {

constexpr float kVoiceLifeSeconds = 120;
constexpr float kAutoPlayPauseSeconds = 10;

int urgencyOf(int channel) {
    switch (channel) {
        case kTeamChannel:
        case kPrivateChannel:
            return 4;
        case kSectChannel:
            return 3;
        case kRegionChannel:
            return 2;
        default:
            return channel == kWorldChannel ? 1 : 0;
    }
}

}  // namespace

void VoicePlayList::add(int channel, std::string fileId, float age) {
    // Goes before the first less urgent item, so equals keep their order: region (2) lands between
    // sect (3) and world (1).
    const auto lesser = std::ranges::find_if(
        items_, [channel](const VoicePlayItem& item) { return urgencyOf(item.channel) < urgencyOf(channel); });
    // A voice that is 30 seconds old has 90 left.
    items_.insert(lesser, {channel, std::move(fileId), CoolDown(kVoiceLifeSeconds - age)});
}

std::optional<std::string> VoicePlayList::tick(float dt, bool busy) {
    std::erase_if(items_, [](const VoicePlayItem& item) { return item.life.secondsLeft() <= 0; });
    if (busy) return {};
    // Runs down only while not busy, and the tick that ends it still plays nothing.
    if (autoPlayPause_ > 0) {
        autoPlayPause_ -= dt;
        return {};
    }
    if (items_.empty()) return {};
    std::string file = std::move(items_.front().fileId);
    items_.pop_front();
    return file;
}

void VoicePlayList::pause() { autoPlayPause_ = kAutoPlayPauseSeconds; }

void VoicePlayList::remove(int channel) {
    std::erase_if(items_, [channel](const VoicePlayItem& item) { return item.channel == channel; });
}

/*
 * Plays sound files through SDL_mixer: effects are decoded whole and kept for the next time, music
 * is decoded from its file's bytes while it plays. open creates files_ only when the device
 * opened, and the other methods test it first, so without a device they do nothing. play and
 * playMusic give back a channel that isPlaying, stop, hold and setLoudness take. A channel is used
 * again once its sound has ended, so the caller must drop it by then.
 */
#include "engine/sound/mixer.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <unordered_map>

#include "engine/base/log.h"
#include "engine/files/package.h"

namespace engine::sound {
namespace {

constexpr int kChannels = 32;
constexpr int kBufferFrames = 1024;            // 32 ms at 32000 Hz
constexpr std::size_t kKeptBytes = 32u << 20;  // of decoded effects

struct FreeSound {
    void operator()(Mix_Chunk* sound) const { Mix_FreeChunk(sound); }
    void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
};
using Sound = std::unique_ptr<Mix_Chunk, FreeSound>;

// Doesn't copy: the bytes must outlive whatever reads from the stream.
SDL_RWops* streamOf(const Bytes& data) { return SDL_RWFromConstMem(data.data(), static_cast<int>(data.size())); }

// Music gets one volume, that of the louder side: {0.25, 0.5} gives 64 of 128.
int toVolume(Loudness loudness) { return static_cast<int>(std::max(loudness.left, loudness.right) * MIX_MAX_VOLUME); }

}  // namespace

struct Mixer::Files {
    std::unordered_map<std::string, Sound> sounds;
    std::size_t soundBytes = 0;
    // What each channel started last. An entry may outlive its sound, so it is only compared, and
    // counts only while the channel plays.
    std::array<const Mix_Chunk*, kChannels> started{};
    Bytes musicData;  // the music reads from it while it plays
    // Declared after musicData so that it is destroyed first.
    std::unique_ptr<Mix_Music, FreeSound> music;

    Mix_Chunk* sound(const std::string& file) {
        const auto found = sounds.find(file);
        if (found != sounds.end()) return found->second.get();
        const std::optional<Bytes> data = readFile(file);
        if (!data) return nullptr;
        Sound sound(Mix_LoadWAV_RW(streamOf(*data), 1));
        if (!sound) {
            logError("sound: can't decode %s: %s", file.c_str(), Mix_GetError());
            return nullptr;
        }
        // The new sound isn't in the map yet, so it can't be dropped here before it is played.
        // Sounds on a playing or held channel stay, so the limit can be passed.
        if (soundBytes > kKeptBytes) dropIdleSounds();
        soundBytes += sound->alen;
        return sounds.emplace(file, std::move(sound)).first->second.get();
    }

    void dropIdleSounds() {
        std::erase_if(sounds, [this](const auto& entry) {
            for (int channel = 0; channel < kChannels; ++channel)
                if (started[static_cast<std::size_t>(channel)] == entry.second.get() && Mix_Playing(channel))
                    return false;
            soundBytes -= entry.second->alen;
            return true;
        });
    }
};

Mixer::Mixer() = default;
Mixer::~Mixer() { close(); }

void Mixer::open(int sampleRate) {
    close();
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
        if (Mix_OpenAudioDevice(sampleRate, AUDIO_S16SYS, 2, kBufferFrames, nullptr, 0) == 0)
            files_ = std::make_unique<Files>();
        else
            SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    if (!files_) {
        logWarning("sound: no audio device, playing nothing: %s", SDL_GetError());
        return;
    }
    Mix_AllocateChannels(kChannels);
}

void Mixer::close() {
    if (!files_) return;
    Mix_HaltChannel(-1);
    Mix_HaltMusic();
    // The sounds and the music are freed while the mixer is still open.
    files_.reset();
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

Mixer::Channel Mixer::play(const std::string& file, bool repeats) {
    Mix_Chunk* sound = files_ ? files_->sound(file) : nullptr;
    if (!sound) return kNone;
    Channel channel = 0;
    while (channel < kChannels && Mix_Playing(channel)) ++channel;
    if (channel == kChannels) return kNone;
    // Set before the start, so that not even the first buffer is heard at the loudness the channel
    // had before.
    setLoudness(channel, {0, 0});
    Mix_PlayChannel(channel, sound, repeats ? -1 : 0);
    files_->started[static_cast<std::size_t>(channel)] = sound;
    return channel;
}

Mixer::Channel Mixer::playMusic(const std::string& file) {
    if (!files_) return kNone;
    std::optional<Bytes> data = readFile(file);
    if (!data) return kNone;
    // The old music goes before its bytes are replaced, but only once the new file was read: a
    // missing file leaves it playing, one that can't be decoded doesn't.
    stop(kMusic);
    files_->musicData = std::move(*data);
    files_->music.reset(Mix_LoadMUS_RW(streamOf(files_->musicData), 1));
    if (!files_->music) {
        logError("sound: can't decode %s: %s", file.c_str(), Mix_GetError());
        return kNone;
    }
    setLoudness(kMusic, {0, 0});
    Mix_PlayMusic(files_->music.get(), -1);
    return kMusic;
}

bool Mixer::isPlaying(Channel channel) const {
    if (!files_ || channel == kNone) return false;
    return channel == kMusic ? Mix_PlayingMusic() : Mix_Playing(channel);
}

void Mixer::stop(Channel channel) {
    if (!files_ || channel == kNone) return;
    if (channel == kMusic) {
        Mix_HaltMusic();
        files_->music.reset();
    } else {
        Mix_HaltChannel(channel);
    }
}

void Mixer::hold(Channel channel, bool on) {
    if (!files_ || channel == kNone) return;
    if (channel == kMusic && on)
        Mix_PauseMusic();
    else if (channel == kMusic)
        Mix_ResumeMusic();
    else if (on)
        Mix_Pause(channel);
    else
        Mix_Resume(channel);
}

void Mixer::setLoudness(Channel channel, Loudness loudness) {
    if (!files_ || channel == kNone) return;
    if (channel == kMusic) {
        Mix_VolumeMusic(toVolume(loudness));
        return;
    }
    // Clamped first, so that the result fits a Uint8; 0.5 gives 127.
    const auto part = [](float value) { return static_cast<Uint8>(std::clamp(value, 0.0f, 1.0f) * 255); };
    Mix_SetPanning(channel, part(loudness.left), part(loudness.right));
}

}  // namespace engine::sound

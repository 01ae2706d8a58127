#pragma once

#include <memory>
#include <string>

namespace engine::sound {

struct Loudness {
    float left = 1;
    float right = 1;
    friend bool operator==(const Loudness&, const Loudness&) = default;
};

/// Sound files on the channels of SDL2_mixer. Without an audio device nothing ever starts.
class Mixer {
  public:
    using Channel = int;
    static constexpr Channel kNone = -1;
    static constexpr Channel kMusic = -2;  // the one long piece that is decoded while it plays

    Mixer();
    ~Mixer();

    void open(int sampleRate);
    void close();

    // Sounds start silent: setLoudness makes them heard. kNone when the file can't be played or every channel is taken.
    Channel play(const std::string& file, bool repeats);
    Channel playMusic(const std::string& file);  // ends the music before it

    [[nodiscard]] bool isPlaying(Channel channel) const;  // held ones too
    void stop(Channel channel);
    void hold(Channel channel, bool on);
    void setLoudness(Channel channel, Loudness loudness);

  private:
    struct Files;
    std::unique_ptr<Files> files_;  // null without a device
};

}  // namespace engine::sound

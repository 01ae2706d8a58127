// A frame's work for the sound of 300 units, 32 of which are heard, while the hero walks; beside it the mixing library
// alone, told the loudness of 32 channels. And how long the way from a sound's number to its event is.

#include "Classes/device/game_sound_system.h"

#include <SDL_mixer.h>
#include <benchmark/benchmark.h>

#include <cmath>
#include <string>
#include <unordered_map>
#include <vector>

#include "Classes/units/unit.h"
#include "engine/sound/sound.h"

namespace {

constexpr int kUnits = 300;
constexpr int kHeard = 32;

// The units stand in rows of 20, 40 apart: unit 45 is in column 5 of row 2, at (200, 80). The 300
// units fill 15 rows.
struct Crowd {
    Crowd() : units(kUnits) {
        system.Initial();
        const engine::sound::EventId wind = engine::sound::idFromString("Ambience_Wind");
        for (int i = 0; i < kUnits; ++i) {
            Unit& unit = units[static_cast<std::size_t>(i)];
            unit.setPosition(static_cast<float>(i % 20 * 40), static_cast<float>(i / 20 * 40));
            // The vector has its full size from the start and never grows, so the address given
            // away here stays valid.
            system.addSoundUnit(u64{1} << 56 | static_cast<u64>(i), &unit);
            if (i < kHeard) engine::sound::postEvent(wind, static_cast<u32>(unit.getSoundIndex()));
        }
        system.update();
    }
    // Runs before the members are destroyed, so the sound system goes before the units whose
    // addresses it was given.
    ~Crowd() { GameSoundSystem::destroy(); }

    GameSoundSystem& system = *GameSoundSystem::getInstance();
    std::vector<Unit> units;
};

void BM_FrameOfACrowd(benchmark::State& state) {
    Crowd crowd;
    float x = 0;
    for (auto _ : state) {
        // Walks the width of the crowd, 20 columns of 40, and starts over: after 798 comes 801,
        // which becomes 1.
        x = std::fmod(x + 3, 800);
        crowd.system.setListenerPosition(x, 300);
        crowd.system.updatePosition();
        crowd.system.update();
    }
}
BENCHMARK(BM_FrameOfACrowd)->Unit(benchmark::kMicrosecond);

void BM_MixingLibraryAlone(benchmark::State& state) {
    // Isn't touched again, but keeps the sound system set up, with its 32 events posted, while the
    // channels are told their loudness.
    const Crowd crowd;
    unsigned char loudness = 0;
    for (auto _ : state) {
        // Wraps from 255 to 0, so no pass repeats the value of the one before.
        ++loudness;
        for (int channel = 0; channel < kHeard; ++channel) Mix_SetPanning(channel, loudness, loudness);
    }
}
BENCHMARK(BM_MixingLibraryAlone)->Unit(benchmark::kMicrosecond);

void BM_SoundByNumber(benchmark::State& state) {
    GameSoundSystem& system = *GameSoundSystem::getInstance();
    for (auto _ : state) system.playOtherMusic("alarm");
    GameSoundSystem::destroy();
}
BENCHMARK(BM_SoundByNumber)->Unit(benchmark::kNanosecond);

void BM_SoundByHashedName(benchmark::State& state) {
    // The yardstick takes the long way each time: it joins the key, looks it up, hashes the
    // event's name and posts it.
    const std::unordered_map<std::string, std::string> events{{"OTHER/alarm", "Event_Alarm"}};
    for (auto _ : state)
        engine::sound::postEvent(engine::sound::idFromString(events.at(std::string("OTHER/") + "alarm")), 100);
}
BENCHMARK(BM_SoundByHashedName)->Unit(benchmark::kNanosecond);

}  // namespace

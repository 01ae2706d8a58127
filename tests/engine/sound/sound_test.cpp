/*
 * Plays small generated tones through the mixer and checks which events sound, for how long and
 * how loud. The fixture serves the bank and the sounds from a map of strings instead of from disk.
 * Tests post an event, render a frame and then ask by playing id; ends() and listen() go on
 * rendering while real time passes. The tones last 250 ms, so a sound still playing after 400 ms
 * must be repeating or paused.
 */
#include "engine/sound/sound.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include <cmath>
#include <cstring>
#include <map>

#include "engine/files/package.h"
#include "tests/support/expect_log.h"

namespace {

namespace sound = engine::sound;

/// A tone of this length as a WAV file.
std::string tone(double seconds) {
    // Eight bits and one channel make one byte a sample, so the byte rate equals the sample rate
    // and 0.25 s gives 2000 bytes of data.
    constexpr std::uint32_t kRate = 8000;
    const auto samples = static_cast<std::uint32_t>(seconds * kRate);
    // WAV numbers are little-endian: 2036 in four bytes becomes F4 07 00 00.
    const auto number = [](std::uint32_t value, int bytes) {
        std::string text;
        for (int i = 0; i < bytes; ++i) text += static_cast<char>(value >> (8 * i));
        return text;
    };
    std::string data;
    // Samples are unsigned with 128 as silence; these swing between 68 and 188.
    for (std::uint32_t i = 0; i < samples; ++i)
        data += static_cast<char>(static_cast<int>(128 + 60 * std::sin(i * 0.3)));
    return "RIFF" + number(36 + samples, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
           number(kRate, 4) + number(kRate, 4) + number(1, 2) + number(8, 2) + "data" + number(samples, 4) + data;
}

// Ambience has two play lines, one that repeats and one that ends by itself. {Ground} is filled
// from the object's switch, Quiet has no action at all, and the last line adds to Hit, since
// letter case doesn't count in event names.
constexpr const char* kBank = R"(
# event        action  sound              how
Music_Map      play    music/map.wav      music
Ambience       play    ambience/wind.wav  loop
Ambience       play    fx/short.wav
Hit            play    fx/short.wav
Step           play    steps/{Ground}.wav
Sound_Off      mute    fx/
Sound_On       unmute  fx/
Audio_Pause    pause
Audio_Resume   resume
All_Stop       stop
Quiet
hit            mute    nothing/
)";

class SoundTest : public testing::Test {
  protected:
    SoundTest() {
        files["banks/Event.bnk"] = kBank;
        files["banks/music/map.wav"] = files["banks/ambience/wind.wav"] = tone(0.25);
        files["banks/fx/short.wav"] = files["banks/steps/Grass.wav"] = tone(0.25);
        // The reader captures the fixture, so the destructor has to replace it before the map
        // goes.
        engine::setFileReader([this](const std::string& name) -> std::optional<engine::Bytes> {
            const auto found = files.find(name);
            if (found == files.end()) return std::nullopt;
            return engine::Bytes(found->second.begin(), found->second.end());
        });
        sound::init(32000);
        sound::setBankFolder("banks/");
        EXPECT_EQ(sound::loadBank("Event.bnk"), 1);
        EXPECT_EQ(sound::registerObject(kObject, "Effects"), 1);
    }
    ~SoundTest() override {
        sound::term();
        sound::clearEventLog();
        engine::setFileReader({});
    }

    static sound::PlayingId post(const char* event) {
        const sound::PlayingId playing = sound::postEvent(sound::idFromString(event), kObject);
        sound::render();
        return playing;
    }
    /// Whether it ends while real time passes; the sounds last a quarter of a second.
    static bool ends(sound::PlayingId playing, unsigned milliseconds = 2000) {
        for (const Uint64 end = SDL_GetTicks64() + milliseconds; SDL_GetTicks64() < end; SDL_Delay(5)) {
            sound::render();
            if (!sound::isPlaying(playing)) return true;
        }
        return false;
    }

    /// The loudest samples that reach the device while the sound plays, left and right.
    struct Peak {
        std::atomic<int> left = 0;
        std::atomic<int> right = 0;
    };
    // The mixer calls the hook on its audio thread, which is why the peaks are atomic. It is taken
    // off before returning, as it points to the caller's Peak.
    static void listen(Peak& peak, sound::PlayingId playing) {
        Mix_SetPostMix(
            [](void* data, Uint8* stream, int bytes) {
                auto& heard = *static_cast<Peak*>(data);
                const auto* samples = reinterpret_cast<const Sint16*>(stream);
                // The stream is read as interleaved 16-bit stereo, left at even places and right
                // at odd ones.
                for (int i = 0; i + 1 < bytes / 2; i += 2) {
                    heard.left = std::max<int>(heard.left, std::abs(samples[i]));
                    heard.right = std::max<int>(heard.right, std::abs(samples[i + 1]));
                }
            },
            &peak);
        EXPECT_TRUE(ends(playing));
        Mix_SetPostMix(nullptr, nullptr);
    }

    static constexpr sound::ObjectId kObject = 400;
    std::map<std::string, std::string> files;
};

// Posting Music_Map again ends the old playing id and starts a new one; Ambience goes on beside
// the music until it is stopped by its own id.
TEST_F(SoundTest, SoundsEndOnTimeAndRepeatingOnesWhenTheyAreStopped) {
    const sound::PlayingId hit = post("hit");  // any letter case
    const sound::PlayingId music = post("MUSIC_MAP");
    const sound::PlayingId ambience = post("Ambience");
    EXPECT_TRUE(sound::isPlaying(hit));
    EXPECT_TRUE(ends(hit));
    EXPECT_FALSE(ends(music, 400));
    EXPECT_TRUE(sound::isPlaying(ambience));
    sound::stopPlaying(ambience);
    EXPECT_FALSE(sound::isPlaying(ambience));
    const sound::PlayingId next = post("Music_Map");
    EXPECT_FALSE(sound::isPlaying(music));
    EXPECT_TRUE(sound::isPlaying(next));
    post("All_Stop");
    EXPECT_FALSE(sound::isPlaying(next));
}

// The file is gone at the second post, so a new id that plays must have taken over the running
// music. Stopping that id stops it.
TEST_F(SoundTest, MusicThatPlaysAlreadyGoesOn) {
    post("Music_Map");
    files.erase("banks/music/map.wav");  // to begin anew it would be read again
    const sound::PlayingId again = post("Music_Map");
    EXPECT_TRUE(sound::isPlaying(again));
    sound::stopPlaying(again);
    EXPECT_FALSE(sound::isPlaying(again));
}

// wakeUp lifts a suspend but not the pause of an event. While suspended, a sound that plays once
// is dropped at the post, whereas a repeating one is kept and still plays after wakeUp.
TEST_F(SoundTest, PausedAndSuspendedSoundsWait) {
    const sound::PlayingId paused = post("Hit");
    post("Audio_Pause");
    sound::suspend();
    sound::wakeUp();  // doesn't wake what an event has paused
    EXPECT_FALSE(ends(paused, 400));
    post("Audio_Resume");
    EXPECT_TRUE(ends(paused));

    sound::suspend();
    EXPECT_FALSE(sound::isPlaying(post("Hit")));  // nobody wants to hear it later
    const sound::PlayingId ambience = post("Ambience");
    sound::wakeUp();
    EXPECT_TRUE(sound::isPlaying(ambience));
}

// Sound_Off mutes by folder, so fx/ covers fx/short.wav. The tone swings by 60 of 128, about 15360
// of 32768 in 16 bits, which leaves room above the limit of 10000.
TEST_F(SoundTest, MutedSoundsAreSilentAndFarOnesLow) {
    Peak muted, open, right, far;
    post("Sound_Off");
    listen(muted, post("Hit"));
    EXPECT_EQ(muted.left + muted.right, 0);
    post("Sound_On");
    listen(open, post("Hit"));
    EXPECT_GT(open.left, 10000);
    EXPECT_EQ(open.left, open.right);

    sound::setListenerPosition(100, 0, 100);
    // Ten to the right of the listener: both sides are heard, the right one louder, yet lower than
    // without a position.
    sound::setPosition(kObject, 110, 0, 100);
    listen(right, post("Hit"));
    EXPECT_GT(right.left, 0);
    EXPECT_LT(right.left, right.right);
    EXPECT_LT(right.right, open.right);
    // At a distance of 50 nothing is left to hear, and the sound has to keep that distance after
    // its object is gone.
    sound::setPosition(kObject, 100, 0, 150);
    const sound::PlayingId last = post("Hit");
    sound::unregisterObject(kObject);  // a unit that dies in the distance isn't heard either
    listen(far, last);
    EXPECT_EQ(far.left + far.right, 0);
}

TEST_F(SoundTest, ASwitchChoosesTheSoundOfItsObject) {
    EXPECT_FALSE(sound::isPlaying(post("Step")));
    sound::setSwitch("ground", "Grass", kObject);
    EXPECT_TRUE(sound::isPlaying(post("Step")));
}

// Unregistering ends the repeating sounds, while those that play once run on. Ambience is awaited
// with ends() because its second line, the short sound, may still have to finish.
TEST_F(SoundTest, AnObjectTakesItsRepeatingSoundsAlong) {
    EXPECT_EQ(sound::setPosition(7, 1, 0, 1), sound::Failure);
    EXPECT_EQ(sound::registerObject(7, "MONSTER"), sound::Success);
    EXPECT_EQ(sound::registerObject(7, "MONSTER"), sound::Failure);
    EXPECT_EQ(sound::setPosition(7, 1, 0, 1), sound::Success);
    const sound::PlayingId ambience = sound::postEvent(sound::idFromString("Ambience"), 7);
    const sound::PlayingId hit = sound::postEvent(sound::idFromString("Hit"), 7);
    sound::render();
    EXPECT_EQ(sound::unregisterObject(7), sound::Success);
    EXPECT_TRUE(sound::isPlaying(hit));
    EXPECT_TRUE(ends(ambience));
    EXPECT_EQ(sound::postEvent(sound::idFromString("Hit"), 7), 0u);

    sound::registerObject(7, "MONSTER");
    const sound::PlayingId lastCry = sound::postEvent(sound::idFromString("Hit"), 7);
    const sound::PlayingId wind = sound::postEvent(sound::idFromString("Ambience"), 7);
    sound::unregisterObject(7);  // in the same frame
    sound::render();
    EXPECT_TRUE(sound::isPlaying(lastCry));
    EXPECT_TRUE(ends(wind));
}

// An event without actions still gets a playing id; an unknown one is logged with 0 instead. The
// logged name has the bank's spelling, Quiet for the posted quiet.
TEST_F(SoundTest, TheLogTellsWhatWasPosted) {
    post("quiet");
    post("unknown");
    sound::postEvent(sound::idFromString(""), kObject);
    ASSERT_EQ(sound::eventLog().size(), 3u);
    EXPECT_EQ(sound::eventLog()[0].name, "Quiet");
    EXPECT_NE(sound::eventLog()[0].playing, 0u);
    EXPECT_EQ(sound::eventLog()[1].event, sound::idFromString("UNKNOWN"));
    EXPECT_EQ(sound::eventLog()[1].playing, 0u);
    EXPECT_EQ(sound::eventLog()[2].event, 0u);
}

TEST_F(SoundTest, BadBanksAndSoundsAreSkipped) {
    files["banks/Voice.bnk"] = "Hello jump a.wav\nHello play\nHello play broken.wav\nHello play fx/short.wav\n";
    files["banks/Chinese/Voice.bnk"] = "Hello play hello.wav";
    files["banks/Chinese/hello.wav"] = tone(0.25);
    files["banks/broken.wav"] = "RIFF";
    EXPECT_EQ(sound::loadBank("None.bnk"), sound::Failure);
    expectErrorLine("Voice.bnk line 1");
    expectErrorLine("Voice.bnk line 2");
    EXPECT_EQ(sound::loadBank("Voice.bnk"), sound::Success);
    expectErrorLine("can't decode banks/broken.wav");
    EXPECT_TRUE(sound::isPlaying(post("Hello")));
    // The bank is loaded again after the change, now from the copy under Chinese/, whose hello.wav
    // lies in that folder too.
    sound::setLanguage("Chinese");
    EXPECT_EQ(sound::loadBank("Voice.bnk"), sound::Success);
    EXPECT_TRUE(sound::isPlaying(post("Hello")));
}

}  // namespace

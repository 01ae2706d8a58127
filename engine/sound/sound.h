#pragma once

#include <cstdint>
#include <deque>
#include <string>

/// The sound engine: named events act on sounds. Events and sounds come from banks, text files of our own with one
/// action a line:
///
///     # event     action  sound file        how
///     Music_Map7  stop    music/
///     Music_Map7  play    music/map7.ogg    music
///     Step        play    steps/{Footsteps}.wav
///     Music_Off   mute    music/
///     Audio_Pause pause
///
/// An event may have several lines; they act in order. The actions are play, stop, mute, unmute, pause and resume.
/// Play starts one sound file, which lies beside its bank; {Name} stands for the state of that switch on the event's
/// object. The other actions reach every sound whose file name begins with the given text, or all sounds without one.
/// Muting lasts: sounds that start later are muted too. "loop" at the end of a play line repeats the sound until it is
/// stopped; "music" does the same for long pieces, which are decoded while they play, one at a time. One that plays
/// already goes on.
///
/// GL thread only. Without an audio device everything works and nothing sounds.
namespace engine::sound {

/// Callers test for 1.
enum Result : int { Success = 1, Failure = 2 };

using EventId = std::uint32_t;
using ObjectId = std::uint32_t;
using PlayingId = std::uint32_t;

Result init(int sampleRate);
void term();  // stops everything and forgets banks and objects

// Banks are read through readFile: folder + name, or folder + language + "/" + name once a language is set.
void setBankFolder(const std::string& folder);
void setLanguage(const std::string& language);
/// Adds the bank's events. Failure, with a log line, when it can't be read.
Result loadBank(const std::string& name);

/// The id of a name; letter case doesn't matter. 0 for the empty name.
[[nodiscard]] EventId idFromString(const std::string& name);

// Objects are where events happen. An object without a position is heard everywhere.
/// Failure when the id is taken.
Result registerObject(ObjectId object, const std::string& name);
/// Its repeating sounds stop, the others play to their end.
Result unregisterObject(ObjectId object);
/// In tiles of the map. Failure for an unknown object.
Result setPosition(ObjectId object, float x, float y, float z);
void setListenerPosition(float x, float y, float z);
void setSwitch(const std::string& group, const std::string& state, ObjectId object);

/// The event acts in the next render(). 0, and nothing happens, when event or object are unknown.
PlayingId postEvent(EventId event, ObjectId object);
/// Stops at once what the event started.
void stopPlaying(PlayingId playing);
/// From the post until the last sound of the event has ended.
[[nodiscard]] bool isPlaying(PlayingId playing);

/// Once a frame: acts on posted events and moves the sounds with their objects.
void render();

/// Silence until wakeUp: what plays is held. Events still act meanwhile, but only repeating sounds start; they are
/// heard after the wake-up.
void suspend();
void wakeUp();

/// The last posted events, the oldest first, whether or not anything was heard.
struct PostedEvent {
    EventId event;
    ObjectId object;
    PlayingId playing;
    std::string name;  // as a bank writes it; empty when no loaded bank has the event
};
[[nodiscard]] const std::deque<PostedEvent>& eventLog();
void clearEventLog();

}  // namespace engine::sound

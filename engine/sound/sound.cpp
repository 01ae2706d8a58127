/*
 * Turns posted events into sounds on the mixer and keeps their loudness in step with their
 * objects. loadBank fills the events, and an object must be registered before it can post, be
 * placed or have switches. postEvent only queues; render acts on the queue, drops voices that
 * ended and sets the loudness of the rest from positions and mutes. unregisterObject acts on the
 * queue too. All of it shares one State, which term replaces with a fresh one.
 */
#include "engine/sound/sound.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <unordered_map>
#include <vector>

#include "engine/base/log.h"
#include "engine/files/package.h"
#include "engine/sound/bank.h"
#include "engine/sound/mixer.h"

namespace engine::sound {
namespace {

constexpr float kHearing = 32;  // tiles, about a screen's width: from there on nothing is heard
constexpr std::size_t kLoggedEvents = 256;

struct Event {
    std::string name;
    std::string folder;  // where the bank and its sounds lie
    std::vector<BankAction> actions;
};

struct GameObject {
    std::string name;
    bool placed = false;
    float x = 0;
    float z = 0;
    std::map<EventId, std::string> switches;  // by the id of the group's name
};

/// A sound that plays.
struct Voice {
    PlayingId playing;
    ObjectId object;
    std::string name;  // the file as the bank names it
    Mixer::Channel channel;
    bool repeats;
    // What events asked for. Kept apart from State::suspended, so that wakeUp leaves these held.
    bool paused = false;
    // What the mixer was last told; it begins at the silence with which Mixer starts a sound.
    Loudness loudness{0, 0};
};

struct State {
    std::string folder;
    std::string language;
    std::unordered_map<EventId, Event> events;
    std::unordered_map<ObjectId, GameObject> objects;
    std::vector<PostedEvent> waiting;
    std::vector<Voice> voices;
    std::set<std::string> muted;
    float listenerX = 0;
    float listenerZ = 0;
    PlayingId lastPlaying = 0;
    bool suspended = false;
};

// Neither is ever destroyed: objects of static life still take their sounds back, and the audio library may be gone by
// then.
State& state() {
    static auto* const all = new State;
    return *all;
}
Mixer& mixer() {
    static auto* const only = new Mixer;
    return *only;
}
std::deque<PostedEvent>& log() {
    static std::deque<PostedEvent> events;
    return events;
}

// An empty start fits every name, so a stop without a name stops everything.
bool startsWith(const std::string& text, const std::string& start) { return text.compare(0, start.size(), start) == 0; }

void stopVoices(const auto& which) {
    std::erase_if(state().voices, [&](const Voice& voice) {
        if (!which(voice)) return false;
        mixer().stop(voice.channel);
        return true;
    });
}

// A voice must go before its channel is used again, or it would steer the sound that follows
// there.
void forgetEndedVoices() {
    std::erase_if(state().voices, [](const Voice& voice) { return !mixer().isPlaying(voice.channel); });
}

Loudness loudnessOf(const Voice& voice) {
    const auto& muted = state().muted;
    if (std::any_of(muted.begin(), muted.end(), [&](const auto& start) { return startsWith(voice.name, start); }))
        return {0, 0};
    const auto object = state().objects.find(voice.object);
    if (object == state().objects.end()) return voice.loudness;  // it sounded from there until it went
    if (!object->second.placed) return {1, 1};
    // In parts of the hearing range. 16 tiles to the right: x = 0.5 and near = 0.5, so left is 0.5
    // * 0.5 = 0.25 and right 0.5 * 1 = 0.5.
    const float x = (object->second.x - state().listenerX) / kHearing;
    const float z = (object->second.z - state().listenerZ) / kHearing;
    const float near = std::max(0.0f, 1 - std::hypot(x, z));
    return {near * std::min(1.0f, 1 - x), near * std::min(1.0f, 1 + x)};
}

void updateLoudness(Voice& voice) {
    const Loudness loudness = loudnessOf(voice);
    if (loudness == voice.loudness) return;
    voice.loudness = loudness;
    mixer().setLoudness(voice.channel, loudness);
}

/// Puts the object's switches into the name of a sound. Empty when one of them was never set.
std::string soundFor(std::string name, ObjectId object) {
    // With the switch ground at grass, step_{ground} has open 5 and close 12, so 8 characters are
    // replaced and step_grass is left.
    for (std::size_t open; (open = name.find('{')) != std::string::npos;) {
        const std::size_t close = name.find('}', open);
        if (close == std::string::npos) return {};
        // Adds no entry: postEvent queues only for registered objects, and unregisterObject acts
        // on the queue before it erases one.
        const auto& switches = state().objects[object].switches;
        const auto found = switches.find(idFromString(name.substr(open + 1, close - open - 1)));
        if (found == switches.end()) return {};
        name.replace(open, close - open + 1, found->second);
    }
    return name;
}

/// Whether that music plays already. It belongs to the new post then.
bool goesOn(const std::string& music, const PostedEvent& post) {
    for (Voice& voice : state().voices) {
        if (voice.channel != Mixer::kMusic || voice.name != music) continue;
        // From here stopPlaying with the old number no longer ends it, nor does the going of the
        // old object.
        voice.playing = post.playing;
        voice.object = post.object;
        return true;
    }
    return false;
}

void play(const BankAction& action, const std::string& folder, const PostedEvent& post) {
    if (state().suspended && !action.repeats) return;  // it would be over by the time anything is heard
    const std::string name = soundFor(action.sound, post.object);
    if (name.empty()) return;
    forgetEndedVoices();
    if (action.streamed && goesOn(name, post)) return;
    const Mixer::Channel channel =
        action.streamed ? mixer().playMusic(folder + name) : mixer().play(folder + name, action.repeats);
    if (channel == Mixer::kNone) return;
    std::erase_if(state().voices, [channel](const Voice& voice) { return voice.channel == channel; });
    state().voices.push_back({post.playing, post.object, name, channel, action.repeats});
    if (state().suspended) mixer().hold(channel, true);
    updateLoudness(state().voices.back());
}

// Reaches only voices that exist now; a sound that starts later isn't paused. A resume while
// suspended only clears the mark, and wakeUp lets the voice go on.
void setPaused(const std::string& start, bool paused) {
    for (Voice& voice : state().voices) {
        if (!startsWith(voice.name, start)) continue;
        voice.paused = paused;
        mixer().hold(voice.channel, paused || state().suspended);
    }
}

void act(const BankAction& action, const std::string& folder, const PostedEvent& post) {
    switch (action.kind) {
        case ActionKind::Play:
            return play(action, folder, post);
        case ActionKind::Stop:
            return stopVoices([&](const Voice& v) { return startsWith(v.name, action.sound); });
        case ActionKind::Mute:
            // A muted sound plays on in silence, and later ones with that beginning are muted too.
            // Unmute must name the same beginning: with a and ab muted, unmuting a leaves ab
            // silent.
            state().muted.insert(action.sound);
            return;
        case ActionKind::Unmute:
            state().muted.erase(action.sound);
            return;
        case ActionKind::Pause:
            return setPaused(action.sound, /*paused=*/true);
        case ActionKind::Resume:
            return setPaused(action.sound, /*paused=*/false);
    }
}

void actOnPosts() {
    std::vector<PostedEvent> posts;
    posts.swap(state().waiting);
    for (const PostedEvent& post : posts) {
        const Event& event = state().events[post.event];
        for (const BankAction& action : event.actions) act(action, event.folder, post);
    }
}

void holdAll(bool suspended) {
    state().suspended = suspended;
    for (const Voice& voice : state().voices) mixer().hold(voice.channel, suspended || voice.paused);
}

}  // namespace

// Succeeds without an audio device too: events are then taken and logged, but nothing plays.
Result init(int sampleRate) {
    mixer().open(sampleRate);
    return Success;
}

// Objects, banks, folder and language have to be set again after this; the event log stays.
void term() {
    mixer().close();
    state() = State();
}

void setBankFolder(const std::string& folder) { state().folder = folder; }
void setLanguage(const std::string& language) { state().language = language; }

Result loadBank(const std::string& name) {
    // The parts are simply joined: sound/ and de give sound/de/, so a folder must bring its own
    // slash.
    const std::string folder = state().folder + (state().language.empty() ? "" : state().language + "/");
    const std::optional<Bytes> text = readFile(folder + name);
    if (!text) {
        logWarning("sound: can't read the bank %s%s", folder.c_str(), name.c_str());
        return Failure;
    }
    // An event that was loaded before is replaced whole, not added to; posts still waiting for it
    // get the new actions.
    for (BankEvent& event : parseBank(std::string(text->begin(), text->end()), name))
        state().events[idFromString(event.name)] = {event.name, folder, std::move(event.actions)};
    return Success;
}

EventId idFromString(const std::string& name) {  // FNV-1a
    if (name.empty()) return 0;
    EventId id = 2166136261u;
    for (const char c : name) {
        // Only A to Z are folded, so Step and step get one id; other bytes count as they are.
        const char lower = c >= 'A' && c <= 'Z' ? static_cast<char>(c + 'a' - 'A') : c;
        id = (id ^ static_cast<unsigned char>(lower)) * 16777619u;
    }
    return id;
}

Result registerObject(ObjectId object, const std::string& name) {
    GameObject fresh;
    fresh.name = name;
    return state().objects.emplace(object, std::move(fresh)).second ? Success : Failure;
}

Result unregisterObject(ObjectId object) {
    if (state().objects.count(object) == 0) return Failure;
    actOnPosts();  // the last cry of a unit comes in the frame in which it goes
    state().objects.erase(object);
    // Sounds that play once go on to their end at the loudness they had; repeating ones have no
    // end, so they are stopped.
    stopVoices([object](const Voice& voice) { return voice.object == object && voice.repeats; });
    return Success;
}

// Height is ignored. The first call turns the object from one heard at full loudness into one with
// a place.
Result setPosition(ObjectId object, float x, float, float z) {
    const auto found = state().objects.find(object);
    if (found == state().objects.end()) return Failure;
    found->second.placed = true;
    found->second.x = x;
    found->second.z = z;
    return Success;
}

void setListenerPosition(float x, float, float z) {
    state().listenerX = x;
    state().listenerZ = z;
}

// Read when the post is acted on, not when it is posted: a switch set in between counts, while a
// sound that plays keeps its name.
void setSwitch(const std::string& group, const std::string& value, ObjectId object) {
    const auto found = state().objects.find(object);
    if (found != state().objects.end()) found->second.switches[idFromString(group)] = value;
}

// Gives 0 when the event or the object is unknown; such a post is logged but not queued. Others
// count up from 1.
PlayingId postEvent(EventId event, ObjectId object) {
    const auto known = state().events.find(event);
    const bool acts = known != state().events.end() && state().objects.count(object) > 0;
    const PostedEvent post{event, object, acts ? ++state().lastPlaying : 0,
                           known != state().events.end() ? known->second.name : std::string()};
    if (log().size() == kLoggedEvents) log().pop_front();
    log().push_back(post);
    if (acts) state().waiting.push_back(post);
    return post.playing;
}

void stopPlaying(PlayingId playing) {
    std::erase_if(state().waiting, [playing](const PostedEvent& post) { return post.playing == playing; });
    stopVoices([playing](const Voice& voice) { return voice.playing == playing; });
}

// True from the post on, before render has started anything. The mixer is asked as well, because
// ended voices stay listed until the next sweep.
bool isPlaying(PlayingId playing) {
    const auto& waiting = state().waiting;
    const auto& voices = state().voices;
    return playing != 0 &&
           (std::any_of(waiting.begin(), waiting.end(), [&](const auto& post) { return post.playing == playing; }) ||
            std::any_of(voices.begin(), voices.end(), [&](const Voice& voice) {
                return voice.playing == playing && mixer().isPlaying(voice.channel);
            }));
}

void render() {
    actOnPosts();
    forgetEndedVoices();
    for (Voice& voice : state().voices) updateLoudness(voice);
}

void suspend() { holdAll(/*suspended=*/true); }
void wakeUp() { holdAll(/*suspended=*/false); }

const std::deque<PostedEvent>& eventLog() { return log(); }
void clearEventLog() { log().clear(); }

}  // namespace engine::sound

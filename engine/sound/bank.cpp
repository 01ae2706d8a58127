/*
 * Turns the text of a bank into events, each with its list of actions. parseBank takes the first
 * word of a line as the event's name and hands the rest to parseAction, which adds an action,
 * accepts an empty rest or refuses. A refused line is logged and the reading goes on.
 */
#include "engine/sound/bank.h"

#include <algorithm>
#include <optional>
#include <sstream>
#include <unordered_map>

#include "engine/base/log.h"
#include "engine/sound/sound.h"

namespace engine::sound {
namespace {

// The word's place in the list is cast to the enum, so the words must stand in the order of
// ActionKind.
std::optional<ActionKind> kindOf(const std::string& word) {
    static constexpr const char* kWords[] = {"play", "stop", "mute", "unmute", "pause", "resume"};
    const auto* found = std::find(std::begin(kWords), std::end(kWords), word);
    if (found == std::end(kWords)) return std::nullopt;
    return static_cast<ActionKind>(found - std::begin(kWords));
}

/// What follows the event's name. An empty rest is an event that does nothing.
bool parseAction(std::istringstream& words, std::vector<BankAction>& actions) {
    std::string kind;
    if (!(words >> kind)) return true;
    const std::optional<ActionKind> known = kindOf(kind);
    if (!known) return false;
    BankAction action{*known, {}};
    std::string how;
    words >> action.sound >> how;
    action.streamed = how == "music";
    action.repeats = action.streamed || how == "loop";
    // Play needs a sound and takes only loop or music after it: play a.wav loud is refused. The
    // others take no third word but may lack a name.
    if (*known == ActionKind::Play ? action.sound.empty() || (!how.empty() && !action.repeats) : !how.empty())
        return false;
    actions.push_back(std::move(action));
    return true;
}

}  // namespace

std::vector<BankEvent> parseBank(const std::string& text, const std::string& bankName) {
    std::vector<BankEvent> events;
    std::unordered_map<EventId, std::size_t> places;
    std::istringstream lines(text);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        std::istringstream words(line);
        std::string name;
        if (!(words >> name) || name[0] == '#') continue;
        // Keyed by id, so names that differ only in the case of A to Z share one event, its
        // actions in line order.
        const std::size_t place = places.emplace(idFromString(name), events.size()).first->second;
        if (place == events.size()) events.push_back({name, {}});
        if (!parseAction(words, events[place].actions))
            logError("sound: can't read %s line %d", bankName.c_str(), number);
    }
    return events;
}

}  // namespace engine::sound

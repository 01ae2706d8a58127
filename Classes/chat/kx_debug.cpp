/*
 * Recognises a debug line by its prefix, splits it into word and argument, and runs the matching
 * entry of kDebugCommands. Answers go out through warn. A line with the prefix counts as handled
 * even when no entry matches, so debugCommand returns false only for other text.
 */
#include "Classes/chat/kx_debug.h"

#include "Classes/settings/public_const.h"
#include "Classes/ui/kit/game.h"
#include "engine/run/director.h"
#include "kxtek/base/strings.h"

namespace {

// Declared ahead because the table names this function and its body walks the table.
void listDebugCommands(const std::string&);

/// Whatever is no number counts as off.
bool getBool(const std::string& text) {
    s32 number = 0;
    return stringToInt(text, number) && number != 0;
}

void showStatistics(const std::string& argument) { engine::Director::get().setDisplayStats(getBool(argument)); }

void showRevision(const std::string&) { warn(Text("version:" + PublicConst::getInstance()->getSVN())); }

constexpr struct {
    const char* word;
    void (*run)(const std::string& argument);
} kDebugCommands[] = {{"kxhelp", listDebugCommands}, {"info", showStatistics}, {"version", showRevision}};

void listDebugCommands(const std::string&) {
    warn("Command List:");
    for (const auto& command : kDebugCommands) warn(command.word);
}

std::size_t findSeparator(const std::string& text, std::size_t from) {
    for (const char separator : {'.', '_'})
        if (const std::size_t place = text.find(separator, from); place != std::string::npos) return place;
    return text.find(' ', from);
}

void doCommand(const KXDebug::Command& given) {
    for (const auto& command : kDebugCommands)
        if (given.word == command.word) return command.run(given.argument);
    warn("Command Error");
}

}  // namespace

// "/kxtrace info 1" splits at both spaces into "info" and "1". In "/kxtrace info.1" the dot is
// found first, so the word is "1" and no command fits.
KXDebug::Command KXDebug::parseType(const std::string& text) {
    const std::size_t first = findSeparator(text, 0);
    // An empty word matches no entry, so the bare prefix is answered with the error.
    if (first == std::string::npos) return {};
    const std::size_t second = findSeparator(text, first + 1);
    if (second == std::string::npos) return {text.substr(first + 1), ""};
    return {text.substr(first + 1, second - first - 1), text.substr(second + 1)};
}

bool KXDebug::debugCommand(const std::string& text) {
    if (!isDebugCommand(text)) return false;
    doCommand(parseType(text));
    return true;
}

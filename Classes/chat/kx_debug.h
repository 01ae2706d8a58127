#pragma once

#include <string>

/// Commands that a tester types into the chat: "/kxtrace kxhelp" lists them. Their answers are warnings.
class KXDebug {
  public:
    /// True when the text is meant as one, even a wrong one: then it is no chat.
    static bool debugCommand(const std::string& text);
    [[nodiscard]] static bool isDebugCommand(const std::string& text) { return text.starts_with("/kxtrace"); }

    struct Command {
        std::string word;
        std::string argument;
        friend bool operator==(const Command&, const Command&) = default;
    };
    /// A dot parts them before an underscore does, and that before a space, wherever they stand.
    [[nodiscard]] static Command parseType(const std::string& text);
};

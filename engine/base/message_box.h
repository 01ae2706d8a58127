#pragma once

#include <deque>
#include <string>

namespace engine {

/// Shows a box over the scene until it is tapped. Any thread; never waits. The text is logged too.
void messageBox(const std::string& text, const std::string& title);

struct MessageBoxText {
    std::string text;
    std::string title;
};
/// The boxes that wait for a tap, the shown one first. GL thread; the director draws and closes them.
[[nodiscard]] const std::deque<MessageBoxText>& openMessageBoxes();
void closeMessageBox();

/// Reports a broken promise of the code in a box titled "Assert error" and goes on. `source` names the
/// file without its ending, such as "kxtek/KXNode". Bad data never comes here: it is a result.
void assertionFailed(const char* source, const char* function, int line);

}  // namespace engine

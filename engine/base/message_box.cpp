/*
 * Queues message boxes for the director: any thread may ask for one, but the queue itself changes
 * on the GL thread, which is why it has no lock.
 */
#include "engine/base/message_box.h"

#include "engine/base/gl_thread.h"
#include "engine/base/log.h"

namespace engine {
namespace {
std::deque<MessageBoxText>& boxes() {
    static std::deque<MessageBoxText> all;
    return all;
}
}  // namespace

void messageBox(const std::string& text, const std::string& title) {
    logWarning("%s: %s", title.c_str(), text.c_str());
    // The closure owns both texts, as the caller's strings may be gone by then.
    postToGLThread([box = MessageBoxText{text, title}] { boxes().push_back(box); });
}

const std::deque<MessageBoxText>& openMessageBoxes() { return boxes(); }

void closeMessageBox() {
    if (!boxes().empty()) boxes().pop_front();
}

void assertionFailed(const char* source, const char* function, int line) {
    messageBox(std::string(source) + " function:" + function + " line:" + std::to_string(line), "Assert error");
}

}  // namespace engine

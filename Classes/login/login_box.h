#pragma once

#include <string>

#include "Classes/settings/colours.h"

namespace engine {
class Node;
}  // namespace engine
class TopUIEditNode;
class UIEditTouchListener;

enum BoxTag { kTimeoutBox = 101, kRefusalBox = 102, kDownloadBox = 103, kQuitBox = 104 };

/// Lays a message box over a layer of the login; the text of its second button makes it a question. The listener hears
/// of the buttons and knows the box by its surface's tag. An empty text says that the server doesn't answer.
void showLoginBox(engine::Node* layer, UIEditTouchListener* listener, int tag, const std::string& text,
                  const std::string& ok, const std::string& cancel = {});
/// With an "OK" to close it.
void showLoginMessage(engine::Node* layer, UIEditTouchListener* listener, int tag, const std::string& text);
/// Those that the layer still shows. Nobody hears of it.
void closeLoginMessages(engine::Node* layer);

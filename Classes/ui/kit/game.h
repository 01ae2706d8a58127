#pragma once

#include <string_view>

#include "Classes/store/running.h"
#include "Classes/ui/kit/text.h"

class MenuController;
class NetDataPackage;

// What panels and handlers ask of the running game, a line each. Without a game they do nothing.

/// Opens a panel on the UI layer, over the others or in place of the front one. Null is ignored.
void showPanel(MenuController* panel, bool closeCurrent = false);
/// Whether a panel of this class is open on the UI layer.
[[nodiscard]] bool isPanelOpen(std::string_view className);
void showRecharge();

/// A line that drops in under the top edge.
void warn(const Text& text, int rgb = kWarningRed);
/// The same with the text that the server has put next in the packet.
void warnOf(NetDataPackage* package);
/// Whether the reply is a refusal; then its text has been shown.
bool refused(NetDataPackage* reply);
/// One line on a dark strip in the middle.
void inform(const Text& text);

#pragma once

#include <string>

#include "Classes/ui/kit/widget.h"

namespace engine {
class DigitLabel;
}

/// What the panels of rewards and activities show alike.
namespace welfareLooks {

/// What lies over what, when effects play on a panel at once.
enum class Depth { Glow = 9, Gift, Title };
/// Plays an effect of that name once in the middle of the screen, on a panel.
Widget playOnScreen(Widget panel, const std::string& name, Depth depth);
/// A reward has been taken: the gift, in front of a glow.
void playClaimFlash(Widget panel);
/// The same through the UI layer's queue of celebrations.
void celebrateClaim();

/// Empty picture digits, from the left end of the widget on. Null without the picture.
engine::DigitLabel* addDigits(Widget widget, const std::string& picture, int width, int height, char first);
/// Makes a pane stop at whole pages, side by side.
void scrollByPages(Widget pane);
/// After its rows were made: the last page is as wide as the others, however few it holds.
void fillUpPages(Widget pane, int entries, int entriesOnPage);
void turnPage(Widget pane, bool forward);

}  // namespace welfareLooks

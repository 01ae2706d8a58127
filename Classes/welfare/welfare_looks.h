#pragma once

#include <string>

#include "Classes/ui/kit/widget.h"

namespace engine {
class DigitLabel;
}

/// What the panels of rewards and activities show alike.
namespace welfareLooks {

/// Plays the effect that has this name, and its file in the usual place, on the widget's middle.
Widget playUiEffect(Widget widget, const std::string& name, bool loop);
/// The same once in the middle of the screen, on a panel; a higher order lies in front.
Widget playOnScreen(Widget panel, const std::string& name, int order);
/// A reward has been taken: the gift, in front of a glow.
void playClaimFlash(Widget panel);
/// The same through the UI layer's queue of celebrations.
void celebrateClaim();

/// Empty picture digits, from the left end of the widget on. Null without the picture.
engine::DigitLabel* addDigits(Widget widget, const std::string& picture, int width, int height, char first);
/// Makes a pane stop at whole pages, side by side.
void scrollByPages(Widget pane);
void turnPage(Widget pane, bool forward);

}  // namespace welfareLooks

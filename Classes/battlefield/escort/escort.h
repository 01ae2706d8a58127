#pragma once

#include "Classes/ui/kit/widget.h"

/// Replies that others hear too.
enum EscortCode : u16 {
    kEscortConfigured = 0x6A00,
    kCartsOffered = 0x6A02,
    kMultiplierOffered = 0x6A0A,
};

enum EscortState : u8 { kEscortUnderWay = 1, kEscortNotOffered = 2, kEscortInterrupted = 3 };

/// A cart of a level from 1 to 5, or the nearest of them: its name on the label, and its pictures among the widgets.
void showCart(Widget around, const char* titleLabel, int level);

/// The hero walks to where the escort needs him, as if its line in the tracker were tapped.
void walkToEscort();

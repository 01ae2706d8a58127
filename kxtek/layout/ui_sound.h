#pragma once

/// Plays a UI sound by its number, through the director's sound listener. 0 and below are none.
void playUISound(int id);

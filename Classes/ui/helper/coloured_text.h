#pragma once

#include "kxtek/ui/text/text_layer.h"

class MultiText;
class Text;

/// Adds a text in one colour, 0xRRGGBB. Words aren't broken. A size of 0 is the block's own.
void addColouredText(MultiText* block, const Text& text, int rgb, int size, TextAnchor anchor);

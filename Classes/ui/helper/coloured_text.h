#pragma once

#include <string>

#include "kxtek/ui/text/text_layer.h"

class MultiText;

/// Adds a text in one colour, 0xRRGGBB, that may be markup or hold some. What doesn't parse is shown as it stands.
/// Words aren't broken. A size of 0 is the block's own.
void addColouredText(MultiText* block, const std::string& text, int rgb, int size, TextAnchor anchor);

/// Of an element the parser keeps only the text before its first child. This rewrites markup such as `a <f>b</f> c` so
/// that all of it shows, spaces included.
[[nodiscard]] std::string keepLooseText(const std::string& markup);

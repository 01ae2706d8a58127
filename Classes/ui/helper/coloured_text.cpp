/*
 * Turns the text's markup into a node, sets colour and size on it and adds it to the block;
 * 0xFFCC00 becomes "ffffcc00", fully opaque.
 */
#include "Classes/ui/helper/coloured_text.h"

#include "Classes/ui/kit/text.h"
#include "Classes/ui/text/multi_text.h"
#include "kxtek/files/xml_node.h"

void addColouredText(MultiText* block, const Text& text, int rgb, int size, TextAnchor anchor) {
    block->getLayer()->setKeepWords(true);
    const auto words = text.markup().read();
    words->setAttribute("color", kxStringFormat("ff{0%06x}", rgb & 0xFFFFFF));
    if (size) words->setAttribute("size", std::to_string(size));
    block->addXMLNode(words.get(), anchor);
}

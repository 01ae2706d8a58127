/*
 * Merges attributes field by field, where an unset value never erases a set one.
 */
#include "kxtek/ui/text/text_attribute.h"

bool TextAttribute::isValid() const {
    return color.a != 0 || size != 0 || !face.empty() || !img.empty() || !spr.empty() || !link.empty();
}

void TextAttribute::combine(const TextAttribute& other, bool replaceLink) {
    if (other.color.a != 0) color = other.color;
    if (other.size != 0) size = other.size;
    if (!other.face.empty()) face = other.face;
    if (!other.img.empty()) img = other.img;
    if (!other.spr.empty()) spr = other.spr;
    // Appending "b" to "a" gives "ab"; an empty link changes nothing in either mode.
    if (!replaceLink)
        link += other.link;
    else if (!other.link.empty())
        link = other.link;
}

TextAttribute TextAttribute::combine(const TextAttribute& below, const TextAttribute& above) {
    // A copy takes the changes, so both arguments stay as they are.
    TextAttribute both = below;
    both.combine(above, /*replaceLink=*/true);
    return both;
}

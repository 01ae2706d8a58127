/*
 * Makes pooled rich text blocks; the form with a width alone passes a height of 0, which
 * MultiText::init takes as "grow".
 */
#include "Classes/ui/text/kx_text_show.h"

KXTextShow* KXTextShow::node(int width, int borderWidth, const Color& borderColor) {
    return node(engine::Size{static_cast<float>(width), 0}, borderWidth, borderColor);
}

KXTextShow* KXTextShow::node(const engine::Size& size, int borderWidth, const Color& borderColor) {
    auto* const text = engine::autoreleased(new KXTextShow);
    text->init(size, borderWidth, borderColor);
    return text;
}

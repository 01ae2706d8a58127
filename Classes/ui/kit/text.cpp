/*
 * Looks up table texts, and colours a text in its markup while its plain string stays as it was.
 */
#include "Classes/ui/kit/text.h"

#include "Classes/settings/text_parse.h"

Text::Text(const TextId& id) : Text(id.str(), Markup(id.str())) {}

Text coloured(const Text& text, int rgb) {
    return {text.str(),
            Markup(kxStringFormat("<f color=\"ff{0%06x}\">{1%s}</f>", rgb & 0xFFFFFF, text.markup().source()))};
}

std::string TextId::str() const { return TextParse::getString(table, id); }

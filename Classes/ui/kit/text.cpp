#include "Classes/ui/kit/text.h"

#include "Classes/settings/text_parse.h"
#include "Classes/ui/text/multi_text.h"
#include "kxtek/base/strings.h"

Text::Text(std::string plain)
    : plain_(std::move(plain)), markup_(stringReplace(MultiText::escaped(plain_), "\n", "<br/>")) {}

Text::Text(const TextId& id) : plain_(id.str()), markup_(plain_) {}

Text coloured(const Text& text, int rgb) {
    return {text.str(), kxStringFormat("<f color=\"ff{0%06x}\">{1%s}</f>", rgb & 0xFFFFFF, text.markup())};
}

std::string TextId::str() const { return TextParse::getString(table, id); }

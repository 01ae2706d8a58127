#include "Classes/ui/helper/coloured_text.h"

#include <algorithm>

#include "Classes/ui/text/multi_text.h"
#include "kxtek/base/string_format.h"

namespace {

/// The parser drops each "&" that begins no entity.
std::string keepAmpersands(const std::string& text) {
    constexpr std::string_view kEntities[] = {"&amp;", "&lt;", "&gt;", "&quot;", "&apos;", "&#"};
    std::string kept;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const std::string_view rest = std::string_view(text).substr(i);
        const bool isBare = rest[0] == '&' && std::none_of(std::begin(kEntities), std::end(kEntities),
                                                           [rest](auto entity) { return rest.starts_with(entity); });
        kept += isBare ? "&amp;" : rest.substr(0, 1);
    }
    return kept;
}

/// A text between tags as an element of its own. Spaces at its ends, which the parser would cut, become tags too.
std::string asElement(std::string_view run) {
    const std::size_t first = run.find_first_not_of(" \t\r\n");
    if (first == std::string_view::npos) return run.empty() || run.find('\n') != std::string_view::npos ? "" : "<p/>";
    return std::string(run.front() == ' ' ? "<p/>" : "") + "<t>" + std::string(run) + "</t>" +
           (run.back() == ' ' ? "<p/>" : "");
}

}  // namespace

std::string keepLooseText(const std::string& markup) {
    if (markup.find('<') == std::string::npos) return markup;
    std::string kept;
    for (std::size_t at = 0; at < markup.size();) {
        const std::size_t tag = std::min(markup.find('<', at), markup.size());
        const std::size_t tagEnd = markup.find('>', tag);
        if (tag < markup.size() && tagEnd == std::string::npos) return markup;
        kept += asElement(std::string_view(markup).substr(at, tag - at));
        at = tag < markup.size() ? tagEnd + 1 : tag;
        kept.append(markup, tag, at - tag);
    }
    return kept;
}

void addColouredText(MultiText* block, const std::string& text, int rgb, int size, TextAnchor anchor) {
    block->getLayer()->setKeepWords(true);
    char colour[9];
    std::snprintf(colour, sizeof(colour), "ff%06x", rgb & 0xFFFFFF);
    const int points = size ? size : static_cast<int>(block->getFontSize());
    const auto markup = [&](const std::string& content) {
        return kxStringFormat("<f color=\"{0%s}\" size=\"{1%d}\">{2%s}</f>", colour, points, content);
    };
    if (!block->addText(markup(keepLooseText(keepAmpersands(text))), anchor))
        block->addText(markup(MultiText::escaped(text)), anchor);
}

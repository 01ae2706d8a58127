/*
 * Fills a scrolling list with the rights of the guild's posts, group by group. Each group is one
 * text, cut at its commas into rows.
 */
#include "Classes/guild/members/legion_authority.h"

#include <cmath>

#include "Classes/ui/panel/close_child.h"

namespace {

const PanelLayout kAuthorityLayout{"juntuan/ui_juntuan9.gui.xml", {"nrk", "close"}};
constexpr TextId kGroupsOfRights[] = {{24, 201}, {24, 202}, {24, 203}};  // a heading and its rights, with commas
constexpr float kRightsIndent = 20;
constexpr int kRightsYellow = 0xFFFF00;

}  // namespace

bool LegionAuthority::init() {
    if (!open(kAuthorityLayout)) return false;
    onTap({{"close", [this] { CloseChild::closeChild(this, nullptr, nullptr, /*remove=*/true); }}});
    const Widget list = ui["nrk"].scrollVertically();
    // A row is a tenth of the visible height, rounded down: 455 gives 45.
    const float height = std::floor(list.parent().size().height / 10);
    float y = 0;
    // With rows of 45, a group "A,b,c" puts its heading at x 0, y 0 and its rights at x 20, y 45
    // and 90. The extra step after the group leaves one empty row, so the next starts at 180.
    for (const TextId& group : kGroupsOfRights) {
        float x = 0;
        for (const std::string& piece : split(group.str(), ",")) {
            list.add(GetItem({list.size().width - 2 * kRightsIndent, height}, x, y, piece));
            x = kRightsIndent;
            y += height;
        }
        y += height;
    }
    return true;
}

engine::Node* LegionAuthority::GetItem(const engine::Size& size, float x, float y, const std::string& text) {
    engine::Node* const row = engine::autoreleased(new UIComponent);
    row->setContentSize(size);
    Widget(row).moveTo(x, y).setRichText(markup(text), {.color = kRightsYellow, .middle = true});
    return row;
}

// There is at least one piece, even for an empty text. "a,b," gives "a" and "b", as nothing is
// left after the last comma, while ",a" begins with an empty piece. An empty delimiter returns the
// text whole.
std::vector<std::string> LegionAuthority::split(std::string_view text, std::string_view delimiter) {
    std::vector<std::string> pieces;
    do {
        const std::size_t end = delimiter.empty() ? text.npos : text.find(delimiter);
        pieces.emplace_back(text.substr(0, end));
        text = end == text.npos ? "" : text.substr(end + delimiter.size());
    } while (!text.empty());
    return pieces;
}

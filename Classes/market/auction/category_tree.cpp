/*
 * Builds the two-level category list from the auction config. A tap on a category goes through
 * toggle(), which sets the open category before it calls choose_; the owner then comes back with
 * initSuchMenu(), which throws the rows away and builds them anew. Section and menu names count
 * from 1, category numbers from 0.
 */
#include "Classes/market/auction/category_tree.h"

#include <algorithm>

#include "Classes/market/auction/market_query.h"
#include "Classes/ui/kit/controls.h"
#include "kxtek/base/strings.h"
#include "kxtek/ui/scroll_node.h"

namespace {

constexpr char kCategorySection[] = "DaLei";

std::string subCategorySection(int category) { return "XiaoLei_" + std::to_string(category + 1); }
int menuCount(const std::string& section) {
    // The cap of 255 lets the numbers fit the u8 of a choice.
    return std::clamp(stringToInt(auctionConfig(section, "MaxIndex", "1")), 0, 255);
}
std::string menuName(const std::string& section, int number) {
    return auctionConfig(section, "Menu" + std::to_string(number));
}

}  // namespace

int CategoryTree::subCategoryCount(int category) { return menuCount(subCategorySection(category)); }

void CategoryTree::initSuchMenu(u8 category, u8 subCategory) {
    const Widget list = ui_["gdkuanga"];
    if (!list.scrollNode()) return;
    const bool chosen = category != 0 || subCategory != 0;  // 0 and 0 is a search in all
    // Opening category 0 also arrives here as 0 and 0. toggle() has set openMainType_ to 0 by
    // then, so the two agree and it stays open; after a closing tap openMainType_ is -1, they
    // differ, and none is opened.
    if (category != openMainType_) openMainType_ = chosen ? category : kNoneOpen;
    float top = list.scrollNode()->getWindowRect().y;
    // A rebuild keeps the old scroll position unless the open category has changed; then the list
    // goes to the row of `category`, which is the first row after a closing tap.
    const bool moves = std::exchange(scrolledTo_, openMainType_) != openMainType_;
    list.clear();
    float y = 0;
    for (int main = 0, count = menuCount(kCategorySection); main < count; ++main) {
        if (moves && main == category) top = y;
        const Widget row = addRow("daleicopy", y);
        row["daleiname"].setText(menuName(kCategorySection, main + 1));
        withoutPressEffect(row["daleibtn"]).check(main == category).onTap([this, main] { toggle(main); });
        for (int sub = 1, subs = main == openMainType_ ? subCategoryCount(main) : 0; sub <= subs; ++sub) {
            const Widget inner = addRow("xiaoleicopy", y);
            inner["xiaoleiname"].setText(menuName(subCategorySection(main), sub));
            inner["xiaoleibtn"].check(sub == subCategory).onTap([this, category, sub] {
                choose_(category, static_cast<u8>(sub));
            });
        }
    }
    list.scrollNode()->resetBounds();
    list.scrollTo(0, top);
}

Widget CategoryTree::addRow(const char* pattern, float& y) const {
    const Widget row = ui_[pattern].copy();
    ui_["gdkuanga"].add(row.moveTo(row.position().x, y).node());
    y += row.size().height;
    return row;
}

void CategoryTree::toggle(int category) {
    openMainType_ = category == openMainType_ ? kNoneOpen : category;
    choose_(static_cast<u8>(std::max(openMainType_, 0)), 0);
}

/*
 * Fills the paged form of the item pop-up from a record: a page with the item's lines, a page with
 * its suit, and the buttons for its actions. Each page has a scroll list that is found again by
 * its tag and refilled through a LineStack. Menu buttons are copies of pattern buttons, tagged
 * upwards from kFirstMenuTag, with menuCount_ as the count that placing, finding and removing them
 * share. A button carries its action's number as its user tag. The page shown is read back from
 * the scroll view into pageIndex_, which sets the two tabs.
 */
#include "Classes/items/detail/paged_view.h"

#include <algorithm>

#include "Classes/items/detail/detail_card.h"
#include "Classes/items/detail/line_stack.h"
#include "Classes/items/item_kinds.h"
#include "Classes/items/item_slots.h"
#include "Classes/items/item_texts.h"
#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"
#include "Classes/settings/colours.h"
#include "Classes/ui/text/text_show_parse.h"
#include "Classes/ui/util/ui_functions.h"
#include "VarskMobileCom/Ui/ui_edit/scroll_node_ext.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/layout/component.h"

namespace itemDetail {
namespace {

constexpr short kAcross = 1;
// Children are looked up by these tags, so they must differ, and nothing else in the menu's parent
// may use numbers from 1000 on.
constexpr int kContentTag = 2, kSuitTag = 3, kFirstMenuTag = 1000;
// The 30 and 32 taken off are twice the margins in kPageMargin, so these change together.
constexpr engine::Size kContentRoom{425 - 30, 400 - 32};
constexpr engine::Point kPageMargin{15, 16};
constexpr int kMinInfoHeight = 320, kMaxInfoHeight = 345;
constexpr int kKindYellow = 0xEFE76E, kBrightGreen = 0x63FF02, kAmber = 0xE8B01A, kFaded = 0x8D8B89;

constexpr TextId kPagedLevel{1, 1021};
constexpr TextId kSuitEffects{1, 70}, kSuitPieces{1, 199};

/// The parent's list with that tag, made when it is first needed.
Widget listIn(Widget parent, int tag, const engine::Size& size, const engine::Point& place) {
    // A list found again keeps its size and place; `size` and `place` count only when it is made.
    if (const Widget there = parent.node()->getChildByTag(tag); there.as<UIScrollNodeExt>()) return there;
    auto* const list =
        engine::autoreleased(new UIScrollNodeExt(static_cast<u16>(size.width), static_cast<u16>(size.height)));
    list->setHorizontalScroll(false);
    list->setElasticity(false);
    list->setShowSideBar(false);
    list->setPosition(place);
    parent.node()->addChild(list, -1, tag);
    return list;
}

// The type follows in brackets only when it differs from the part: "Weapon" and "Sword" give
// "Weapon(Sword)", while "Ring" and "Ring" give "Ring". A chest has no kind text.
Text pagedKind(const YQPropItemDetailInfoReponse& record) {
    if (record.kind == kChestItem) return {};
    if (!record.equip) return record.compose ? Text(kRecipeWord) : itemKindName(record.kind);
    const std::string part = partName(record.equip->part);
    const std::string type = equipKindName(*record.equip);
    return type == part ? Text(part) : markup("{0%s}({1%s})", part, type);
}

void addPagedEquipment(LineStack& lines, const YQPropItemDetailInfoReponse& record) {
    constexpr struct {
        TextId text;
        int size, rgb;
    } kFixedLines[] = {{{1, 1010}, 16, kBrightGreen}, {{1, 1011}, 16, kBrightGreen}, {{1, 1012}, 16, kFaded},
                       {{1, 1012}, 16, kFaded},       {{1, 1013}, 16, kWarningRed},  {{1, 1014}, 18, kBrightGreen},
                       {{1, 1015}, 16, kBrightGreen}, {{1, 1016}, 16, kFaded},       {{1, 1017}, 16, kFaded}};
    const EQUIP_DETAIL& piece = *record.equip;
    if (!record.atrributes.empty()) {
        const ITEM_ATRRIBUTE& main = record.atrributes.front();
        lines.createLine();
        lines.text(markup("{0%s}{1%d} + {2%d}", main.atrributeName, main.value, main.valueMax), {.size = 18});
    }
    // A text of the piece's own takes the place of the extra attributes and the fixed lines below.
    if (!piece.extraText.empty()) return lines.text(markup(piece.extraText), {16, kBrightGreen});
    if (!piece.extraAtrributes.empty()) lines.text(kMainAttributes, {16, kBrightGreen});
    for (const ITEM_ATRRIBUTE& extra : piece.extraAtrributes)
        lines.text(markup("{0%s} + {1%d}", extra.atrributeName, extra.value), {.size = 16});
    for (const auto& line : kFixedLines) lines.text(line.text, {line.size, line.rgb});
}

void addPagedItem(LineStack& lines, const YQPropItemDetailInfoReponse& record) {
    const Text name = record.equip ? markup("{0%s}({1%s})", record.name, record.subName) : Text(record.name);
    // The larger size covers the name alone; the kind and score on the second line keep the size
    // that slotRow sets.
    const Text title = markup("<f size=\"24\">{0%s}</f>", coloured(name, getQualityColor(record.quality))) + "\n";
    const Text score = record.equip ? "   " + scoreLine(record, kBrightGreen, 0xFF0002) : Text();
    lines.slotRow(record.icon, record.quality, title + coloured(pagedKind(record) + score, kKindYellow), {}, 1);
    if (record.equip) {
        addPagedEquipment(lines, record);
    } else {
        lines.text(markup("{0%s}:{1%d}", kPriceLabel, record.price), {16, kKindYellow});
        lines.text(markup("{0%s}:{1%d}", kPagedLevel, record.needLevel), {16, kKindYellow});
        lines.createLine();
    }
    lines.skip(2);
    if (record.desc.empty()) return;
    // The description is already in the list when it is asked for its other data, so that node
    // lands below it. It may be null.
    if (UIComponent* const amounts = lines.description(record.desc, {14, kAmber})->createOtherData(nullptr))
        lines.node(amounts);
    if (record.equip) lines.createLine();
}

void addSuit(LineStack& lines, const EQUIP_DETAIL& piece) {
    const float x = kPageMargin.x;
    // Two worn pieces of a suit of four show as (2/4).
    lines.text(
        markup("{0%s}({1%d}/{2%d})", piece.suitName, piece.suitWornNum, static_cast<int>(piece.suitParts.size())),
        {22, kAmber, x});
    for (const SUIT_PART& part : piece.suitParts) lines.text(Text(part.name), {22, part.active ? 0xFF8C00 : kFaded, x});
    if (piece.suitEffects.empty()) return;
    lines.createLine();
    lines.text(kSuitEffects, {22, kSand, x});
    for (const SUIT_PART& effect : piece.suitEffects)
        lines.text(markup("{0%d}{1%s}", effect.partsNeeded, kSuitPieces) + "\n" + effect.name,
                   {22, effect.active ? kBrightGreen : kFaded, 32});
}

/// The layout's own button for an action; 0 when it has none.
int fixedButtonOf(int action) {
    // kChooseMode3 and kChooseMode1 share button 4. If a menu offers both, the later one in the
    // menu's order overwrites the button's action.
    constexpr std::pair<int, int> kFixed[] = {{kDiscard, 2},     {kDecompose, 3},   {kChooseMode3, 4},
                                              {kChooseMode1, 4}, {kChooseMode2, 5}, {kBackToShopMode, 6},
                                              {kTellMarket, 7},  {kEngrave, 8}};
    for (const auto& [id, button] : kFixed)
        if (id == action) return button;
    return 0;
}

}  // namespace

void PagedView::turnTo(int page) {
    if (KXUIScrollNode* const pages = ui_["hd1"].scrollNode())
        pages->setPageIndex(kAcross, static_cast<short>(page), /*animate=*/true);
    updatePage();
}

void PagedView::updatePage() {
    KXUIScrollNode* const pages = ui_["hd1"].scrollNode();
    if (!pages) return;
    // Holds the index to the last page: with two pages, an index of 5 becomes min(6, 2) - 1 = 1.
    pageIndex_ = std::min(pages->getPageIndex(kAcross) + 1, pages->getMaxPageNum(kAcross)) - 1;
    ui_["but111"].check(pageIndex_ == 0);
    ui_["but222"].check(pageIndex_ != 0);
}

float PagedView::createContent(Widget parent, const YQPropItemDetailInfoReponse& record) const {
    if (!parent) return 0;
    const Widget list = listIn(parent, kContentTag, kContentRoom, kPageMargin);
    LineStack lines(list, 10);
    addPagedItem(lines, record);
    const auto height = static_cast<float>(std::clamp(lines.height(), kMinInfoHeight, kMaxInfoHeight));
    // This must come before `lines` is destroyed, since its destructor resets the view's bounds.
    list.node()->setContentSize({lines.width(), height});
    return height;
}

void PagedView::createSuit(const YQPropItemDetailInfoReponse& record, int height) const {
    const Widget page = ui_["tz11"];
    if (!page || !record.equip) return;
    // The page is resized before its size is read for the list. A height of 320 gives a page of
    // 304 and room for 304 - 32 = 272; a list with fewer lines is cut to their height.
    page.node()->setContentSize({page.size().width, static_cast<float>(height) - kPageMargin.y});
    const engine::Size room{page.size().width, std::max(0.0f, page.size().height - 2 * kPageMargin.y)};
    const Widget list = listIn(page, kSuitTag, room, {0, kPageMargin.y});
    LineStack lines(list, kPageMargin.y);
    addSuit(lines, *record.equip);
    list.node()->setContentSize({room.width, std::min(static_cast<float>(lines.height()), room.height)});
    // A record has one suit, so there is no page to turn to.
    ui_.hideAll({"but111", "but222"});
    if (KXUIScrollNode* const pages = ui_["hd1"].scrollNode()) pages->setHorizontalScroll(false);
}

// Old buttons are removed from the parent given now, so repeated calls need the same parent.
// Answers the height below the last row, which is y itself when no button was added.
int PagedView::createMenu(Widget parent, int y, int context, const Subject& subject) {
    if (!parent) return y;
    while (menuCount_ > 0) parent.node()->removeChildByTag(kFirstMenuTag + --menuCount_);
    for (int number = 0; number <= 8; ++number) ui_.at("but", number).hide();  // the first two are patterns
    const int rowStep = static_cast<int>(ui_["but1"].size().height) + 6;
    Widget last;
    for (const int action : menuOf(context)) {
        const Availability state = availability(action, subject);
        if (state == kNotOffered) continue;
        // The layout's own buttons stay where they are and are not counted, so they leave no gap
        // in the grid.
        if (const int fixed = fixedButtonOf(action)) {
            if (auto* const button = ui_.at("but", fixed).show().as<KXUIEComponent>()) button->setUEUserTag(action);
            continue;
        }
        // Two columns, centred at a quarter and three quarters of the width. With a width of 400,
        // the third button (menuCount_ 2) has its middle at 100, one row step below y. The place
        // is worked out first because addMenuButton raises the count.
        const float middle = parent.size().width * (menuCount_ % 2 ? 0.75f : 0.25f);
        const int top = y + menuCount_ / 2 * rowStep;
        last = addMenuButton(parent, action, state);
        last.moveTo(middle - last.size().width / 2, static_cast<float>(top));
    }
    // A single button leaves its column for the x of the pattern.
    if (menuCount_ == 1) last.moveTo(ui_["but1"].position().x, static_cast<float>(y));
    return y + (menuCount_ + 1) / 2 * rowStep;
}

Widget PagedView::addMenuButton(Widget parent, int action, Availability state) {
    const int tag = kFirstMenuTag + menuCount_;
    const Widget button = ui_[state == kRefused ? "but0" : "but1"].copy(tag);
    if (!button) return {};
    // Counted only once the copy exists, so the tags run without gaps, as removal in createMenu
    // and getButtonWithIndex need.
    ++menuCount_;
    button.as<KXUIEComponent>()->setUEUserTag(action);
    parent.add(button.add(atlasPicture(getMenuNamePic(action), button.size())).node());
    return button;
}

// Finds a button only if createMenu was given "tz1" as its parent. The index follows the order in
// which buttons were added, without the layout's own; an index past the last gives an empty
// widget.
Widget PagedView::getButtonWithIndex(int index) const {
    engine::Node* const menu = ui_["tz1"].node();
    return menu ? menu->getChildByTag(kFirstMenuTag + index) : nullptr;
}

}  // namespace itemDetail

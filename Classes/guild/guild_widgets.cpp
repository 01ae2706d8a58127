/*
 * Gives guild panels their text inputs, the selection of one row in a list, the step from page to
 * page and the paths of numbered pictures. Selection takes two calls in order: makeSelectable
 * gives a row's toggle the name by which selectRow later finds it. The inputs differ in what they
 * are built on, a widget of the layout, an empty place or a scroll pane, but the two for names
 * share one limit.
 */
#include "Classes/guild/guild_widgets.h"

#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/text/combox_text_input_area.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "kxtek/base/saturate.h"
#include "kxtek/layout/text_input.h"
#include "kxtek/ui/scroll_node.h"

namespace {

constexpr int kNameCharacters = 12;
constexpr int kTextCharacters = 200;
constexpr const char* kInputFont = "Helvetica-Bold";
constexpr int kInputFontSize = 22;
constexpr const char* kRowToggle = "LegionItem";

KXUIScrollNode* addScrollNode(Widget canvas, float top, float bottom) {
    const engine::Size room = canvas.size();
    // Five units stay free at each side: a canvas of 300 by 200 with margins of 10 gets a pane of
    // 290 by 180. A canvas smaller than its margins gives a negative difference, hence saturated()
    // before the u16.
    KXUIScrollNode* const scroll = engine::autoreleased(
        new KXUIScrollNode(saturated<u16>(room.width - 10), saturated<u16>(room.height - top - bottom)));
    scroll->setPosition({5, top});
    canvas.add(scroll);
    return scroll;
}

}  // namespace

SimpleTextInput* limitToName(Widget input, int rgb) {
    const auto* const widget = input.as<KXUITextInput>();
    if (!widget) return nullptr;
    SimpleTextInput* const line = widget->getTextField();
    line->setMaxCharCount(kNameCharacters);
    line->getTextField()->setColor(KXUtilExt::getInstance()->getColor3B(rgb));
    return line;
}

engine::Ref<TextInputUI> addNameInput(Widget place, int rgb, const std::string& placeholder) {
    const engine::Ref<TextInputUI> line(TextInputUI::node("", place.size()));
    line->setStyle(KXUtilExt::getInstance()->getColor3B(rgb), kInputFont, kInputFontSize, engine::HAlign::Center,
                   placeholder);
    line->setTextSize(kNameCharacters);
    Widget(line.get()).enable().moveTo(5, 5);
    // The line takes the taps, not the widget that holds it.
    place.disable().add(line.get());
    return line;
}

ComboxTextInputArea* addTextArea(Widget place, int rgb, float top, float bottom) {
    if (!place) return nullptr;
    // A pane that is there already is used as it is; the margins count just for a new one.
    KXUIScrollNode* const scroll = place.scrollNode() ? place.scrollNode() : addScrollNode(place, top, bottom);
    const engine::Size room = scroll->getContentSize();
    ComboxTextInputArea* const area =
        ComboxTextInputArea::node(static_cast<int>(room.width) - 10, static_cast<int>(room.height) - 10, scroll);
    area->setStyle(KXUtilExt::getInstance()->getColor(rgb, 255), kInputFont, kInputFontSize, TEXT_ANCHOR_LEFT);
    area->setTextSize(kTextCharacters);
    return area;
}

void makeSelectable(Widget row, std::function<void(Widget toggle)> onTap) {
    // The toggle starts unchecked, and from here on it is found by its new name.
    const Widget toggle = withoutPressEffect(row["xuanzhong"]).rename(kRowToggle).check(false).enable();
    // The toggle is bound as the first argument, so the caller's function learns which one was
    // tapped.
    toggle.onTap(std::bind_front(std::move(onTap), toggle));
}

void selectRow(Widget list, Widget row) {
    // Rows are compared by node. A row that isn't in the list leaves the whole list unchecked.
    for (const Widget& each : rowsOf(list)) each[kRowToggle].check(each.node() == row.node());
}

int pageBehind(Widget moreButton, int page) {
    enum { kPageBefore = 1, kNextPage = 2 };
    const auto* const button = moreButton.as<KXUIEComponent>();
    const int way = button ? button->getEditUserTag() : 0;
    // Page 3 leads back to 2, and page 1 stays 1. The way forward has no upper bound, so the
    // caller must cope with a page past the last. With another tag, or a widget of another class,
    // the page stays as it is.
    if (way == kPageBefore) return std::max(page - 1, 1);
    return way == kNextPage ? page + 1 : page;
}

std::string guildPicture(const std::string& prefix, u32 number, const std::string& suffix) {
    // The suffix goes between the number and the extension: "zongmen/", 3 and "b" give
    // "pelkui/res/picture/zongmen/3b.png".
    return "pelkui/res/picture/" + prefix + std::to_string(number) + suffix + ".png";
}

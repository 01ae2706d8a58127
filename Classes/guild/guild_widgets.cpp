#include "Classes/guild/guild_widgets.h"

#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/text/combox_text_input_area.h"
#include "kxtek/layout/text_input.h"
#include "kxtek/ui/scroll_node.h"

namespace {

constexpr int kNameCharacters = 12;
constexpr int kTextCharacters = 200;
constexpr const char* kInputFont = "Helvetica-Bold";
constexpr int kInputFontSize = 22;
constexpr const char* kRowToggle = "LegionItem";

Color opaque(int rgb) {
    Color color;
    color.setARGB(0xFF000000 | static_cast<u32>(rgb));
    return color;
}

KXUIScrollNode* addScrollNode(Widget canvas, float top, float bottom) {
    const engine::Size room = canvas.size();
    KXUIScrollNode* const scroll = engine::autoreleased(
        new KXUIScrollNode(static_cast<u16>(room.width - 10), static_cast<u16>(room.height - top - bottom)));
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
    line->getTextField()->setColor(opaque(rgb).toRGB());
    return line;
}

engine::Ref<TextInputUI> addNameInput(Widget place, int rgb, const std::string& placeholder) {
    const engine::Ref<TextInputUI> line(TextInputUI::node("", place.size()));
    line->setStyle(opaque(rgb).toRGB(), kInputFont, kInputFontSize, engine::HAlign::Center, placeholder);
    line->setTextSize(kNameCharacters);
    Widget(line.get()).enable().moveTo(5, 5);
    place.disable().add(line.get());
    return line;
}

ComboxTextInputArea* addTextArea(Widget place, int rgb, float top, float bottom) {
    if (!place) return nullptr;
    KXUIScrollNode* const scroll = place.scrollNode() ? place.scrollNode() : addScrollNode(place, top, bottom);
    const engine::Size room = scroll->getContentSize();
    ComboxTextInputArea* const area =
        ComboxTextInputArea::node(static_cast<int>(room.width) - 10, static_cast<int>(room.height) - 10, scroll);
    area->setStyle(opaque(rgb), kInputFont, kInputFontSize, TEXT_ANCHOR_LEFT);
    area->setTextSize(kTextCharacters);
    return area;
}

void makeSelectable(Widget row, std::function<void(Widget toggle)> onTap) {
    const Widget toggle = withoutPressEffect(row["xuanzhong"]).rename(kRowToggle).check(false).enable();
    toggle.onTap(std::bind_front(std::move(onTap), toggle));
}

void selectRow(Widget list, Widget row) {
    for (const Widget& each : rowsOf(list)) each[kRowToggle].check(each.node() == row.node());
}

std::string guildPicture(const std::string& prefix, u32 number, const std::string& suffix) {
    return "pelkui/res/picture/" + prefix + std::to_string(number) + suffix + ".png";
}

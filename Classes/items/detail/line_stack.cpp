/*
 * Builds text, picture and slot nodes and stacks them in a scroll view from the top down. A
 * LineStack empties its list and takes the width from it, then keeps a running height, y_, which
 * each finished row pushes down. Nodes set with place leave y_ alone, so several can share a row,
 * and one call of node or skip then ends that row. The list is ready when the LineStack is
 * destroyed, as its destructor has the view reset its bounds.
 */
#include "Classes/items/detail/line_stack.h"

#include <cmath>

#include "Classes/items/item_show.h"
#include "Classes/settings/colours.h"
#include "Classes/ui/helper/coloured_text.h"
#include "Classes/ui/text/text_show_parse.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/sprite.h"
#include "kxtek/ui/base_rect.h"
#include "kxtek/ui/scroll_node.h"

namespace itemDetail {
namespace {

constexpr int kAmountColour = kSand;
constexpr float kSlotSide = 56;
constexpr int kBesideSlotSize = 16;

float heightOf(const engine::Node* node) { return node->getContentSize().height; }

}  // namespace

KXTextShow* textBlock(const Text& text, float width, int size, int rgb) {
    KXTextShow* const block = KXTextShow::node(static_cast<int>(width), 0, {0, 0, 0, 1});
    if (!text.empty()) addColouredText(block, text, rgb, size, TEXT_ANCHOR_LEFT);
    return block;
}

UIComponent* atlasPicture(int frame, engine::Size size) {
    engine::Size own;
    auto picture = KXUIEditDecode::getInstance()->createUIBaseRectFromAtlas(
        "atlas_game/output/game1.xml", "dongtai", static_cast<u16>(frame), UIBaseStyle::IMAGE_STYLE_BACK_4_CENTER, 8,
        &own);
    // A zero width asks for the frame's own size, which the call above has written to `own`; a
    // height given without a width is dropped.
    if (size.width == 0) size = own;
    UIComponent* const holder = UIComponent::node(static_cast<u16>(size.width), static_cast<u16>(size.height));
    holder->setBaseRect(std::move(picture));
    return holder;
}

UIComponent* createIconAndNum(int frame, u32 number, float numberX) {
    constexpr float kNumberRoom = 160;
    UIComponent* const icon = atlasPicture(frame);
    KXTextShow* const digits = textBlock(Text(std::to_string(number)), kNumberRoom, 16, kAmountColour);
    digits->setPosition({numberX, std::round((heightOf(icon) - heightOf(digits)) / 2)});
    icon->addChild(digits);
    return icon;
}

LineStack::LineStack(Widget list, float top)
    : list_(list.clear().scrollVertically()),
      width_(Widget(list.scrollNode()).size().width),
      y_(static_cast<int>(top)) {}

LineStack::~LineStack() {
    if (KXUIScrollNode* const view = list_.scrollNode()) view->resetBounds();
    list_.scrollTo(0, 0);
}

// Rounds the top edge rather than the anchor, then adds the part above the anchor. With height 21,
// anchor 0.5 and middle 50, the top is round(39.5) = 40 and the position is 50.5.
void LineStack::place(engine::Node* node, float x, float middle) const {
    const float aboveAnchor = heightOf(node) * node->getAnchorPoint().y;
    node->setPosition({x, std::round(middle - heightOf(node) / 2) + aboveAnchor});
    if (KXUIScrollNode* const view = list_.scrollNode()) view->addComponent(node);
}

// Keeps the node's x, so callers set that first. From y_ 10, a node 30 high with a gap of 2 gets
// its middle at 25 and leaves y_ at 42.
void LineStack::node(engine::Node* node, float gapBelow) {
    place(node, node->getPosition().x, static_cast<float>(y_) + heightOf(node) / 2);
    skip(heightOf(node) + gapBelow);
}

void LineStack::text(const Text& text, const Style& style) {
    KXTextShow* const block = textBlock(text, width_ - style.indent, style.size, style.rgb);
    block->setPositionX(style.indent);
    node(block, style.gapBelow);
}

void LineStack::textBehind(const std::string& picture, float scale, const Text& line, const Style& style) {
    engine::Sprite* const sprite = UIResourcesManage::spriteWithFile(picture);
    if (!sprite) return text(line, style);
    // The text goes in without its gap, so that y_ is then its lower edge: from 10 with a text 24
    // high it is 34, and the picture's middle is 22. The picture's own height adds nothing to the
    // row.
    const int top = y_;
    const float indent = style.indent + sprite->getContentSize().width * scale + 5;
    text(line, {style.size, style.rgb, indent, 0});
    // With the anchor at half height, neither the scale nor the vertical flip moves the middle
    // that place works out from the unscaled size.
    sprite->setAnchorPoint({0, 0.5f});
    sprite->setScaleX(scale);
    sprite->setScaleY(-scale);
    place(sprite, style.indent, static_cast<float>(top + y_) / 2);
    skip(style.gapBelow);
}

TextShowParse* LineStack::description(const std::string& source, const Style& style) {
    TextShowParse* const block = TextShowParse::node(static_cast<int>(width_), 0, {0, 0, 0, 1});
    block->setFont(style.size, "Helvetica-Bold");
    block->getLayer()->setKeepWords(true);
    block->parseTxt(source, style.rgb);
    node(block, style.gapBelow);
    return block;
}

void LineStack::coins(const Text& caption, u32 amount, const Style& style) {
    UIComponent* const icon = createIconAndNum(kCoinFrame, amount, 30);
    if (!caption.empty()) {
        KXTextShow* const block = textBlock(caption, width_, style.size, style.rgb);
        // The block was made as wide as the list, so its width is read for the icon's place after
        // this call.
        block->setLineContent();
        place(block, 0, static_cast<float>(y_) + heightOf(icon) / 2);
        icon->setPositionX(block->getContentSize().width);
    }
    node(icon, style.gapBelow);
}

ItemShow* LineStack::slotRow(int icon, int quality, const Text& beside, const Text& atRight, int count) {
    constexpr float kBeside = kSlotSide + 8;
    constexpr float kClearOfSlider = 10;
    const float middle = static_cast<float>(y_) + kSlotSide / 2;
    // Neither text moves y_; the slot alone ends the row, 56 + 2 = 58 further down. A text higher
    // than the slot runs into the rows above and below.
    place(textBlock(beside, width_ - kBeside, kBesideSlotSize, kAmountColour), kBeside, middle);
    if (!atRight.empty()) {
        KXTextShow* const block = textBlock(atRight, width_, kBesideSlotSize, kAmountColour);
        block->setLineContent();
        place(block, width_ - kClearOfSlider - block->getContentSize().width, middle);
    }
    ItemShow* const slot = ItemShow::node({kSlotSide, kSlotSide});
    slot->updateItem(static_cast<s16>(icon), count, static_cast<s8>(quality), 0, 0);
    slot->setOnTap(nullptr);
    node(slot);
    return slot;
}

void LineStack::createLine() { node(atlasPicture(kRuleFrame, {width_, 4})); }

}  // namespace itemDetail

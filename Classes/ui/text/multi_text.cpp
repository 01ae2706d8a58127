/*
 * Collects styled text in a TextLayer, which wraps it, and draws it with its background and
 * underlines. Plain text, attributed text and markup all end in addAttributedString, which appends
 * and then resizes the block if it grows with its text. Markup also leaves the ranges of its links
 * in linkRanges_, as positions in the whole text. Those ranges serve the underlines alone; a tap
 * asks the layer for the link under it. Whatever removes text must shift or clear the ranges too,
 * or they point at the wrong characters.
 */
#include "Classes/ui/text/multi_text.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Classes/ui/kit/text.h"
#include "Classes/ui/text/text_link_listener.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/graphics/graphics.h"

namespace {

constexpr float kTapTolerance = 10;

}  // namespace

MultiText::~MultiText() = default;

void MultiText::init(const engine::Size& size, int borderWidth, const Color& borderColor) {
    borderWidth_ = borderWidth;
    borderColor_ = borderColor;
    // The height is read only as this flag. The block starts with a height of 0 either way, so the
    // owner of a fixed one sets its size afterwards.
    resetSize_ = size.height == 0;
    float width = std::trunc(size.width);
    // Tested after the cut to whole points, so a width of 0.5 also takes that of the screen.
    if (width == 0) width = std::trunc(KXUIEditDecode::getRealUsedScreenSize().width);
    resetText(width);
    setContentSize({width, 0});
}

void MultiText::resetText(float width) {
    // The ranges belong to the text of the old layer and must go with it. Pointers from getLayer
    // end here too.
    linkRanges_.clear();
    layer_ = std::make_unique<TextLayer>(width, TEXT_ANCHOR_LEFT);
    if (borderWidth_ != 0) layer_->setBorder(borderWidth_, borderColor_);
}

// Wraps at the block's present width. The block keeps its old size until text is added.
void MultiText::clearText() { resetText(getContentSize().width); }

void MultiText::keepLastLines(int count) {
    const int surplus = layer_->getLineCount() - count;
    if (surplus <= 0) return;
    const TextLayerLine* const first = layer_->getLine(surplus);
    const int removed = first ? first->getStart() : layer_->getTextLength();
    layer_->deleteString(0, removed);
    // Moves the ranges along with the text. With 20 characters gone, {15, 25} becomes {0, 5}, the
    // part that is left, while {5, 12} ends at -8 and is dropped below.
    for (sLinkInfo& link : linkRanges_) link = {std::max(link.first - removed, 0), link.last - removed};
    std::erase_if(linkRanges_, [](const sLinkInfo& link) { return link.last < 0; });
    resetLayer();
}

// ---- Text ----

AttributedString MultiText::styledText(const std::string& text, int color, const TextAttribute* attribute) const {
    AttributedString styled = getAttributedString(text, color, fontSize_, fontName_);
    if (attribute) styled.addAttribute(*attribute, /*replaceLink=*/true);
    return styled;
}

void MultiText::addText(const std::string& text, int color, TextAnchor anchor, const TextAttribute* attribute) {
    addAttributedString(styledText(text, color, attribute), anchor);
}

void MultiText::setText(const std::string& text, int color, TextAnchor anchor, const TextAttribute* attribute) {
    addText(checkEnd(text), color, anchor, attribute);
}

void MultiText::addText(AttributedString text, TextAnchor anchor, const TextAttribute* attribute, bool replaceLink) {
    if (attribute) text.addAttribute(*attribute, replaceLink);
    addAttributedString(text, anchor);
}

void MultiText::addAttributedString(const AttributedString& text, TextAnchor anchor) {
    layer_->setAnchor(anchor);
    layer_->append(text);
    resetLayer();
}

void MultiText::addText(const Text& text, TextAnchor anchor) { addXMLNode(text.markup().read().get(), anchor); }

void MultiText::addXMLNode(const XMLNode* markup, TextAnchor anchor) {
    if (!markup) return;
    // Taken before the text is appended, so that underlineLinks looks at the new characters only.
    const int start = layer_->getTextLength();
    addAttributedString(AttributedString::createFromXML(*markup, static_cast<int>(fontSize_)), anchor);
    underlineLinks(start);
}

/// The underline has the colour of the last link.
void MultiText::underlineLinks(int start) {
    // Neighbouring runs with links join into one range, even if their links differ. With start at
    // 10 and runs that end at 10, 14 (plain), 18 (link) and 20 (link), the first is skipped, the
    // third gives {14, 17}, and the fourth stretches it to {14, 19}.
    bool inLink = false;
    for (const AttributedString::Run& run : layer_->getText().runs()) {
        if (run.end <= start) continue;
        // start moves on to the end of each run, so first is where this run begins, or where the
        // new text begins if the run started before it.
        const int first = std::exchange(start, run.end);
        const bool wasInLink = std::exchange(inLink, !run.attribute.link.empty());
        if (!inLink) continue;
        if (wasInLink) {
            linkRanges_.back().last = run.end - 1;
            continue;
        }
        linkRanges_.push_back({first, run.end - 1});
        linkColor_ = run.attribute.color;
    }
}

std::string MultiText::checkEnd(const std::string& text) {
    // "ab" becomes "ab\n" and "ab\n" stays. A lone "\n" gets a second one, and an empty text
    // becomes "\n".
    return text.size() >= 2 && text.ends_with('\n') ? text : text + '\n';
}

AttributedString MultiText::getAttributedString(const std::string& text, int color, float size,
                                                const std::string& fontName) {
    return {StringConvert::utf8ToKXString(text),
            {KXUtilExt::getInstance()->getColor(color, 255), size, fontName, "", "", ""}};
}

AttributedString MultiText::xmlToAtext(const Markup& markup) {
    constexpr int kFontSize = 22;
    return AttributedString::createFromXML(*markup.read(), kFontSize);
}

AttributedString MultiText::composeAttributedString(std::initializer_list<AttributedString> parts) {
    AttributedString whole;
    for (const AttributedString& part : parts) whole.append(part);
    return whole;
}

// ---- Look ----

void MultiText::setFont(int size, const std::string& fontName) {
    setFontSize(size);
    fontName_ = fontName;
}

int MultiText::getLineWidth() const {
    const TextLayerLine* const line = layer_->getLine(0);
    return line ? static_cast<int>(line->getW()) : 0;
}

void MultiText::setLineContent() { setContentSize({static_cast<float>(getLineWidth()), getContentSize().height}); }

void MultiText::resetLayer() {
    // A block of fixed size is left as its owner made it, however long the text gets.
    if (resetSize_) setContentSize({layer_->getWidth(), layer_->getHeight()});
}

void MultiText::render(KXGraphics* graphics) {
    const engine::Size& size = getContentSize();
    if (background_) {
        Color color = *background_;
        // The fill brings its own alpha, so the opacity in force is multiplied in for it to fade
        // with the rest.
        color.a *= graphics->getOpacity();
        graphics->setColor(color);
        graphics->fillRect(drawOrigin_.x, drawOrigin_.y, size.width, size.height);
    }
    layer_->render(graphics, drawOrigin_.x, drawOrigin_.y, size.width, size.height, 0, 0);
    // Ranges of links come before the plain underline: with at least one of them, the line under
    // the first line of text isn't drawn.
    if (!linkRanges_.empty()) return drawLinkUnderlines(graphics);
    if (!underline_) return;
    graphics->setColor(*underline_);
    graphics->drawLine(0, underlineY_, static_cast<float>(getLineWidth()), underlineY_);
}

void MultiText::drawLinkUnderlines(KXGraphics* graphics) const {
    graphics->setColor(linkColor_);
    const int lines = layer_->getLineCount();
    int first = 0;  // line of the link; both stand in order
    for (const sLinkInfo& link : linkRanges_) {
        while (first < lines && layer_->getLine(first)->getEnd() < link.first) ++first;
        for (int i = first; i < lines && layer_->getLine(i)->getStart() <= link.last; ++i)
            underline(*layer_->getLine(i), link, graphics);
    }
}

void MultiText::underline(const TextLayerLine& line, const sLinkInfo& link, KXGraphics* graphics) const {
    const int start = std::max(link.first, line.getStart());
    int end = std::min(link.last, line.getEnd());
    if (layer_->getText().toWString()[static_cast<std::size_t>(end)] == U'\n') --end;
    if (end < start) return;
    const KXRect first = layer_->getCharRect(start);
    const KXRect last = layer_->getCharRect(end);
    const float y = drawOrigin_.y + line.getY() + line.getH();
    graphics->drawLine(drawOrigin_.x + first.x, y, drawOrigin_.x + last.x + last.width, y);
}

// ---- Taps ----

void MultiText::setTouch(TextLinkListener* listener) {
    linkListener_ = listener;
    setEnable(true);
}

bool MultiText::doCacheTouch(const UETouchEvent& event) {
    if (!UIComponent::doCacheTouch(event)) return false;
    // Kept for onTouchEnded, which measures the way from here. The block then claims just the
    // touches within its size, moved by the draw origin.
    touchPoint_ = event.localPoint;
    return engine::Rect(drawOrigin_, getContentSize()).contains(touchPoint_);
}

void MultiText::onTouchEnded(const UETouchEvent* event) {
    const KXPoint way = event->localPoint - touchPoint_;
    // Each axis counts by itself: a way of (8, 9) is still a tap, one of (11, 0) is not.
    if (std::abs(way.x) > kTapTolerance || std::abs(way.y) > kTapTolerance) return;
    // The layer knows nothing of the draw origin, so it is taken off before asking for the
    // character.
    const KXPoint place = event->localPoint - drawOrigin_;
    TextLayerClickInfo info;
    if (!linkListener_ || !layer_->click(place.x, place.y, info) || info.attribute.link.empty()) return;
    linkListener_->textLink(info.attribute.link, convertToWorldSpace(touchPoint_));
    // Asked again, since textLink may have called setTouch with null.
    if (linkListener_) linkListener_->textLinkInfo(this, &info);
}

/*
 * An editable block of text: what the input method sends goes into a text layer, which is cut to
 * the limit after each insertion or reset and drawn with a blinking caret. Gaining or losing the
 * focus runs through attachWithIME and detachWithIME, which hand the new keyboard state to the
 * engine's dispatcher. canAttachWithIME and canDetachWithIME keep attached_, on which the caret
 * and the scrolling depend. Drawing and caretRect both shift by hiddenAbove, so they agree on
 * where the caret stands.
 */
#include "kxtek/ui/text/simple_text_input_area.h"

#include <algorithm>
#include <cmath>
#include <string_view>

#include "engine/base/log.h"
#include "kxtek/base/saturate.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/ui/stage.h"

// Every listener may close the panel that the area stands in: what tells them holds the area.

namespace {

const Color kPale(0.87f, 0.84f, 0.78f, 1);
constexpr float kCaretWidth = 2;
constexpr float kCaretStep = 0.314f;  // a drawn frame: twenty make a blink

}  // namespace

SimpleTextInputArea::SimpleTextInputArea(int width, int height)
    : UIBaseComponent(saturated<u16>(width), saturated<u16>(height)),
      layer_(getWidth(), TEXT_ANCHOR_LEFT),
      style_(kPale, 12, "Helvetica-Bold", "", "", "") {
    // The layer draws every line that touches the clip rectangle whole, so the area itself has to
    // cut what sticks out.
    setClipBounds(true);
    layer_.setKeepWords(true);
}

SimpleTextInputArea* SimpleTextInputArea::node(int width, int height) {
    return engine::autoreleased(new SimpleTextInputArea(width, height));
}

void SimpleTextInputArea::setSize(u16 width, u16 height) {
    UIBaseComponent::setSize(width, height);
    layer_.setWidth(width);
}

void SimpleTextInputArea::setTextStyle(const TextAttribute& style) {
    style_ = style;
    // The characters are taken out as plain text and laid out anew in the new style; style_ serves
    // those typed later.
    layer_.setString({layer_.getText().toWString(), style});
}

// ---- Text ----

void SimpleTextInputArea::insertText(const char* text, int length) {
    if (length <= 0) return;
    const std::string_view all(text, static_cast<std::size_t>(length));
    const std::size_t lineEnd = all.find('\n');
    const KXString line = StringConvert::utf8ToKXString(all.substr(0, lineEnd));
    // With a limit of 5 and 4 characters there, "ab" is refused, but a line feed behind it is
    // still added below.
    if (maxCount_ == -1 || layer_.getTextLength() + static_cast<int>(line.size()) <= maxCount_)
        layer_.append(AttributedString(line, style_));
    if (lineEnd != std::string_view::npos) layer_.append(AttributedString(U"\n", style_));
    cutToMaxCount();
}

void SimpleTextInputArea::resetText(const char* text, int length) {
    // A length of 0 passes and empties the text; a negative one would turn into a huge size below.
    if (length < 0) return;
    layer_.setString({StringConvert::utf8ToKXString({text, static_cast<std::size_t>(length)}), style_});
    cutToMaxCount();
}

void SimpleTextInputArea::deleteBackward() { layer_.deleteString(layer_.getTextLength() - 1, 1); }

void SimpleTextInputArea::cutToMaxCount() {
    if (maxCount_ != -1) layer_.deleteString(maxCount_, layer_.getTextLength());
}

const char* SimpleTextInputArea::getContentText() {
    engine::logDebug("getContentText");
    // The member keeps the characters alive behind the pointer that is returned.
    contentText_ = layer_.getText().toString();
    return contentText_.c_str();
}

// ---- Input method ----

bool SimpleTextInputArea::attachWithIME() {
    const engine::Ref<SimpleTextInputArea> self(this);
    if (!ImeDelegate::attachWithIME()) return false;
    engine::ImeDispatcher::get().setKeyboardState(true, this, layer_.getText().toString(), /*multiLine=*/true);
    return true;
}

bool SimpleTextInputArea::detachWithIME() {
    const engine::Ref<SimpleTextInputArea> self(this);
    if (!ImeDelegate::detachWithIME()) return false;
    engine::ImeDispatcher::get().setKeyboardState(false, this, "", /*multiLine=*/true);
    return true;
}

bool SimpleTextInputArea::canAttachWithIME() {
    if (!attached_) {
        // Set before the listeners hear of it: if one asks for the keyboard again, it finds the
        // area attached and nobody is told twice.
        attached_ = true;
        listeners_.attachWithIME(this);
    }
    return true;
}

bool SimpleTextInputArea::canDetachWithIME() {
    if (attached_) {
        attached_ = false;
        // The stage comes before the listeners, since one of them may take the area off it.
        if (UIStage* const stage = getUIStage()) stage->stopIMEInput(this);
        listeners_.detachWithIME(this);
    }
    return true;
}

void SimpleTextInputArea::keyboardWillShow(const engine::KeyboardInfo& info) {
    if (UIStage* const stage = getUIStage()) stage->startIMEInput(this, info);
}

// ---- Drawing ----

void SimpleTextInputArea::render(KXGraphics* graphics) {
    UIBaseComponent::render(graphics);
    const float above = hiddenAbove();
    // With a height of 100 and a caret from 90 to 110, `above` is 10: the text moves up by 10 and
    // the clip rectangle covers 10 to 110 of the layer.
    layer_.render(graphics, 0, -above, getWidth(), getHeigh(), 0, above);
    if (!attached_) return;
    const KXRect place = caret();
    graphics->pushDrawColor();
    // The sine runs from -1 to 1, so the caret's alpha swings between 0 and the opacity of the
    // graphics.
    graphics->setColor({kPale.r, kPale.g, kPale.b, (0.5f + std::sin(caretPhase_) / 2) * graphics->getOpacity()});
    graphics->fillRect(place.x, place.y - above, place.width, place.height);
    graphics->popDrawColor();
    caretPhase_ += kCaretStep;
}

KXRect SimpleTextInputArea::caret() const {
    const KXRect last = layer_.getCharRect(layer_.getTextLength() - 1);
    // No height means that the last character can't be seen or, with index -1, that there is none:
    // the caret then stands at the top left, as high as the style's font.
    if (last.height == 0) return {0, 0, kCaretWidth, style_.size};
    return {last.x + last.width, last.y, kCaretWidth, last.height};
}

/// As much of the text as makes room for the caret while somebody types.
float SimpleTextInputArea::hiddenAbove() const {
    if (!attached_) return 0;
    const KXRect end = caret();
    return std::max(end.y + end.height - getHeigh(), 0.0f);
}

engine::Rect SimpleTextInputArea::caretRect() const {
    const KXRect place = caret();
    return nodeToWorldTransform().apply(engine::Rect(place.x, place.y - hiddenAbove(), place.width, place.height));
}

/*
 * Lays out rich text and draws it. Text, glyphs and lines are kept in step: a change to the text
 * goes through resetChars, which adds or drops one glyph slot a character and fetches new pictures
 * run by run, then through resetLines, which breaks lines anew from just before the change until
 * it meets an old line start, and last through placeLines, which sets positions and heights.
 * Drawing, hit tests and getCharRect only read the result. A line's end_ is its last character,
 * not one past it.
 */
#include "kxtek/ui/text/text_layer.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <numeric>
#include <optional>

#include "engine/gl/witness.h"
#include "kxtek/base/string_convert.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/ui/text/glyph_atlas.h"

namespace {

// Letters up to here form words that can be kept whole; before a character beyond it a line may
// break.
constexpr char32_t kLastLatin = 0x24F;

float widthOf(const engine::Ref<Glyph>& glyph) { return glyph ? static_cast<float>(glyph->width()) : 0; }

}  // namespace

TextLayer::TextLayer(float width, TextAnchor anchor) : width_(width), anchor_(anchor) {}
// Defined here, where Glyph is complete: the header only declares it, and the references must be
// able to release it.
TextLayer::~TextLayer() = default;

// ---- Text ----

void TextLayer::setString(const AttributedString& text) {
    clearString();
    append(text);
}

void TextLayer::append(const AttributedString& text) {
    const int length = getTextLength();
    text_.append(text);
    resetChars(length, getTextLength() - length);
}

void TextLayer::append(const KXString& text) {
    const int length = getTextLength();
    text_.append(text);
    resetChars(length, getTextLength() - length);
}

void TextLayer::deleteString(int start, int count) {
    const int length = getTextLength();
    text_.deleteString(start, count);
    // The change in length, not `count`, says how many glyphs go: 5 characters that shrink to 3
    // give -2. A negative start counts as 0.
    resetChars(std::max(start, 0), getTextLength() - length);
}

void TextLayer::clearString() { deleteString(0, getTextLength()); }

void TextLayer::removeLine(int index) {
    // The numbers are worked out before the call, which throws away the line they come from. As
    // end_ is included, a line from 5 to 9 has 9 + 1 - 5 = 5 characters.
    if (const TextLayerLine* const line = getLine(index)) deleteString(line->start_, line->end_ + 1 - line->start_);
}

/// Characters came at an index or, with a negative count, went from there.
void TextLayer::resetChars(int start, int count) {
    if (count == 0) return;
    const auto place = glyphs_.begin() + start;
    const int end = start + std::max(count, 0);
    if (count < 0)
        glyphs_.erase(place, place - count);
    else
        glyphs_.insert(place, static_cast<std::size_t>(count), nullptr);
    // One budget for the whole change, handed to each of its runs in turn.
    s64 budget = GlyphAtlas::kBudgetOfText;
    for (int i = start; i < end;) {
        // A lookup takes one attribute, so each run is asked for on its own, cut off at the end of
        // the new characters. After a deletion `start` equals `end` and nothing is fetched.
        const AttributedString::Run& run = text_.runAt(i);
        const int runEnd = std::min(run.end, end);
        GlyphAtlas::get().find(text_.toWString(), i, runEnd, {run.attribute, borderWidth_, borderColor_}, glyphs_,
                               budget);
        i = runEnd;
    }
    resetLines(start, end, count);
}

// ---- Layout ----

/// The characters from `start` up to `end` are new, those behind them moved by `shift`.
void TextLayer::resetLines(int start, int end, int shift) {
    // The line before may have room for more now.
    const auto changed = std::partition_point(lines_.begin(), lines_.end(),
                                              [start](const TextLayerLine& line) { return line.end_ + 1 < start; });
    // Only a layout without lines starts at 0 here: otherwise the last line's end_ + 1 is the
    // former length, which `start` doesn't exceed, so a line is found.
    int next = changed == lines_.end() ? 0 : changed->start_;
    const std::vector<TextLayerLine> former(changed, lines_.end());
    lines_.erase(changed, lines_.end());
    auto same = former.begin();
    while (next < getTextLength()) {
        same = std::find_if(same, former.end(), [&](const TextLayerLine& line) { return line.start_ + shift >= next; });
        if (next >= end && same != former.end() && same->start_ + shift == next) break;
        lines_.push_back(testLineBreak(next));
        next = lines_.back().end_ + 1;
    }
    if (next < getTextLength()) {
        // The y_ that these lines bring along is out of date until placeLines has run.
        std::transform(same, former.end(), std::back_inserter(lines_), [shift](TextLayerLine line) {
            line.start_ += shift;
            line.end_ += shift;
            return line;
        });
    }
    placeLines();
}

void TextLayer::placeLines() {
    height_ = contentWidth_ = 0;
    for (TextLayerLine& line : lines_) {
        // The space goes between lines only: two lines of 20 with a space of 4 stand at 0 and 24
        // and make 44.
        if (&line != lines_.data()) height_ += lineSpace_;
        line.y_ = height_;
        height_ += line.h_;
        contentWidth_ = std::max(contentWidth_, line.w_);
    }
}

/// The line that begins there.
TextLayerLine TextLayer::testLineBreak(int start) const {
    // The start must lie within the text, for its glyph slot is read at once. A line takes at
    // least that character, however wide, so the loop in resetLines always moves on.
    const KXString& text = text_.toWString();
    const auto length = static_cast<std::size_t>(getTextLength());
    float width = 0;
    float height = 0;
    std::optional<TextLayerLine> beforeWord;
    auto i = static_cast<std::size_t>(start);
    for (;; ++i) {
        const engine::Ref<Glyph>& glyph = glyphs_[i];
        width += widthOf(glyph);
        // A line feed has no glyph and counts with its font size, so an empty line keeps its
        // height.
        height = std::max(
            height, glyph ? static_cast<float>(glyph->height()) : text_.runAt(static_cast<int>(i)).attribute.size);
        // Also guards the reads at i + 1 below.
        if (i + 1 == length) break;
        if (!multiline_) continue;
        // The feed belongs to the line that it ends.
        if (text[i] == U'\n') break;
        if (keepWords_ && text[i] == U' ') beforeWord = TextLayerLine{start, static_cast<int>(i), width, height};
        // The next character may begin a line by itself, so there is no word to move down from an
        // earlier space.
        if (text[i + 1] > kLastLatin) beforeWord.reset();
        if (width_ <= 0 || width + widthOf(glyphs_[i + 1]) <= width_) continue;
        if (keepWords_ && text[i + 1] == U' ' && text[i] != U' ') continue;  // the space may hang over the end
        // With a width of 50 and glyphs of 10, "ab cdef" is full after "d"; the line goes back to
        // the space at 2, is 30 wide, and the next one begins with "c". Without a space to go back
        // to, the word itself is split.
        if (beforeWord && text[i + 1] != U'\n') return *beforeWord;
        break;
    }
    return {start, static_cast<int>(i), width, height};
}

const TextLayerLine* TextLayer::getLine(int index) const {
    return index >= 0 && index < getLineCount() ? &lines_[static_cast<std::size_t>(index)] : nullptr;
}

void TextLayer::setWidth(float width) {
    if (width == width_) return;
    width_ = width;
    // With all characters counted as new, resetLines takes over no old line.
    resetLines(0, getTextLength(), 0);
}

void TextLayer::setEnableMultiline(bool on) {
    if (on == multiline_) return;
    multiline_ = on;
    resetLines(0, getTextLength(), 0);
}

void TextLayer::setBorder(int width, const Color& color) {
    borderWidth_ = width;
    borderColor_ = color;
}

void TextLayer::setLineSpace(u16 space) {
    lineSpace_ = space;
    // Line breaks don't depend on the space, so placing the lines again is enough.
    placeLines();
}

float TextLayer::lineStart(const TextLayerLine& line) const {
    // In a width of 100, a centred line of 41 starts at 29. With a width of 0 the room is
    // negative, so centred and right-aligned lines reach left of 0.
    const float room = width_ - line.w_;
    if (anchor_ == TEXT_ANCHOR_CENTER) return std::floor(room / 2);  // between two pixels it would blur
    return anchor_ == TEXT_ANCHOR_RIGHT ? room : 0;
}

// ---- Drawing ----

void TextLayer::render(KXGraphics* graphics, float x, float y) const {
    render(graphics, x, y, contentWidth_, height_, 0, 0);
}

void TextLayer::render(KXGraphics* graphics, float x, float y, float clipWidth, float clipHeight, float clipX,
                       float clipY) const {
    graphics->setBlend(kBlendNormal);
    // Lines stand in order: those that show follow each other.
    auto line = std::partition_point(lines_.begin(), lines_.end(),
                                     [clipY](const TextLayerLine& l) { return l.y_ + l.h_ < clipY; });
    // The search has skipped the lines that end above the clip rectangle; the loop stops at the
    // first that begins below it.
    const auto first = line;
    for (; line != lines_.end() && line->y_ <= clipY + clipHeight; ++line)
        if (line->w_ > 0 && line->w_ >= clipX && clipX + clipWidth >= 0)
            renderLine(*line, x, y, graphics->getOpacity());
    if (engine::DrawWitness::present && first != line)
        tellWitness(first->start_, std::prev(line)->end_ + 1, x, y, graphics->getOpacity());
}

/// In pieces of one line and one attribute: a link is a piece of its own.
void TextLayer::tellWitness(int start, int end, float x, float y, float opacity) const {
    std::vector<engine::DrawWitness::Piece> pieces;
    for (const TextLayerLine& line : lines_) {
        if (line.start_ < start || line.start_ >= end) continue;
        float left = x + lineStart(line);
        for (int i = line.start_; i <= line.end_;) {
            // A piece ends with its attribute or with its line, whichever comes first.
            const int next = std::min(text_.runAt(i).end, line.end_ + 1);
            const float width =
                std::transform_reduce(&glyphs_[i], &glyphs_[i] + (next - i), 0.0f, std::plus(), widthOf);
            pieces.push_back({StringConvert::kXToUTF8String(text_.toWString().substr(i, next - i)),
                              {left, y + line.y_, width, line.h_}});
            left += width;
            i = next;
        }
    }
    engine::DrawWitness::present->onText(pieces, opacity);
}

void TextLayer::renderLine(const TextLayerLine& line, float x, float y, float opacity) const {
    x += lineStart(line);
    y += line.y_;
    for (int i = line.start_; i <= line.end_;) {
        const AttributedString::Run& run = text_.runAt(i);
        Color color = run.attribute.color;
        // Alpha 0 means that no colour is set; such text is drawn opaque instead of vanishing.
        if (color.toARGB() >> 24 == 0) color.a = 1;  // as labels take it
        for (; i <= line.end_ && i < run.end; ++i) {
            const Glyph* const glyph = glyphs_[static_cast<std::size_t>(i)].get();
            if (!glyph) continue;
            // Integer division keeps the offset on whole pixels: a glyph 21 high in a line of 30
            // starts 4 below the top.
            const int top = (static_cast<int>(line.h_) - glyph->height()) / 2;
            glyph->draw(x, y + static_cast<float>(top), color, opacity, antialias_);
            x += static_cast<float>(glyph->width());
        }
    }
}

// ---- Where characters are ----

bool TextLayer::click(float x, float y, TextLayerClickInfo& info) const {
    for (const TextLayerLine& line : lines_) {
        float left = lineStart(line);
        // Edges count as inside, so where two lines touch, the upper one is tried first.
        if (y < line.y_ || y > line.y_ + line.h_ || x < left || x > left + line.w_) continue;
        for (int i = line.start_; i <= line.end_; ++i) {
            const Glyph* const glyph = glyphs_[static_cast<std::size_t>(i)].get();
            if (!glyph) continue;
            // In a line from 0 to 30, a glyph 20 high takes touches from 10 to 30.
            const engine::Size size{static_cast<float>(glyph->width()), static_cast<float>(glyph->height())};
            // Small characters take touches at the bottom of the line, though they are drawn in its middle.
            if (x >= left && x <= left + size.width && y >= line.y_ + line.h_ - size.height) {
                info = {i, text_.toWString()[static_cast<std::size_t>(i)], size, text_.runAt(i).attribute};
                return true;
            }
            left += size.width;
        }
    }
    return false;
}

KXRect TextLayer::getCharRect(int index) const {
    const KXRect nowhere(0, 0, 0, 0);
    if (index < 0 || index >= getTextLength()) return nowhere;
    // Lines cover the text without gaps, so the first one that doesn't end before the index holds
    // it.
    const auto line =
        std::partition_point(lines_.begin(), lines_.end(), [index](const TextLayerLine& l) { return l.end_ < index; });
    const auto glyph = glyphs_.begin() + index;
    if (*glyph) {
        // Adds the widths of the glyphs before this one to the place where the line starts.
        const float left = std::accumulate(glyphs_.begin() + line->start_, glyph, lineStart(*line),
                                           [](float x, const auto& g) { return x + widthOf(g); });
        return {left, line->y_, widthOf(*glyph), line->h_};
    }
    if (text_.toWString()[static_cast<std::size_t>(index)] != U'\n') return nowhere;
    // There may be no next line yet, so it is taken to be as high as this one.
    return {0, line->y_ + line->h_, 1, line->h_};
}

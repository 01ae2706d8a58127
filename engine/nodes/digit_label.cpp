/*
 * Draws a text as a row of equal cells cut from one strip picture, all in a single drawPieces
 * call. The text sets the content size when it is assigned, and draw() gives its corners as
 * fractions of that size, so the two must be derived from the same text.
 */
#include "engine/nodes/digit_label.h"

#include <vector>

#include "engine/gl/witness.h"
#include "engine/nodes/texture_cache.h"

namespace engine {

DigitLabel::DigitLabel(int cellWidth, int cellHeight, char first)
    : cell_{static_cast<float>(cellWidth), static_cast<float>(cellHeight)}, first_(static_cast<unsigned char>(first)) {
    setAnchorPoint({0, 0});
}

DigitLabel* DigitLabel::create(const std::string& text, const std::string& image, int cellWidth, int cellHeight,
                               char first) {
    auto* const label = autoreleased(new DigitLabel(cellWidth, cellHeight, first));
    label->setTexture(TextureCache::shared().addImage(image));
    label->setString(text);
    return label;
}

void DigitLabel::setString(const std::string& text) {
    text_ = text;
    setContentSize({cell_.width * static_cast<float>(text.size()), cell_.height});
}

void DigitLabel::draw() {
    if (DrawWitness::present) DrawWitness::present->onText({{{text_, {{}, getContentSize()}}}}, getOpacity() / 255.0f);
    const Size strip = getTextureRect().size;
    // Both widths are divisors below.
    if (strip.width < 1 || cell_.width < 1) return;
    // The cast drops a partial cell at the end: a strip of 100 with cells of 32 has 3.
    const auto cells = static_cast<std::size_t>(strip.width / cell_.width);
    const Size shown{cell_.width / strip.width, cell_.height / strip.height};
    const auto count = static_cast<float>(text_.size());
    static std::vector<PieceCorner> corners;  // keeps its memory from frame to frame
    corners.clear();
    float place = 0;
    for (const char c : text_) {
        // With '0' as the first, '3' gives cell 3, while '/' wraps round to a huge number and
        // fails the one comparison below.
        const std::size_t cell = std::size_t{static_cast<unsigned char>(c)} - first_;  // huge below the first
        if (cell < cells)
            for (const Point p : {Point{0, 0}, Point{1, 0}, Point{0, 1}, Point{1, 1}})
                corners.push_back({{(place + p.x) / count, p.y},
                                   {(static_cast<float>(cell) + p.x) * shown.width, 1 - (1 - p.y) * shown.height}});
        // Blank cells advance too, which keeps the later characters in step with the content size.
        ++place;
    }
    drawPieces(corners.data(), corners.size() / 4, getContentSize(), straightColor());
}

}  // namespace engine

/*
 * Sets up a label whose text and black outline are described by one text style, and changes both
 * colours later by replacing that style.
 */
#include "Classes/ui/text/cc_label_ttf_packed.h"

namespace {

constexpr int kOutline = 8;
// Serves twice: as the outline's colour, and as the full alpha that is put before the text's RGB.
constexpr std::uint32_t kBlack = 0xFF000000;

}  // namespace

CCLabelTTFPacked* CCLabelTTFPacked::labelTTFPackedWithStr(const std::string& text, const engine::Color3& color,
                                                          const std::string& font, float size, float unused1,
                                                          int unused2) {
    auto* const label = engine::autoreleased(new CCLabelTTFPacked);
    return label->initWitStr(text, color, font, size, unused1, unused2) ? label : nullptr;
}

// The outline is kOutline wide whatever the last two arguments say.
bool CCLabelTTFPacked::initWitStr(const std::string& text, const engine::Color3& color, const std::string& font,
                                  float size, float, int) {
    engine::TextStyle style;
    style.font = font;
    style.size = size;
    // The colour 239, 212, 170 becomes 0xFFEFD4AA.
    style.color = kBlack | static_cast<std::uint32_t>(color.r << 16 | color.g << 8 | color.b);
    style.outline = kOutline;
    style.outlineColor = kBlack;
    setStyle(style);
    setString(text);
    return true;
}

void CCLabelTTFPacked::setColor(std::uint32_t text, std::uint32_t outline) {
    // Starts from the present style, so font, size and outline width stay. Both values are taken
    // whole, with the caller's alpha.
    engine::TextStyle style = getStyle();
    style.color = text;
    style.outlineColor = outline;
    setStyle(style);
}

/*
 * Builds a text from one label per character and lays the labels out in a row. Each label is held
 * twice, as a child and in the labels array, in the same order. Colours go to the labels by two
 * ways, depending on whether they are packed. startAction and finishAction switch the frame
 * updates on and off; what moves is left to a subclass's update.
 */
#include "Classes/ui/text/cc_label_dynamic.h"

#include "Classes/ui/text/cc_label_ttf_packed.h"
#include "kxtek/base/string_convert.h"

CCLabelDynamic* CCLabelDynamic::labelWithStr(const std::string& text, float spacing, const std::string& fontName,
                                             float fontSize, bool packed) {
    auto* const label = engine::autoreleased(new CCLabelDynamic);
    return label->initWitStr(text, spacing, fontName, fontSize, packed) ? label : nullptr;
}

bool CCLabelDynamic::initWitStr(const std::string& text, float spacing, const std::string& fontName, float fontSize,
                                bool packed) {
    constexpr engine::Color3 kSand{239, 212, 170};
    spacing_ = spacing;
    packed_ = packed;
    // The array has to be there before the loop fills it.
    setLabels(engine::Array::create());
    // Goes by decoded characters, not bytes, so a character of several bytes in UTF-8 stays in one
    // label.
    for (const char32_t character : StringConvert::utf8ToKXString(text)) {
        const std::string one = StringConvert::kXToUTF8String({character});
        engine::Label* const label = packed
                                         ? CCLabelTTFPacked::labelTTFPackedWithStr(one, kSand, fontName, fontSize, 1, 8)
                                         : engine::Label::create(one, fontName, fontSize);
        getLabels()->addObject(label);
        addChild(label);
    }
    arrangeChildrenPosition();
    return true;
}

void CCLabelDynamic::arrangeChildrenPosition() {
    float x = 0;
    eachChild([&](engine::Node* label) {
        // With these two settings a label's position is its lower left corner, whatever its width.
        // Widths of 10, 12 and 8 with a spacing of 2 give x = 0, 12 and 26.
        label->setAnchorPoint({0, 0});
        label->setIgnoreAnchorPointForPosition(true);
        label->setPosition({x, 0});
        x += label->getContentSize().width + spacing_;
    });
    setContentSize(contentSizeOfChildren());
    arrangeChildrenPositionAccordingToSelfOrigin();
}

void CCLabelDynamic::setColor(std::uint32_t first, std::uint32_t second) {
    // Plain labels take the first colour only, split into its bytes: 0xEFD4AA becomes 239, 212,
    // 170.
    if (!packed_)
        return CCNodeRGB::setColor({static_cast<std::uint8_t>(first >> 16), static_cast<std::uint8_t>(first >> 8),
                                    static_cast<std::uint8_t>(first)});
    eachChild([=](engine::Node* child) {
        if (auto* const label = dynamic_cast<CCLabelTTFPacked*>(child)) label->setColor(first, second);
    });
}

void CCLabelDynamic::startAction() {
    scheduleUpdate();
    // Any time but 0 makes isStarted() true; finishAction sets it back.
    startTime_ = getSystemTimeInSeconds();
}

void CCLabelDynamic::finishAction() {
    unscheduleUpdate();
    startTime_ = 0;
}

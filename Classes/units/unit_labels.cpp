/*
 * Builds the texts and pictures that hang on a unit and finds them again by their tag. A label is
 * kept and updated in place, while a picture is taken off and made anew.
 */
#include "Classes/units/unit_labels.h"

#include "VarskMobileCom/Ui/base_ui/resources_manage.h"

namespace unit_label {

engine::Label* make(const std::string& text, float size, int rgb) {
    engine::TextStyle style;
    style.font = "Helvetica-Bold";
    style.size = size;
    style.color = opaqueArgb(rgb);
    style.outline = 5;
    return engine::Label::create(text, style);
}

engine::Label* show(engine::Node& unit, int tag, const std::string& text, const Look& look, float y) {
    auto* label = dynamic_cast<engine::Label*>(unit.getChildByTag(tag));
    if (!label) {
        // Size, anchor and z order are taken from the look only here; a label that exists already
        // gets just colour, text and position.
        label = make(text, look.size, look.rgb);
        label->setScaleY(-1);
        label->setAnchorPoint(look.anchor);
        unit.addChild(label, look.zOrder, tag);
    }
    // The cast keeps the lowest eight bits after the shift: 0xFF69B4 gives 0xFF, 0x69 and 0xB4.
    const auto channel = [&look](int shift) { return static_cast<std::uint8_t>(look.rgb >> shift); };
    label->setColor({channel(16), channel(8), channel(0)});
    label->setString(text);
    label->setPosition({0, y});
    return label;
}

engine::Sprite* picture(const std::string& path, const engine::Point& anchor, const engine::Point& at) {
    engine::Sprite* const sprite = UIResourcesManage::spriteWithFile(path);
    if (!sprite) return nullptr;
    sprite->setAnchorPoint(anchor);
    sprite->setPosition(at);
    return sprite;
}

engine::Sprite* showPicture(engine::Node& unit, int tag, const std::string& path, int zOrder, float y) {
    // Done before loading, so a missing file still clears the old picture. Without a tag nothing
    // is replaced.
    if (tag != engine::Node::kNoTag) unit.removeChildByTag(tag);
    engine::Sprite* const sprite = picture(path, {0.5f, 0.5f}, {0, y});
    if (!sprite) return nullptr;
    sprite->setScaleY(-1);
    unit.addChild(sprite, zOrder, tag);
    return sprite;
}

}  // namespace unit_label

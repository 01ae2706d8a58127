/*
 * Builds a figure from the template tree of an XML file and finds where its effects sit in a
 * frame. createFromFile parses the file and hands the avatar element to the constructor, which
 * copies the body, the parts and the emitters with their positions into plain members. The lookups
 * answer with pointers into an emitter's own list of positions, so these hold as long as the
 * emitter and its list stay as they are.
 */
#include "kxtek/avatar/avatar_template.h"

#include <algorithm>

#include "kxtek/particles/template_element.h"

namespace {

SpritePart partFrom(const TemplateElement& element) {
    return {element.text("cpj__project__name"), element.text("cpj__object__id")};
}

SpriteParticleEmitter emitterFrom(const TemplateElement& element) {
    SpriteParticleEmitter emitter{
        element.integer("effectID"), element.integer("priority"), element.flag("sync__anim"), {}};
    element.child("pos").eachChild([&emitter](const TemplateElement& place) {
        if (place.name() != "com.vard.rpg.template.TAvatar_-FramePosition") return;
        emitter.positions.push_back({place.integer("anim"), place.integer("frame"), place.number("x"),
                                     place.number("y"), static_cast<int>(place.number("z")), place.flag("hide")});
    });
    return emitter;
}

}  // namespace

const SpriteFramePosition* SpriteParticleEmitter::findFirstPos(int animation, int frame) const {
    // With positions at frames 0 and 5, frame 7 tries 7 and 6 and finds 5, and frame 3 falls back
    // to 0. A negative frame finds nothing.
    for (; frame >= 0; --frame)
        if (const SpriteFramePosition* const place = getPos(animation, frame)) return place;
    return nullptr;
}

const SpriteFramePosition* SpriteParticleEmitter::getPos(int animation, int frame) const {
    const auto found = std::find_if(positions.begin(), positions.end(), [=](const SpriteFramePosition& place) {
        return place.animation == animation && place.frame == frame;
    });
    // Of several positions for the same frame the first in the list counts.
    return found == positions.end() ? nullptr : &*found;
}

std::unique_ptr<TSprite> TSprite::createFromFile(const std::string& path) {
    const auto root = XMLNode::parseFromFile(path);
    const TemplateElement avatar = TemplateElement(root.get()).child("com.vard.rpg.template.TAvatar");
    return avatar ? std::make_unique<TSprite>(avatar) : nullptr;
}

TSprite::TSprite(const TemplateElement& avatar) : id(avatar.integer("id")), name(avatar.text("name")) {
    const TemplateElement bodyElement = avatar.child("body");
    if (bodyElement) body = partFrom(bodyElement);
    bodyElement.child("sub__nodes").eachChild([this](const TemplateElement& part) { parts.push_back(partFrom(part)); });
    avatar.child("particles").eachChild([this](const TemplateElement& emitter) {
        emitters.push_back(emitterFrom(emitter));
    });
}

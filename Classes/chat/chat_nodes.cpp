/*
 * Builds the pieces the chat's components share: sprites, picture frames and rich text, with
 * picture names turned into paths in one place.
 */
#include "Classes/chat/chat_nodes.h"

#include <map>

#include "Classes/ui/text/kx_text_show.h"
#include "engine/nodes/sprite.h"
#include "kxtek/graphics/image.h"
#include "kxtek/layout/component.h"

std::string chatPicture(const std::string& name) { return "pelkui/res/picture/" + name + ".png"; }

engine::Sprite* chatSprite(const std::string& file, const engine::Point& anchor, const engine::Point& position) {
    engine::Sprite* sprite = engine::Sprite::create(file);
    // A picture that can't be loaded gives an empty sprite, so callers can position it without a
    // check.
    if (!sprite) sprite = engine::Sprite::create();
    sprite->setScaleY(-1);
    sprite->setAnchorPoint(anchor);
    sprite->setPosition(position);
    return sprite;
}

std::unique_ptr<UIBaseRect> chatFrame(const std::string& name, UIBaseStyle style, u16 clipSize) {
    // Weak pointers let frames share an image without keeping it: it goes with its last owner, and
    // the next call for that name loads it again.
    static std::map<std::string, std::weak_ptr<KXImage>> inUse;
    std::shared_ptr<KXImage> image = inUse[name].lock();
    if (!image) inUse[name] = image = KXImage::createFromFile(chatPicture(name));
    return UIBaseRect::createWithImage(std::move(image), style, clipSize);
}

KXTextShow* chatText(float width) {
    KXTextShow* const text = KXTextShow::node(static_cast<int>(width), 0, {0, 0, 0, 1});
    text->getLayer()->setKeepWords(true);
    return text;
}

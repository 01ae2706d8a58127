#include "Classes/chat/chat_nodes.h"

#include "Classes/ui/text/kx_text_show.h"
#include "engine/nodes/sprite.h"
#include "kxtek/base/string_format.h"
#include "kxtek/graphics/image.h"

std::string chatPicture(const std::string& name) { return "pelkui/res/picture/" + name + ".png"; }

std::string chatPortrait(int gender, int weaponType) {
    return chatPicture(kxStringFormat("zudui/player_touxiang/{0%d}_{1%d}", gender, weaponType));
}

engine::Sprite* chatSprite(const std::string& file, const engine::Point& anchor, const engine::Point& position) {
    engine::Sprite* sprite = engine::Sprite::create(file);
    if (!sprite) sprite = engine::Sprite::create();
    sprite->setScaleY(-1);
    sprite->setAnchorPoint(anchor);
    sprite->setPosition(position);
    return sprite;
}

std::unique_ptr<UIBaseRect> chatFrame(const std::string& name, UIBaseStyle style, u16 clipSize) {
    return UIBaseRect::createWithImage(KXImage::createFromFile(chatPicture(name)), style, clipSize);
}

KXTextShow* chatText(float width) {
    KXTextShow* const text = KXTextShow::node(static_cast<int>(width), 0, {0, 0, 0, 1});
    text->getLayer()->setKeepWords(true);
    return text;
}

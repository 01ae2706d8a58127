#include "kxtek/resource/game_studio.h"

KXResourceUnit* GameStudio::getEffectResource(const std::string& name) {
    return addResource(root_ + "/effect/" + name + "/output/effect.xml.bin");
}
KXResourceUnit* GameStudio::getActorResource(const std::string& name) {
    return addResource(root_ + "/actor/" + name + "/output/actor.xml.bin");
}
KXResourceUnit* GameStudio::getAvatarResource(const std::string& name) {
    return addResource(root_ + "/avatar/" + name + "/output/item.xml.bin");
}
KXResourceUnit* GameStudio::getSceneResource(const std::string& name) {
    return addResource(root_ + "/scene/" + name + "/output/scene.xml.bin");
}

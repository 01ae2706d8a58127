#include "VarskMobileCom/Ui/base_ui/resources_manage.h"

#include "VarskMobileCom/Ui/base_ui/texture_cache.h"
#include "engine/nodes/sprite.h"

namespace {
UIResourcesManage* instance = nullptr;
}  // namespace

UIResourcesManage* UIResourcesManage::sharedResManage() {
    if (!instance) instance = new UIResourcesManage;
    return instance;
}

UIResourcesManage::UIResourcesManage() {
    KXTextureCache::sharedTextureCache()->setTextureMangeCallBack(&UIResourcesManage::textureManage);
}

UIResourcesManage::~UIResourcesManage() { instance = nullptr; }

engine::Sprite* UIResourcesManage::spriteWithFile(const std::string& file, bool force) {
    if (!sharedResManage()->checkMemory(force)) return nullptr;
    return KXTextureCache::sharedTextureCache()->getSpriteByName(file);
}

engine::Sprite* UIResourcesManage::spriteWithFile(const std::string& file, const engine::Rect& rect, bool force) {
    if (!sharedResManage()->checkMemory(force)) return nullptr;
    return KXTextureCache::sharedTextureCache()->getSpriteByName(file, rect);
}

engine::Sprite* UIResourcesManage::spriteWithFrameName(const std::string& frame, bool /*force*/) {
    return engine::Sprite::createWithFrameName(frame);
}

void UIResourcesManage::addSpriteFramesWithFile(const std::string& plist, const std::string& textureFile) {
    engine::SpriteFrameCache::shared().addSpriteFrames(plist, textureFile);
}

void UIResourcesManage::removeSpriteFramesFromFile(const std::string& plist) {
    engine::SpriteFrameCache::shared().removeSpriteFrames(plist);
}

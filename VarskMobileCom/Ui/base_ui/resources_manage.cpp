/*
 * Passes requests for sprites on to the place that has them: single files to the program's texture
 * cache, frames of sheets to the engine.
 */
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"

#include "VarskMobileCom/Ui/base_ui/texture_cache.h"
#include "engine/nodes/sprite.h"

UIResourcesManage* UIResourcesManage::sharedResManage() {
    static UIResourcesManage manage;
    return &manage;
}

engine::Sprite* UIResourcesManage::spriteWithFile(const std::string& file) {
    return KXTextureCache::sharedTextureCache()->getSpriteByName(file);
}

engine::Sprite* UIResourcesManage::spriteWithFile(const std::string& file, const engine::Rect& rect) {
    return KXTextureCache::sharedTextureCache()->getSpriteByName(file, rect);
}

// Doesn't load anything itself: the sheet must have been added with addSpriteFramesWithFile
// before.
engine::Sprite* UIResourcesManage::spriteWithFrameName(const std::string& frame) {
    return engine::Sprite::createWithFrameName(frame);
}

void UIResourcesManage::addSpriteFramesWithFile(const std::string& plist, const std::string& textureFile) {
    engine::SpriteFrameCache::shared().addSpriteFrames(plist, textureFile);
}

// Takes the same plist name that the frames were added with.
void UIResourcesManage::removeSpriteFramesFromFile(const std::string& plist) {
    engine::SpriteFrameCache::shared().removeSpriteFrames(plist);
}

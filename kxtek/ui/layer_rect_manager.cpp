/*
 * Turns an image file into a named frame; the pointer is fetched by name because the manager has
 * taken over the frame itself.
 */
#include "kxtek/ui/layer_rect_manager.h"

#include "kxtek/graphics/image.h"

UIBaseRect* loadUILayerRect(const std::string& name, const std::string& imagePath, UIBaseStyle style, u16 clipSize) {
    auto image = KXImage::createFromFile(imagePath);
    if (!image) return nullptr;
    UIBaseManager* const manager = UIBaseManager::getInstance();
    manager->addRect(name, UIBaseRect::createWithImage(std::move(image), style, clipSize));
    return manager->getRect(name);
}

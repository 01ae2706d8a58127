#include "VarskMobileCom/Ui/ui_edit/resource_users.h"

#include <vector>

#include "VarskMobileCom/Ui/ui_edit/cell_resource.h"
#include "engine/base/message_box.h"
#include "kxtek/graphics/brick_forms.h"
#include "kxtek/graphics/image.h"
#include "kxtek/ui/base_image.h"
#include "kxtek/ui/base_rect.h"

/// Stands for a frame that is made in code: pictures are fetched for it in the scope of `fetching`, and the frame's
/// picture holds it.
class UIEditResourceUsers::VirtualSurface {
  public:
    VirtualSurface(UIEditResourceUsers& loader, bool free)
        : loader_(loader.self_), id_(loader.requestVirtualSurfaceId()), free_(free) {
        loader.virtualIds_.insert(id_);
    }
    ~VirtualSurface() {
        const auto loader = loader_.lock();
        if (!loader) return;
        (*loader)->releaseUEReference(id_, free_);
        (*loader)->virtualIds_.erase(id_);
    }
    VirtualSurface(const VirtualSurface&) = delete;
    VirtualSurface& operator=(const VirtualSurface&) = delete;

    template <class Fetch>
    auto fetch(Fetch&& fetch) const {
        UIEditResourceUsers& loader = **loader_.lock();
        TopUIEditNode* const surface = std::exchange(loader.curSurface_, nullptr);
        const int outerId = std::exchange(loader.virtualSurfaceId_, id_);
        auto fetched = fetch();
        loader.curSurface_ = surface;
        loader.virtualSurfaceId_ = outerId;
        return fetched;
    }

  private:
    std::weak_ptr<UIEditResourceUsers*> loader_;
    int id_;
    bool free_;
};

namespace {

/// The same picture; whoever holds it holds the surface too.
template <class Surface>
std::shared_ptr<KXImage> heldWith(const std::shared_ptr<Surface>& surface, const std::shared_ptr<KXImage>& image) {
    return {std::make_shared<std::pair<std::shared_ptr<Surface>, std::shared_ptr<KXImage>>>(surface, image),
            image.get()};
}

}  // namespace

// ---- Fetching ----

bool UIEditResourceUsers::checkNeedToAntiAliasTex(const std::string& file, const std::string& set) const {
    return (file + set).find('|') == std::string::npos && smooth_.contains(file + "|" + set);
}

std::shared_ptr<KXImage> UIEditResourceUsers::getUIResImage(const std::string& path) {
    if (path.empty()) return nullptr;
    const bool isNew = !imageMap_.contains(path);
    std::shared_ptr<KXImage> image = KXUIEdit::getUIResImage(path);
    if (isNew && image && checkNeedToAntiAliasTex(path)) image->getTexture2D()->setAntiAliasTexParameters();
    countUse(path);
    return image;
}

std::shared_ptr<KXResourceUnit> UIEditResourceUsers::getCellResource(const std::string& file) {
    const auto known = cellResources_.find(file);
    std::shared_ptr<KXResourceUnit> unit =
        known != cellResources_.end() ? known->second : KXUIEditCellResource::createUECellResourceXML(resPath(file));
    if (!unit) return nullptr;
    cellResources_[file] = unit;
    return unit;
}

std::shared_ptr<KXBricks> UIEditResourceUsers::holdImages(const std::string& file, const std::string& set) {
    const std::string name = file + "|" + set;
    std::shared_ptr<KXBricks>& images = imageSets_[name];
    if (!images) {
        const auto unit = std::static_pointer_cast<KXUIEditCellResource>(getCellResource(file));
        images = unit ? unit->holdImages(set) : nullptr;
        const auto* const group = dynamic_cast<const BricksGroup*>(images.get());
        if (group && group->getKXTextuer() && checkNeedToAntiAliasTex(file, set))
            group->getKXTextuer()->setAntiAliasTexParameters();
    }
    countUse(name);
    return images;
}

bool UIEditResourceUsers::getUIResCPJ(const std::string& file, const std::string& set, int index,
                                      std::shared_ptr<KXImage>& image, KXRect& clip) {
    const std::shared_ptr<KXBricks> images = file.empty() ? nullptr : holdImages(file, set);
    const auto* const group = dynamic_cast<const BricksGroup*>(images.get());
    if (!group || !group->getKXTextuer()) return false;
    image = imageOf(*group, images);
    clip = group->getClipRect(index);
    return true;
}

std::shared_ptr<const KXSpriteData> UIEditResourceUsers::findSprite(const std::string& file, const std::string& images,
                                                                    const std::string& sprite) {
    const std::shared_ptr<KXBricks> shown = holdImages(file, images);
    return {shown, shown ? getCellResource(file)->getSpriteData(images, sprite) : nullptr};
}

// ---- Frames for code ----

int UIEditResourceUsers::requestVirtualSurfaceId() const {
    int id = 0;
    while (virtualIds_.contains(id)) ++id;
    return id;
}

std::unique_ptr<UIBaseImage> UIEditResourceUsers::createUIBaseImageFromAtlas(const std::string& file,
                                                                             const std::string& set, u16 index) {
    const auto surface = std::make_shared<VirtualSurface>(*this, true);
    const auto picture = surface->fetch([&] { return KXUIEdit::createUIBaseImageFromAtlas(file, set, index); });
    if (!picture) return nullptr;
    return std::make_unique<UIBaseImage>(picture->getName(), heldWith(surface, picture->getImage()),
                                         picture->getClip());
}

std::unique_ptr<UIBaseRect> UIEditResourceUsers::createUIBaseRectFormImage(const std::string& path, UIBaseStyle style,
                                                                           u16 clip) {
    const auto surface = std::make_shared<VirtualSurface>(*this, false);
    auto frame = surface->fetch([&] { return KXUIEdit::createUIBaseRectFormImage(path, style, clip); });
    if (frame->getImage()) frame->setImage(heldWith(surface, frame->getImage()));
    return frame;
}

std::unique_ptr<UIBaseRect> UIEditResourceUsers::createUIBaseRectFormSprite(const std::string&, const std::string&,
                                                                            const std::string&, u16) {
    engine::assertionFailed("VarskMobileCom/Ui/ui_edit/UIEditTL", "createUIBaseRectFormSprite", 1442);
    return nullptr;
}

// ---- Counting ----

void UIEditResourceUsers::countUse(const std::string& name) {
    UIEditResReference& users = references_[name];
    if (curSurface_)
        users.addReference(curSurface_);
    else if (virtualSurfaceId_ >= 0)
        users.addReference(virtualSurfaceId_);
}

template <class User>
void UIEditResourceUsers::release(User user, bool free) {
    std::vector<std::string> unused;
    for (auto& [name, users] : references_)
        if (users.removeReference(user) == 0 && free) unused.push_back(name);
    drop(unused);
}

void UIEditResourceUsers::releaseUEReference(const TopUIEditNode* surface, bool free) { release(surface, free); }

void UIEditResourceUsers::releaseUEReference(int virtualSurface, bool free) { release(virtualSurface, free); }

void UIEditResourceUsers::removeUnusedRes() {
    std::vector<std::string> unused;
    for (const auto& [name, users] : references_)
        if (users.isUnused()) unused.push_back(name);
    drop(unused);
}

void UIEditResourceUsers::drop(const std::vector<std::string>& names) {
    for (const std::string& name : names) {
        references_.erase(name);
        imageMap_.erase(name);
        imageSets_.erase(name);
    }
    // A resource file goes with the last of its image sets.
    std::erase_if(cellResources_, [](const auto& file) { return file.second.use_count() == 1; });
}

void UIEditResourceUsers::releaseAllImages() {
    references_.clear();
    imageSets_.clear();
    KXUIEdit::releaseAllImages();
}

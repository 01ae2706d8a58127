/*
 * Counts who uses the loader's pictures and image sets, so that what nobody uses can leave the
 * cache. Fetching one calls countUse, which enters the current surface or, failing that, the
 * current virtual surface under the resource's name. When a user ends, release takes it out
 * everywhere and passes the names it was the last to use to drop. A frame made in code has no
 * surface, so a VirtualSurface with its own id stands in and lives as long as the frame's picture
 * is held.
 */
#include "VarskMobileCom/Ui/ui_edit/resource_users.h"

#include <set>
#include <unordered_set>

#include "VarskMobileCom/Ui/ui_edit/cell_resource.h"
#include "engine/base/message_box.h"
#include "kxtek/graphics/brick_forms.h"
#include "kxtek/graphics/image.h"
#include "kxtek/layout/edit_cache.h"
#include "kxtek/ui/base_image.h"
#include "kxtek/ui/base_rect.h"

namespace {

/// Who uses one of the loader's resources.
class UIEditResReference {
  public:
    void addReference(const TopUIEditNode* surface) { surfaces_.insert(surface); }
    void addReference(int virtualSurface) { virtualIds_.insert(virtualSurface); }
    // How many users are left; -1 when this wasn't one.
    int removeReference(const TopUIEditNode* surface) { return remove(surfaces_, surface); }
    int removeReference(int virtualSurface) { return remove(virtualIds_, virtualSurface); }
    [[nodiscard]] bool isUnused() const { return surfaces_.empty() && virtualIds_.empty(); }

  private:
    template <class User>
    int remove(std::set<User>& users, User user) {
        // The sizes are read after the erase and cover both kinds of users: with two surfaces and
        // one virtual id, removing a surface gives 2.
        return users.erase(user) ? static_cast<int>(surfaces_.size() + virtualIds_.size()) : -1;
    }

    // Sets, so a user that fetches the same resource five times counts once and is gone with one
    // removal.
    std::set<const TopUIEditNode*> surfaces_;
    std::set<int> virtualIds_;
};

}  // namespace

struct UIEditResourceUsers::Records {
    explicit Records(UIEditResourceUsers* loader) : self(std::make_shared<UIEditResourceUsers*>(loader)) {}

    // By the names of the resources: a file, or a file and an image set with "|" between them.
    std::unordered_map<std::string, UIEditResReference> references;
    std::unordered_map<std::string, std::shared_ptr<KXBricks>> imageSets;
    std::unordered_set<std::string> smooth;
    std::set<int> virtualIds;
    // Frames look the loader up here: they may outlive it.
    std::shared_ptr<UIEditResourceUsers*> self;
};

UIEditResourceUsers::UIEditResourceUsers(const std::string& root, GameStudio* studio)
    : KXUIEdit(root, studio), records_(std::make_unique<Records>(this)) {}

// Records is complete only in this file. Its end destroys self, and from then on the weak pointers
// in VirtualSurface no longer lock.
UIEditResourceUsers::~UIEditResourceUsers() = default;

/// Stands for a frame that is made in code: pictures are fetched for it in the scope of `fetching`, and the frame's
/// picture holds it.
class UIEditResourceUsers::VirtualSurface {
  public:
    // The id is only looked up in the initializers; the insert reserves it. `free` says whether
    // resources left without users are dropped when this ends.
    VirtualSurface(UIEditResourceUsers& loader, bool free)
        : loader_(loader.records_->self), id_(loader.requestVirtualSurfaceId()), free_(free) {
        loader.records_->virtualIds.insert(id_);
    }
    // The id is given back after its uses are removed, since the next frame may get the same
    // number. Nothing is left to do when the loader has gone first.
    ~VirtualSurface() {
        const auto loader = loader_.lock();
        if (!loader) return;
        (*loader)->releaseUEReference(id_, free_);
        (*loader)->records_->virtualIds.erase(id_);
    }
    VirtualSurface(const VirtualSurface&) = delete;
    VirtualSurface& operator=(const VirtualSurface&) = delete;

    // Runs the call with this id as the user. countUse prefers the current surface, so that is set
    // to null meanwhile; both values are put back afterwards, which lets fetches nest. The loader
    // must still exist.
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
    // This shared_ptr owns the pair but points to the image, so the virtual surface ends with the
    // last copy of the picture's pointer.
    return {std::make_shared<std::pair<std::shared_ptr<Surface>, std::shared_ptr<KXImage>>>(surface, image),
            image.get()};
}

}  // namespace

// ---- Fetching ----

void UIEditResourceUsers::addToSetAntiAliasTexture(const std::string& name) { records_->smooth.insert(name); }

void UIEditResourceUsers::addToSetAntiAliasTexture(const std::string& file, const std::string& set) {
    addToSetAntiAliasTexture(file + "|" + set);
}

bool UIEditResourceUsers::checkNeedToAntiAliasTex(const std::string& name) const {
    return records_->smooth.contains(name);
}

bool UIEditResourceUsers::checkNeedToAntiAliasTex(const std::string& file, const std::string& set) const {
    // Names with a "|" of their own are turned away, because the joined key would be ambiguous:
    // "a|b" with "c" and "a" with "b|c" both give "a|b|c".
    return (file + set).find('|') == std::string::npos && records_->smooth.contains(file + "|" + set);
}

std::shared_ptr<KXImage> UIEditResourceUsers::getUIResImage(const std::string& path) {
    if (path.empty()) return nullptr;
    // Asked before the call below, which may fill the cache, so the texture is set up only when
    // the picture is first loaded.
    const bool isNew = !cache_->images.contains(path);
    std::shared_ptr<KXImage> image = KXUIEdit::getUIResImage(path);
    if (isNew && image && checkNeedToAntiAliasTex(path)) image->getTexture2D()->setAntiAliasTexParameters();
    countUse(path);
    return image;
}

std::shared_ptr<KXResourceUnit> UIEditResourceUsers::getCellResource(const std::string& file) {
    const auto known = cache_->units.find(file);
    std::shared_ptr<KXResourceUnit> unit =
        known != cache_->units.end() ? known->second : KXUIEditCellResource::createUECellResourceXML(resPath(file));
    // A failure isn't cached, so the next request tries the file again.
    if (!unit) return nullptr;
    cache_->units[file] = unit;
    return unit;
}

std::shared_ptr<KXBricks> UIEditResourceUsers::holdImages(const std::string& file, const std::string& set) {
    const std::string name = file + "|" + set;
    // A reference into the map, so the assignment below fills the entry itself. A set that can't
    // be had leaves null there and is tried again next time.
    std::shared_ptr<KXBricks>& images = records_->imageSets[name];
    if (!images) {
        const auto unit = std::static_pointer_cast<KXUIEditCellResource>(getCellResource(file));
        images = unit ? unit->holdImages(set) : nullptr;
        const auto* const group = dynamic_cast<const BricksGroup*>(images.get());
        if (group && group->getKXTextuer() && checkNeedToAntiAliasTex(file, set))
            group->getKXTextuer()->setAntiAliasTexParameters();
    }
    // Runs for sets already held too, as the present user may be a new one.
    countUse(name);
    return images;
}

// On false, `image` and `clip` are left as they were.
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
    // The sprite data shares ownership of the image set, so the set stays while somebody holds the
    // sprite.
    return {shown, shown ? getCellResource(file)->getSpriteData(images, sprite) : nullptr};
}

// ---- Frames for code ----

int UIEditResourceUsers::requestVirtualSurfaceId() const {
    // The lowest free number: with 0, 1 and 3 taken it is 2.
    int id = 0;
    while (records_->virtualIds.contains(id)) ++id;
    return id;
}

std::unique_ptr<UIBaseImage> UIEditResourceUsers::createUIBaseImageFromAtlas(const std::string& file,
                                                                             const std::string& set, u16 index) {
    const auto surface = std::make_shared<VirtualSurface>(*this, true);
    const auto picture = surface->fetch([&] { return KXUIEdit::createUIBaseImageFromAtlas(file, set, index); });
    if (!picture) return nullptr;
    // Built again around an image that holds the virtual surface, so the uses are released when
    // the last holder lets go.
    return std::make_unique<UIBaseImage>(picture->getName(), heldWith(surface, picture->getImage()),
                                         picture->getClip());
}

std::unique_ptr<UIBaseRect> UIEditResourceUsers::createUIBaseRectFormImage(const std::string& path, UIBaseStyle style,
                                                                           u16 clip) {
    // With false the use ends with the frame, but the resource stays cached until removeUnusedRes
    // or a later user that frees it.
    const auto surface = std::make_shared<VirtualSurface>(*this, false);
    auto frame = surface->fetch([&] { return KXUIEdit::createUIBaseRectFormImage(path, style, clip); });
    // A frame without an image holds nothing, so its virtual surface ends on return.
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
    // Makes the entry even when there is no user at all. Such a resource is never dropped by
    // release, which gets -1 for it, but removeUnusedRes finds it.
    UIEditResReference& users = records_->references[name];
    if (curSurface_)
        users.addReference(curSurface_);
    else if (virtualSurfaceId_ >= 0)
        users.addReference(virtualSurfaceId_);
}

// Names are collected first because drop erases from the map that is walked here. Only 0 counts,
// which means that this user was the last one.
template <class User>
void UIEditResourceUsers::release(User user, bool free) {
    std::vector<std::string> unused;
    for (auto& [name, users] : records_->references)
        if (users.removeReference(user) == 0 && free) unused.push_back(name);
    drop(unused);
}

void UIEditResourceUsers::releaseUEReference(const TopUIEditNode* surface, bool free) { release(surface, free); }

void UIEditResourceUsers::releaseUEReference(int virtualSurface, bool free) { release(virtualSurface, free); }

// Also catches what earlier releases without `free` left behind.
void UIEditResourceUsers::removeUnusedRes() {
    std::vector<std::string> unused;
    for (const auto& [name, users] : records_->references)
        if (users.isUnused()) unused.push_back(name);
    drop(unused);
}

void UIEditResourceUsers::drop(const std::vector<std::string>& names) {
    for (const std::string& name : names) {
        records_->references.erase(name);
        cache_->images.erase(name);
        // Has to come before the units are checked below: a count of 1 there means that only the
        // cache still holds the file.
        records_->imageSets.erase(name);
    }
    // A resource file goes with the last of its image sets.
    std::erase_if(cache_->units, [](const auto& file) { return file.second.use_count() == 1; });
}

// The virtual ids stay, as living frames still have them; when such a frame ends later, it finds
// no uses from before this call.
void UIEditResourceUsers::releaseAllImages() {
    records_->references.clear();
    records_->imageSets.clear();
    KXUIEdit::releaseAllImages();
}

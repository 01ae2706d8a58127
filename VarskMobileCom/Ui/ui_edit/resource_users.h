#pragma once

#include <set>
#include <string>
#include <unordered_map>
#include <unordered_set>

#include "kxtek/layout/edit.h"

class KXBricks;
class TopUIEditNode;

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
        return users.erase(user) ? static_cast<int>(surfaces_.size() + virtualIds_.size()) : -1;
    }

    std::set<const TopUIEditNode*> surfaces_;
    std::set<int> virtualIds_;
};

/// The part of the layout front end that knows which surface uses which picture, so that pictures can go with their
/// last surface, or all unused ones at once. A frame made in code counts as a surface of its own, a virtual one with a
/// number.
///
/// All this is about what the loader keeps. What somebody still draws lives on, whatever the loader lets go.
class UIEditResourceUsers : public KXUIEdit {
  public:
    using KXUIEdit::KXUIEdit;

    /// Whether pictures go with the last surface that used them; on at start.
    void setAutoReleseRes(bool on) { autoReleaseRes_ = on; }
    [[nodiscard]] bool getIsAutoReleaseRes() const { return autoReleaseRes_; }
    /// Lets go of all pictures without a user.
    void removeUnusedRes();
    void removeAllRes() { releaseAllImages(); }
    void releaseAllImages() override;

    // Pictures to draw smoothly when they are scaled: a file, or an image set of a resource file. They are named before
    // they are first loaded.
    void addToSetAntiAliasTexture(const std::string& name) { smooth_.insert(name); }
    void addToSetAntiAliasTexture(const std::string& file, const std::string& set) { smooth_.insert(file + "|" + set); }
    [[nodiscard]] bool checkNeedToAntiAliasTex(const std::string& name) const { return smooth_.contains(name); }
    [[nodiscard]] bool checkNeedToAntiAliasTex(const std::string& file, const std::string& set) const;

    std::shared_ptr<KXImage> getUIResImage(const std::string& path) override;
    /// Its image sets have no textures yet: they come with the pictures and sprites that are fetched by name.
    std::shared_ptr<KXResourceUnit> getCellResource(const std::string& file) override;
    bool getUIResCPJ(const std::string& file, const std::string& set, int index, std::shared_ptr<KXImage>& image,
                     KXRect& clip) override;
    std::unique_ptr<UIBaseRect> createUIBaseRectFormImage(const std::string& path, UIBaseStyle style,
                                                          u16 clip) override;
    std::unique_ptr<UIBaseImage> createUIBaseImageFromAtlas(const std::string& file, const std::string& set,
                                                            u16 index) override;
    /// Not for code: reports the call and answers null.
    std::unique_ptr<UIBaseRect> createUIBaseRectFormSprite(const std::string& file, const std::string& images,
                                                           const std::string& sprite, u16 row) override;

    // For surfaces and frames that go. `free`: pictures that nobody else uses go along.
    void releaseUEReference(const TopUIEditNode* surface, bool free);
    void releaseUEReference(int virtualSurface, bool free);
    /// The smallest number that no virtual surface has.
    [[nodiscard]] int requestVirtualSurfaceId() const;

  protected:
    std::shared_ptr<const KXSpriteData> findSprite(const std::string& file, const std::string& images,
                                                   const std::string& sprite) override;

    TopUIEditNode* curSurface_ = nullptr;  // pictures are fetched for it

  private:
    class VirtualSurface;

    std::shared_ptr<KXBricks> holdImages(const std::string& file, const std::string& set);
    void countUse(const std::string& name);
    template <class User>
    void release(User user, bool free);
    void drop(const std::vector<std::string>& names);

    // By the names of the resources: a file, or a file and an image set with "|" between them.
    std::unordered_map<std::string, UIEditResReference> references_;
    std::unordered_map<std::string, std::shared_ptr<KXBricks>> imageSets_;
    std::unordered_set<std::string> smooth_;
    std::set<int> virtualIds_;
    int virtualSurfaceId_ = -1;  // the one that pictures are fetched for; -1 for none
    bool autoReleaseRes_ = true;
    // Frames look the loader up here: they may outlive it.
    std::shared_ptr<UIEditResourceUsers*> self_ = std::make_shared<UIEditResourceUsers*>(this);
};

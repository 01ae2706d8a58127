#pragma once

#include <memory>
#include <string>
#include <vector>

#include "kxtek/layout/edit.h"

class KXBricks;
class TopUIEditNode;

/// The part of the layout front end that knows which surface uses which picture, so that pictures can go with their
/// last surface, or all unused ones at once. A frame made in code counts as a surface of its own, a virtual one with a
/// number.
///
/// All this is about what the loader keeps. What somebody still draws lives on, whatever the loader lets go.
class UIEditResourceUsers : public KXUIEdit {
  public:
    UIEditResourceUsers(const std::string& root, GameStudio* studio);
    ~UIEditResourceUsers() override;

    /// Whether pictures go with the last surface that used them; on at start.
    void setAutoReleseRes(bool on) { autoReleaseRes_ = on; }
    [[nodiscard]] bool getIsAutoReleaseRes() const { return autoReleaseRes_; }
    /// Lets go of all pictures without a user.
    void removeUnusedRes();
    void releaseAllImages() override;

    // Pictures to draw smoothly when they are scaled: a file, or an image set of a resource file. They are named before
    // they are first loaded.
    void addToSetAntiAliasTexture(const std::string& name);
    void addToSetAntiAliasTexture(const std::string& file, const std::string& set);
    [[nodiscard]] bool checkNeedToAntiAliasTex(const std::string& name) const;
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

    // Only kept: nothing in the game calls this.
    void removeAllRes() { releaseAllImages(); }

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

    struct Records;
    const std::unique_ptr<Records> records_;
    int virtualSurfaceId_ = -1;  // the one that pictures are fetched for; -1 for none
    bool autoReleaseRes_ = true;
};

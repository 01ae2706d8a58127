#pragma once

#include <memory>

#include "kxtek/resource/reader_base.h"

class KXBricks;
class KXMapData;
class KXResourceUnit;
class KXSpriteData;

class ResourceListener {
  public:
    virtual ~ResourceListener() = default;
    virtual void onRenderResource(KXResourceUnit* unit) = 0;
};

/// One resource file of the content editor: its records, and what is drawn by them. Whatever it hands out lives as long
/// as the unit; null means that the file has no such thing. GL thread.
class KXResourceUnit {
  public:
    /// With `deferLoad` the textures come with the first reload().
    KXResourceUnit(std::shared_ptr<const KXReaderBase> reader, bool deferLoad);
    virtual ~KXResourceUnit();
    KXResourceUnit(const KXResourceUnit&) = delete;
    KXResourceUnit& operator=(const KXResourceUnit&) = delete;

    /// Gives the textures back until reload(). All else stays.
    virtual void unload();
    virtual void reload();
    /// Does a part of the first reload() ahead of it.
    void loadNextPicture();
    [[nodiscard]] int getPictureCount() const;
    [[nodiscard]] u64 getMemSize() const;  // bytes of texture memory now

    /// Whoever draws something of the unit says so each time.
    void renderResouce();
    /// Not owned; null for none.
    void setRenderListener(ResourceListener* listener) { renderListener_ = listener; }

    [[nodiscard]] KXBricks* getImages(const std::string& name) const;
    // By the image set that they draw and their own name. The name alone gives the first among the image sets, in the
    // order of their names.
    [[nodiscard]] const KXSpriteData* getSpriteData(const std::string& imagesName, const std::string& name) const;
    [[nodiscard]] const KXSpriteData* getSpriteData(const std::string& name) const;
    [[nodiscard]] const KXMapData* getMapData(const std::string& imagesName, const std::string& name) const;
    [[nodiscard]] const KXMapData* getMapData(const std::string& name) const;

    // The records behind them: all of the file, and each by its name.
    [[nodiscard]] const KXReaderBase* getOutputLoader() const { return reader_.get(); }
    [[nodiscard]] const KXImageConfig* getSetImages(const std::string& name) const;
    [[nodiscard]] const KXSpriteConfig* getSetSprite(const std::string& imagesName, const std::string& name) const;
    [[nodiscard]] const KXSpriteConfig* getSetSprite(const std::string& name) const;
    [[nodiscard]] const MapConfig* getSetMap(const std::string& imagesName, const std::string& name) const;
    [[nodiscard]] const MapConfig* getSetMap(const std::string& name) const;
    [[nodiscard]] const KXWorldConfig* getSetWorld(const std::string& name) const;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] bool isUnload() const { return unloaded_; }
    /// False while one of its textures is being read in the background; it is not the opposite of isUnload().
    [[nodiscard]] bool isLoaded() const;

  private:
    template <class Thing>
    using Owned = KXReaderBase::ByName<std::unique_ptr<Thing>>;

    std::shared_ptr<const KXReaderBase> reader_;
    bool unloaded_;
    ResourceListener* renderListener_ = nullptr;
    Owned<KXBricks> images_;
    KXReaderBase::ByName<Owned<KXSpriteData>> sprites_;
    KXReaderBase::ByName<Owned<KXMapData>> maps_;
};

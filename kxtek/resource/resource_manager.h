#pragma once

#include <functional>

#include "kxtek/resource/game_studio.h"

/// A resource file and how it is used. Frames are those that the manager counts.
class KXResInfoT : public KXResourceUnit {
  public:
    KXResInfoT(std::shared_ptr<const KXReaderBase> records, bool deferLoad, const u32& currentFrame);
    /// Counts as a use.
    void reload() override;
    [[nodiscard]] u32 idleFrames() const { return currentFrame_ - lastRenderFrame_; }

    // Both protect the unit from the memory strategy for good.
    bool pinned = false;
    bool keepLoaded = false;
    u32 level = 0;  // the greatest importance that this frame gave it

  private:
    const u32& currentFrame_;
    u32 lastRenderFrame_;  // or that of the last request
};

/// The game's effects, actors, avatars and scenes. Units that nobody draws give their textures back, the sooner the
/// less memory is free; the next draw or request brings these back.
///
///     manager->beginRender();
///     draw();  // everything drawn reports to onRenderResource and setResourceInfo
///     manager->endRender();
class YQResourceManager : public GameStudio {
  public:
    /// With `create` false it may be null.
    static YQResourceManager* getInstance(bool create = true);
    /// For the application's exit, while there still is a GL context.
    static void release();

    /// Where the free memory comes from, in mebibytes. Until it is set there is plenty.
    void setFreeMemory(std::function<int()> getFreeMemory) { getFreeMemory_ = std::move(getFreeMemory); }

    void beginRender() { doCleanAllResInfo(); }
    void endRender();

    // Both load the textures when they were unloaded.
    KXResourceUnit* addResource(const std::string& path) override;
    KXResourceUnit* getResource(const std::string& path) override;
    KXResInfoT* getEffectResource(const std::string& name) override;  // pinned
    KXResInfoT* getActorResource(const std::string& name) override;
    KXResInfoT* getAvatarResource(const std::string& name) override;

    // Reports of those who draw. Units of other managers don't count.
    void onRenderResource(KXResourceUnit* unit) override;
    /// Level 100 protects the unit for this frame, `keep` for good.
    static void setResourceInfo(KXResourceUnit* unit, bool keep, u32 level);
    void doCleanAllResInfo();  // forgets the levels

    /// Unloads what wasn't used for 30 frames and has no higher level.
    void releaseRes(u32 level);

    /// What a file is for, by its path. Particles are pinned files of no other kind.
    enum ResType { NoType, Avatar, Effect, Scene, Actor, Particle, Other };

    /// Reads which scene has which file of particle positions.
    void loadSceneList();
    /// By the scene's number; empty when it has none.
    [[nodiscard]] std::string getParticleFile(const std::string& scene) const;

    // Only kept: nothing in the game calls these.
    /// All textures are made again when they are next used.
    void reloadAll();
    /// Destroys all files of a type, or unloads those that are idle. Particles are always destroyed.
    void ClearByResType(ResType type, bool destroy);
    /// Makes units, without their textures, for all avatars and effects that the editor's lists name.
    void initCaches();

  private:
    YQResourceManager();
    std::unique_ptr<KXResourceUnit> createUnit(Records records, bool deferLoad) override;
    void doCleanMemStategy();  // unloads what has been idle too long for the memory that is free
    void unloadIdle(u32 frames, u32 highestLevel);
    void initCache(const std::string& kind, const std::string& fileName);

    u32 frameCounter_ = 0;
    std::function<int()> getFreeMemory_;
    std::map<int, std::string> particleFiles_;
};

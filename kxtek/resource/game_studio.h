#pragma once

#include "kxtek/resource/res_manager.h"
#include "kxtek/resource/resource_unit.h"

class CPEffect;
class ParticleSystemExt;
class SpriteDisplayNode;
class SpriteEffectNode;
struct TSprite;

/// Finds what the content editor exported below one root folder: resource files by kind and name, particle effects and
/// figures by number. What can't be loaded is null, and the next call tries again.
class GameStudio : public YQResManager, public ResourceListener {
  public:
    explicit GameStudio(std::string root);
    ~GameStudio() override;

    virtual KXResourceUnit* getEffectResource(const std::string& name);
    virtual KXResourceUnit* getActorResource(const std::string& name);
    virtual KXResourceUnit* getAvatarResource(const std::string& name);

    // New nodes, in the pool.
    ParticleSystemExt* createEffect(int id);
    SpriteDisplayNode* createAvatarNode(int id);
    SpriteEffectNode* createAvatarEffectNode(int id);

    // What those nodes are made from, shared by all of them. A particle layer whose pictures are missing tells the
    // player so each time, and isn't drawn.
    const CPEffect* createEffectMeta(int id);
    const TSprite* createAvatarMeta(int id);
    const CPEffect* loadParticleMetaData(const std::string& path);
    const TSprite* loadAvatarData(const std::string& path);

    /// Only when none of the nodes above is left.
    void destoryAll() override;
    void onRenderResource(KXResourceUnit* /*unit*/) override {}

    // Only kept: nothing in the game calls this.
    KXResourceUnit* getSceneResource(const std::string& name);

  protected:
    const std::string root_;

  private:
    [[nodiscard]] std::string objectPath(const char* kind, int id) const;

    std::map<std::string, std::unique_ptr<const CPEffect>> effects_;
    std::map<std::string, std::unique_ptr<const TSprite>> figures_;
};

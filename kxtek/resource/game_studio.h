#pragma once

#include "kxtek/resource/res_manager.h"
#include "kxtek/resource/resource_unit.h"

/// Finds what the content editor exported below one root folder by its kind and name. Null when it can't be loaded.
class GameStudio : public YQResManager, public ResourceListener {
  public:
    explicit GameStudio(std::string root) : root_(std::move(root)) {}

    virtual KXResourceUnit* getEffectResource(const std::string& name);
    virtual KXResourceUnit* getActorResource(const std::string& name);
    virtual KXResourceUnit* getAvatarResource(const std::string& name);
    KXResourceUnit* getSceneResource(const std::string& name);

    void onRenderResource(KXResourceUnit* /*unit*/) override {}

  protected:
    const std::string root_;
};

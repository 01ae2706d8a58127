/*
 * Turns names and numbers into paths below root_ and gives out what lies there. Resource files go
 * through addResource() of the base class; effects and figures are loaded once per path and kept
 * in effects_ and figures_, which own them. The create functions go from number to path to
 * template to node, and give null when there is no template. Nodes are made from the kept
 * templates, so destoryAll() has to wait until they are gone.
 */
#include "kxtek/resource/game_studio.h"

#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "kxtek/avatar/avatar_template.h"
#include "kxtek/avatar/sprite_display_node.h"
#include "kxtek/particles/appearance.h"
#include "kxtek/particles/effect.h"

namespace {

/// From the file when there is none of that name yet. Failures aren't kept.
template <class Template>
const Template* findOrLoad(std::map<std::string, std::unique_ptr<const Template>>& known, const std::string& path) {
    const auto found = known.find(path);
    if (found != known.end()) return found->second.get();
    std::unique_ptr<const Template> loaded = Template::createFromFile(path);
    // The pointer stays good while other paths are added, since the map only holds a unique_ptr to
    // the object.
    return loaded ? (known[path] = std::move(loaded)).get() : nullptr;
}

KXResourceUnit* resourceOf(const ParticleBase& appearance, GameStudio& studio) {
    const std::string& name = appearance.getProjectName();
    switch (appearance.getResourceType()) {
        case ParticleBase::Resource::Actor:
            return studio.getActorResource(name);
        case ParticleBase::Resource::Avatar:
            return studio.getAvatarResource(name);
        default:
            return studio.getEffectResource(name);
    }
}

}  // namespace

GameStudio::GameStudio(std::string root) : root_(std::move(root)) {}
// Defined here because the header only declares CPEffect and TSprite, and the unique_ptrs need the
// whole types to delete them.
GameStudio::~GameStudio() = default;

KXResourceUnit* GameStudio::getEffectResource(const std::string& name) {
    return addResource(root_ + "/effect/" + name + "/output/effect.xml.bin");
}
KXResourceUnit* GameStudio::getActorResource(const std::string& name) {
    return addResource(root_ + "/actor/" + name + "/output/actor.xml.bin");
}
KXResourceUnit* GameStudio::getAvatarResource(const std::string& name) {
    // The file is called item, unlike its folder.
    return addResource(root_ + "/avatar/" + name + "/output/item.xml.bin");
}
KXResourceUnit* GameStudio::getSceneResource(const std::string& name) {
    return addResource(root_ + "/scene/" + name + "/output/scene.xml.bin");
}

// ---- Effects and figures ----

std::string GameStudio::objectPath(const char* kind, int id) const {
    // Kind "teffect" and id 12 give root_ + "/project.v2q.save/objects/teffect.obj/12.xml".
    return root_ + "/project.v2q.save/objects/" + kind + ".obj/" + std::to_string(id) + ".xml";
}

const CPEffect* GameStudio::loadParticleMetaData(const std::string& path) {
    const CPEffect* const effect = findOrLoad(effects_, path);
    if (!effect) {
        engine::logWarning("no effect %s", path.c_str());
        return nullptr;
    }
    // The resources may have been destroyed since the last time.
    for (const auto& layer : effect->getLayers()) {
        // Binding is repeated for effects that were already loaded. A layer that fails to bind is
        // reported, and the effect is returned all the same.
        ParticleBase* const appearance = layer->appearance();
        if (appearance && !appearance->bind(resourceOf(*appearance, *this)))
            engine::messageBox(appearance->notFound(path), "Particle error!");
    }
    return effect;
}

const TSprite* GameStudio::loadAvatarData(const std::string& path) { return findOrLoad(figures_, path); }

const CPEffect* GameStudio::createEffectMeta(int id) { return loadParticleMetaData(objectPath("teffect", id)); }
const TSprite* GameStudio::createAvatarMeta(int id) { return loadAvatarData(objectPath("tavatar", id)); }

ParticleSystemExt* GameStudio::createEffect(int id) {
    const CPEffect* const effect = createEffectMeta(id);
    return effect ? ParticleSystemExt::node(*effect) : nullptr;
}

SpriteDisplayNode* GameStudio::createAvatarNode(int id) {
    const TSprite* const figure = createAvatarMeta(id);
    // The node gets the studio as well: unlike an effect's layers, nothing has been bound for the
    // figure here.
    return figure ? SpriteDisplayNode::node(*figure, *this) : nullptr;
}

SpriteEffectNode* GameStudio::createAvatarEffectNode(int id) {
    const TSprite* const figure = createAvatarMeta(id);
    return figure ? SpriteEffectNode::node(*figure, *this) : nullptr;
}

void GameStudio::destoryAll() {
    // Effects go before the resources that their layers are bound to.
    effects_.clear();
    figures_.clear();
    YQResManager::destoryAll();
}

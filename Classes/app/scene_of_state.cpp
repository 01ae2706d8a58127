/*
 * Keeps a register of scene makers that fills itself: each SceneOfState enters its own address
 * when constructed and takes it out when destroyed. create() searches that register for a state
 * and runs the maker it finds.
 */
#include "Classes/app/scene_of_state.h"

#include <algorithm>
#include <vector>

#include "engine/nodes/layer.h"

namespace {

constexpr struct {
    GAMESTATE state;
    const char* name;
} kStateNames[] = {
    {GAMESTATE_VERSION, "version"},
    {GAMESTATE_CG, "cg"},
    {GAMESTATE_UPDATE, "update"},
    {GAMESTATE_DOWNLOAD, "download"},
    {GAMESTATE_PART_DOWNLOAD, "part download"},
    {GAMESTATE_LOGIN, "login"},
    {GAMESTATE_LOADING, "loading"},
    {GAMESTATE_GAME, "game"},
};

// Made on first use: the objects in it are static ones.
std::vector<const SceneOfState*>& sceneMakers() {
    // The first constructor to run completes this vector before it finishes itself. Static makers
    // are therefore destroyed before the vector, and their destructors can still erase from it.
    static std::vector<const SceneOfState*> all;
    return all;
}

}  // namespace

engine::Scene* sceneWith(engine::Node* layer) {
    engine::Scene* const scene = engine::Scene::create();
    scene->addChild(layer);
    return scene;
}

SceneOfState::SceneOfState(GAMESTATE state, Make make) : state_(state), make_(std::move(make)) {
    sceneMakers().push_back(this);
}

SceneOfState::~SceneOfState() { std::erase(sceneMakers(), this); }

const char* SceneOfState::nameOf(GAMESTATE state) {
    for (const auto& known : kStateNames)
        if (known.state == state) return known.name;
    return nullptr;
}

engine::Scene* SceneOfState::create(GAMESTATE state) {
    const auto& makers = sceneMakers();
    // Searched from the back so that the newest maker wins. With two for GAMESTATE_LOGIN the
    // second is used, and once it is destroyed the first counts again.
    const auto latest =
        std::find_if(makers.rbegin(), makers.rend(), [&](const SceneOfState* maker) { return maker->state_ == state; });
    return latest != makers.rend() ? (*latest)->make_() : nullptr;
}

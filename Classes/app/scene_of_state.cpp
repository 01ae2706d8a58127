#include "Classes/app/scene_of_state.h"

#include <algorithm>
#include <vector>

#include "Classes/app/main_controller.h"
#include "engine/base/log.h"
#include "engine/nodes/layer.h"

namespace {

struct StateRow {
    GAMESTATE state;
    const char* name;
    GAMESTATE next;  // itself: what follows depends on the player or the server
};
constexpr StateRow kStates[] = {
    {GAMESTATE_VERSION, "version", GAMESTATE_CG},
    {GAMESTATE_CG, "cg", GAMESTATE_UPDATE},
    {GAMESTATE_UPDATE, "update", GAMESTATE_LOGIN},
    {GAMESTATE_DOWNLOAD, "download", GAMESTATE_LOGIN},
    {GAMESTATE_PART_DOWNLOAD, "part download", GAMESTATE_LOGIN},
    {GAMESTATE_LOGIN, "login", GAMESTATE_LOGIN},
    {GAMESTATE_LOADING, "loading", GAMESTATE_GAME},
    {GAMESTATE_GAME, "game", GAMESTATE_GAME},
};

const StateRow* find(GAMESTATE state) {
    const auto* const found = std::find_if(std::begin(kStates), std::end(kStates),
                                           [&](const StateRow& known) { return known.state == state; });
    return found == std::end(kStates) ? nullptr : found;
}

/// Stands where the program has no scene yet, and goes on to the next state after one frame.
class PassedScene : public engine::Scene {
  public:
    explicit PassedScene(const StateRow& state) : next_(state.next) {
        engine::logWarning("there is no %s scene yet", state.name);
        if (next_ != state.state) scheduleUpdate();
    }
    void update(float) override { MainController::getInstance()->changeScene(next_); }

  private:
    const GAMESTATE next_;
};

// Made on first use: the objects in it are static ones.
std::vector<const SceneOfState*>& sceneMakers() {
    static std::vector<const SceneOfState*> all;
    return all;
}

}  // namespace

SceneOfState::SceneOfState(GAMESTATE state, Make make) : state_(state), make_(std::move(make)) {
    sceneMakers().push_back(this);
}

SceneOfState::~SceneOfState() { std::erase(sceneMakers(), this); }

const char* SceneOfState::nameOf(GAMESTATE state) {
    const StateRow* const known = find(state);
    return known ? known->name : nullptr;
}

engine::Scene* SceneOfState::create(GAMESTATE state) {
    const auto& makers = sceneMakers();
    const auto latest =
        std::find_if(makers.rbegin(), makers.rend(), [&](const SceneOfState* maker) { return maker->state_ == state; });
    if (latest != makers.rend()) return (*latest)->make_();
    const StateRow* const known = find(state);
    return known ? engine::autoreleased(new PassedScene(*known)) : nullptr;
}

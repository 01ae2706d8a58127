#pragma once

#include <functional>

#include "Classes/settings/game_state.h"

namespace engine {
class Node;
class Scene;
}  // namespace engine

/// A new scene in the pool that has this one child.
[[nodiscard]] engine::Scene* sceneWith(engine::Node* layer);

/// Gives a state its scene for as long as this object lives; the latest one counts. Each feature has its own beside its
/// scene, and nobody keeps a list:
///
///     const SceneOfState kLogin(GAMESTATE_LOGIN, &N_LoginScene::scene);
class SceneOfState {
  public:
    /// Makes a new scene and leaves it to the pool; null when it can't.
    using Make = std::function<engine::Scene*()>;

    SceneOfState(GAMESTATE state, Make make);
    ~SceneOfState();
    SceneOfState(const SceneOfState&) = delete;
    SceneOfState& operator=(const SceneOfState&) = delete;

    /// "login" and the like; null for a number that is no state.
    [[nodiscard]] static const char* nameOf(GAMESTATE state);
    /// A new scene for one of the states; null when it can't be made.
    [[nodiscard]] static engine::Scene* create(GAMESTATE state);

  private:
    const GAMESTATE state_;
    const Make make_;
};

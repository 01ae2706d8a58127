#pragma once

#include <map>
#include <string>

#include "engine/base/object.h"

class GameWorld;
class MapUnit;

/// Animations that a script puts on the map and finds again by names of its own. They are no listed units.
class NamedAnimations {
  public:
    explicit NamedAnimations(GameWorld& world);
    ~NamedAnimations();

    /// Null when the name is taken.
    MapUnit* addYQAnimation(const std::string& name, const std::string& path, const std::string& animation, int layer);
    [[nodiscard]] MapUnit* getYQAnimation(const std::string& name) const;  // or null
    void removeYQAnimation(const std::string& name);
    void clear();

  private:
    GameWorld& world_;
    std::map<std::string, engine::Ref<MapUnit>> units_;
};

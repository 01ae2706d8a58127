#pragma once

#include <array>
#include <string_view>

#include "engine/base/object.h"
#include "engine/lua/lua_engine.h"

class GameWorld;
class Unit;

/// Events that are about units: `world.part<FunctionTargets>()`. The map's script asks for the units while it handles
/// one. After an event inside an event it finds those of the outer one again. Without a handler nothing happens.
class FunctionTargets {
  public:
    explicit FunctionTargets(GameWorld& world);
    ~FunctionTargets();

    // Units may be null.
    void excuteSingleFunction(std::string_view name, std::string_view text, Unit* unit, float number);
    void excuteSingleFunction(std::string_view name, float a, float b, Unit* first, Unit* second);

    // Null for a unit that has left the map.
    [[nodiscard]] Unit* single_getFunctionTarget() const;
    [[nodiscard]] Unit* single_getFunctionTarget1() const;
    [[nodiscard]] Unit* single_getFunctionTarget2() const;

  private:
    using Targets = std::array<engine::Ref<Unit>, 3>;
    void tell(const std::array<Unit*, 3>& units, std::initializer_list<engine::LuaArgument> event);

    GameWorld& world_;
    Targets targets_;
    bool telling_ = false;
};

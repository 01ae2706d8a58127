#include "Classes/script/function_targets.h"

#include "Classes/ui/helper/running.h"
#include "Classes/units/unit.h"
#include "Classes/units/unit_hooks.h"
#include "Classes/world/game_world.h"

namespace {

Unit* ifOnMap(const engine::Ref<Unit>& unit) { return unit && unit->getParent() ? unit.get() : nullptr; }

void tellStateEnded(u32 kindId, Unit* monster) {
    if (GameWorld* const world = running::world())
        world->part<FunctionTargets>().excuteSingleFunction("removeState", std::to_string(kindId), monster, 0);
}

const HookFilling kStateEndedHook{prologueStateEnded, tellStateEnded};

}  // namespace

FunctionTargets::FunctionTargets(GameWorld& world) : world_(world) {}

FunctionTargets::~FunctionTargets() = default;

void FunctionTargets::excuteSingleFunction(std::string_view name, std::string_view text, Unit* unit, float number) {
    tell({unit, targets_[1], targets_[2]}, {name, text, number});
}

void FunctionTargets::excuteSingleFunction(std::string_view name, float a, float b, Unit* first, Unit* second) {
    tell({targets_[0], first, second}, {name, a, b});
}

void FunctionTargets::tell(Targets targets, std::initializer_list<engine::LuaArgument> event) {
    if (world_.getHandle() == 0) return;
    targets_.swap(targets);
    const bool isInner = std::exchange(telling_, true);
    engine::LuaEngine::defaultEngine()->tell(world_.getHandle(), event);
    telling_ = isInner;
    if (isInner) targets_.swap(targets);
}

Unit* FunctionTargets::single_getFunctionTarget() const { return ifOnMap(targets_[0]); }

Unit* FunctionTargets::single_getFunctionTarget1() const { return ifOnMap(targets_[1]); }

Unit* FunctionTargets::single_getFunctionTarget2() const { return ifOnMap(targets_[2]); }

/*
 * Sends events about units to the world's handler and lets that handler fetch the units back while
 * it runs. Both senders fill three shared slots through tell, and the getters read those slots.
 * The hook for an ended state takes the same path.
 */
#include "Classes/script/function_targets.h"

#include <optional>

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

// The unit goes to slot 0, while slots 1 and 2 keep what they held.
void FunctionTargets::excuteSingleFunction(std::string_view name, std::string_view text, Unit* unit, float number) {
    tell({unit, targets_[1].get(), targets_[2].get()}, {name, text, number});
}

void FunctionTargets::excuteSingleFunction(std::string_view name, float a, float b, Unit* first, Unit* second) {
    tell({targets_[0].get(), first, second}, {name, a, b});
}

void FunctionTargets::tell(const std::array<Unit*, 3>& units, std::initializer_list<engine::LuaArgument> event) {
    // With handle 0 nothing is told, and the slots stay untouched.
    if (world_.getHandle() == 0) return;
    std::optional<Targets> outer;
    // An event raised while another is told saves the outer units first. The copy holds
    // references, so they stay alive until they are put back below.
    if (telling_) outer = targets_;
    telling_ = true;
    for (std::size_t slot = 0; slot < units.size(); ++slot)
        if (targets_[slot].get() != units[slot]) targets_[slot] = units[slot];
    world_.tellHandler(event);
    if (outer)
        targets_ = std::move(*outer);
    else
        telling_ = false;
}

Unit* FunctionTargets::single_getFunctionTarget() const { return ifOnMap(targets_[0]); }

Unit* FunctionTargets::single_getFunctionTarget1() const { return ifOnMap(targets_[1]); }

Unit* FunctionTargets::single_getFunctionTarget2() const { return ifOnMap(targets_[2]); }

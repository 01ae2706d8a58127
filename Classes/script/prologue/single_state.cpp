/*
 * Builds a timed state from the prologue's data, puts it on the hero or a monster and reports it
 * to the script. create makes the first report itself; further ones come from update, which is
 * scheduled only while ticks are left.
 */
#include "Classes/script/prologue/single_state.h"

#include "Classes/script/function_targets.h"
#include "Classes/script/prologue/single_controller.h"
#include "Classes/ui/helper/running.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"

SingleState* SingleState::create(SingleMonster* owner, int number) {
    constexpr u64 kFirstStateId = 10'000;
    const SingleData* const data = SingleController::runningData();
    if (!data || !running::world()) return nullptr;
    const SingleStateData record = data->getStateData(number);
    UnitSprite* const bearer = record.onHero ? static_cast<UnitSprite*>(running::world()->getUser()) : owner;
    if (!bearer) return nullptr;

    SingleState* const state = engine::autoreleased(new SingleState);
    // The id follows from the number, 7 giving 10007, so applying the same state again finds the
    // one already running.
    state->setUId(kFirstStateId + static_cast<u64>(number));
    state->kindId = record.stateId;
    state->iconId = record.stateIcon;
    state->remaining = state->total = record.stateTime;
    state->positive = !record.harmful;
    state->permanent = record.permanent;
    state->avatarId = record.avatarid;
    state->setShow(record.sound, record.stateAnimi);
    state->ownerId_ = (owner ? owner : bearer)->getUnitId();
    state->tickInterval_ = record.diff;
    // A time of 10 with a diff of 2 gives 5 ticks. A diff equal to the whole time gives none,
    // leaving just the report at the start.
    if (record.diff > 0 && record.diff != record.stateTime) state->ticksLeft_ = record.stateTime / record.diff;

    // One that is only renewed ticks anew as well.
    if (auto* const known = dynamic_cast<SingleState*>(bearer->getStateFromUID(state->getUnitId()))) {
        known->elapsed_ = 0;
        known->ticksLeft_ = state->ticksLeft_;
        known->setUpdate();
    }
    bearer->addBuff(state);
    state->tellScript();
    return state;
}

void SingleState::setUpdate() {
    // Unscheduling first lets a renewed state call this again.
    unscheduleUpdate();
    if (ticksLeft_ > 0) scheduleUpdate();
}

void SingleState::update(float dt) {
    if ((elapsed_ += dt) <= tickInterval_) return;
    // The script may remove this state while it is being told, so it is kept alive until the end.
    const engine::Ref<SingleState> self(this);
    elapsed_ = 0;
    // The count may be a fraction: 2.5 gives three ticks.
    if (--ticksLeft_ <= 0) unscheduleUpdate();
    tellScript();
}

void SingleState::tellScript() const {
    GameWorld* const game = running::world();
    if (!game) return;
    Unit* const owner = ownerId_ != 0 ? game->getSpFromId(ownerId_) : nullptr;
    game->part<FunctionTargets>().excuteSingleFunction("updateState", std::to_string(kindId), owner, 0);
}

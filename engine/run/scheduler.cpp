/*
 * Counts down the timers of many objects and calls their member functions, in the order in which
 * the timers were added. Scheduling a known pair changes its timer in place, while dropping one
 * only marks its slot, which lets callbacks alter the list in the middle of a tick. All schedulers
 * are listed in one place, through which a dying object loses its timers in each of them.
 */
#include "engine/run/scheduler.h"

#include <algorithm>

#include "engine/run/target_list.h"

namespace engine {
namespace {
// A timer of n frames runs in every n-th frame, however the sums round. What it gains comes off the next interval.
constexpr float kTolerance = 1e-4f;

std::vector<Scheduler*>& schedulers() {
    static auto* const all = new std::vector<Scheduler*>;  // objects die until the very end
    return *all;
}

}  // namespace

// The defaults are needed: TargetList::drop leaves a fresh Timer in the slot.
struct Scheduler::Timer {
    Callback callback = nullptr;
    float interval = 0;
    float due = 0;     // seconds until the next call
    float waited = 0;  // seconds since the last one
    bool paused = false;
    bool once = false;
    bool isUpdate = false;  // made by scheduleUpdate
};

class Scheduler::Timers : public TargetList<Timer> {
  public:
    [[nodiscard]] Index findTimer(const Object* target, Callback callback) const {
        // An update entry carries a callback too, &Object::update, so the flag has to tell the two
        // apart.
        return find(target, [=](const Timer& timer) { return timer.callback == callback && !timer.isUpdate; });
    }
    [[nodiscard]] Index findUpdate(const Object* target) const {
        return find(target, [](const Timer& timer) { return timer.isUpdate; });
    }
};

Scheduler::Scheduler() : timers_(new Timers) {
    schedulers().push_back(this);
    // The watcher captures no scheduler but goes through those that exist at that moment, so one
    // that is gone is never reached.
    Object::setWatcher(Object::Watcher::Scheduler, [](Object* dying) {
        for (Scheduler* const scheduler : schedulers()) scheduler->unscheduleAll(dying);
    });
}

Scheduler::~Scheduler() { std::erase(schedulers(), this); }

void Scheduler::add(Object* target, Callback callback, float interval, bool paused, bool once) {
    const Timers::Index known = timers_->findTimer(target, callback);
    if (known == Timers::kNone) {
        target->watch(Object::Watcher::Scheduler);
        timers_->add(target, {callback, interval, interval, 0, paused, once, false});
        return;
    }
    Timer& timer = (*timers_)[known];
    // Keeps the elapsed time: with interval 1 and 0.4 s to go, a new interval of 2 leaves 1.4 s,
    // still 0.6 s after the start. An interval of 0.5 gives -0.1, and the timer runs in the next
    // tick unless paused.
    timer.due += interval - timer.interval;
    timer.interval = interval;
    timer.paused = paused;
    timer.once = once;
}

void Scheduler::remove(Object* target, Callback callback) {
    const Timers::Index known = timers_->findTimer(target, callback);
    if (known != Timers::kNone) timers_->drop(known);
}

void Scheduler::scheduleUpdate(Object* target, bool paused) {
    const Timers::Index known = timers_->findUpdate(target);
    if (known != Timers::kNone) {
        (*timers_)[known].paused = paused;
        return;
    }
    target->watch(Object::Watcher::Scheduler);
    // With interval and due at 0, any positive dt makes it due, and tick sets it back to 0.
    timers_->add(target, {&Object::update, 0, 0, 0, paused, false, true});
}

void Scheduler::unscheduleUpdate(Object* target) {
    const Timers::Index known = timers_->findUpdate(target);
    if (known != Timers::kNone) timers_->drop(known);
}

void Scheduler::unscheduleAll(Object* target) {
    const auto any = [](const Timer&) { return true; };
    // A drop unlinks the entry, so the search starts again from the target's oldest until none is
    // left.
    for (auto index = timers_->find(target, any); index != Timers::kNone; index = timers_->find(target, any))
        timers_->drop(index);
}

void Scheduler::pauseTarget(Object* target) {
    timers_->forEach(target, [](Timer& timer) { timer.paused = true; });
}

void Scheduler::resumeTarget(Object* target) {
    timers_->forEach(target, [](Timer& timer) { timer.paused = false; });
}

std::size_t Scheduler::count() const { return timers_->size(); }

void Scheduler::tick(float dt) {
    timers_->walk([this, dt](Timers::Index index) {
        Timer& timer = (*timers_)[index];
        // Neither sum moves while paused, so the callback isn't told of that time.
        if (timer.paused) return;
        timer.due -= dt;
        timer.waited += dt;
        if (timer.due > kTolerance) return;
        // With interval 0.05 and frames of 0.02, due falls to -0.01 in the third frame: the
        // callback gets 0.06 and due becomes 0.04, so the next call comes after two frames. A
        // frame of 0.2 would leave -0.1, which is raised to 0, so lost calls don't pile up.
        timer.due = std::max(timer.due + timer.interval, 0.0f);

        const Callback callback = timer.callback;
        const float waited = std::exchange(timer.waited, 0.0f);
        // Keeps the target alive until the callback returns, even if that gives up the last other
        // reference.
        const Ref<Object> target(timers_->target(index));
        // Dropped before the call, so that the callback can schedule itself anew; add would
        // otherwise find this timer and change it.
        if (timer.once) timers_->drop(index);
        (target.get()->*callback)(waited);  // may change the list: `timer` is not to be used any more
    });
}

}  // namespace engine

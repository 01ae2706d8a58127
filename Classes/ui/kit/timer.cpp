/*
 * Gives each start a Tick of its own, which the scheduler calls; stop() takes it off the scheduler
 * before letting go of it.
 */
#include "Classes/ui/kit/timer.h"

#include "engine/run/director.h"
#include "engine/run/scheduler.h"

class Timer::Tick : public engine::Object {
  public:
    Tick(std::function<void()> call, bool once) : call_(std::move(call)), once_(once) {}

    void fire(float) {
        // The call may stop or destroy the timer, which drops its Tick; this keeps the running
        // function alive until it returns.
        const engine::Ref<Tick> self(this);
        // Set first, so that within a single call isRunning() is already false.
        over = once_;
        call_();
    }

    bool over = false;

  private:
    const std::function<void()> call_;
    const bool once_;
};

Timer::Timer() = default;

Timer::~Timer() { stop(); }

void Timer::after(float seconds, std::function<void()> call) { start(seconds, std::move(call), /*once=*/true); }

void Timer::every(float seconds, std::function<void()> call) { start(seconds, std::move(call), /*once=*/false); }

void Timer::start(float seconds, std::function<void()> call, bool once) {
    stop();
    tick_ = engine::Ref<Tick>::adopt(new Tick(std::move(call), once));
    const auto fire = static_cast<engine::Scheduler::Callback>(&Tick::fire);
    engine::Director::get().scheduler().add(tick_.get(), fire, seconds, /*paused=*/false, once);
}

void Timer::stop() {
    if (tick_) engine::Director::get().scheduler().unscheduleAll(tick_.get());
    tick_ = nullptr;
}

bool Timer::isRunning() const { return tick_ && !tick_->over; }

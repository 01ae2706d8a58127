// 100,000 timers beside a plain loop that makes the same calls.

#include <benchmark/benchmark.h>

#include <vector>

#include "engine/run/scheduler.h"

namespace {

constexpr std::size_t kTimers = 100'000;

// The least a timer can call: one addition, so that the time is mostly that of getting to the
// call.
class Counter : public engine::Object {
  public:
    void tick(float dt) { total += dt; }
    float total = 0;
};

// The vectors must not grow after this, since the calls and the scheduler hold pointers to their
// elements.
std::vector<Counter> counters() { return std::vector<Counter>(kTimers); }

void BM_PlainLoop(benchmark::State& state) {
    struct Call {
        engine::Object* target;
        engine::Scheduler::Callback callback;
    };
    std::vector<Counter> all = counters();
    std::vector<Call> calls;
    // The cast gives the plain loop the same kind of member pointer that a Scheduler::Callback is,
    // so it too calls through a pointer.
    for (Counter& counter : all) calls.push_back({&counter, static_cast<engine::Scheduler::Callback>(&Counter::tick)});
    for (auto _ : state)
        for (const Call& call : calls) (call.target->*call.callback)(0.016f);
    state.SetItemsProcessed(state.iterations() * kTimers);
}
BENCHMARK(BM_PlainLoop)->Unit(benchmark::kMicrosecond);

/// Most timers of a game wait: then a tick only finds out which are due.
void BM_Timers(benchmark::State& state, float interval) {
    std::vector<Counter> all = counters();
    // Declared after the counters and so destroyed before them, while its targets still exist.
    engine::Scheduler scheduler;
    for (Counter& counter : all) scheduler.schedule(&counter, &Counter::tick, interval, false);
    for (auto _ : state) scheduler.tick(0.016f);
    state.SetItemsProcessed(state.iterations() * kTimers);
}
BENCHMARK_CAPTURE(BM_Timers, EveryFrame, 0.0f)->Unit(benchmark::kMicrosecond);
// At 0.016 a tick, an interval of 1e9 would take some 62 billion ticks, so no timer comes due.
BENCHMARK_CAPTURE(BM_Timers, Waiting, 1e9f)->Unit(benchmark::kMicrosecond);

void BM_ScheduleAndDrop(benchmark::State& state) {
    std::vector<Counter> all = counters();
    for (auto _ : state) {
        // Made anew in each round, so the time also includes setting up and destroying an empty
        // scheduler.
        engine::Scheduler scheduler;
        for (Counter& counter : all) scheduler.schedule(&counter, &Counter::tick, 0, false);
        for (Counter& counter : all) scheduler.unscheduleAll(&counter);
    }
    state.SetItemsProcessed(state.iterations() * kTimers);
}
BENCHMARK(BM_ScheduleAndDrop)->Unit(benchmark::kMicrosecond);

}  // namespace

#pragma once

#include <benchmark/benchmark.h>

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "bench/support/own_process.h"

using Figures = std::map<std::string, double>;

/// The whole game with its hero on the meadow and no server, in a process of its own. What `measure` finds there become
/// the counters of a benchmark of that name:
///
///     const MeasuredGame kRest("gameAtRest", measureRest);  // static
class MeasuredGame {
  public:
    MeasuredGame(const std::string& name, Figures (*measure)());

  private:
    OwnProcess process_;
};

/// Fails the benchmark unless the scene is what it claims to measure.
void require(bool holds, const char* claim);

/// Our own work alone: nothing is painted.
void gameFrames(int count);
inline void gameFrame() { gameFrames(1); }
/// Painted to its end. Its microseconds of the processor, in all threads: the driver's do the painting.
double paintedFrame();

/// That this thread has worked: a busy machine disturbs them little.
[[nodiscard]] double threadMicroseconds();

template <class Work>
double microsecondsOf(Work work) {
    const double start = threadMicroseconds();
    work();
    return threadMicroseconds() - start;
}

/// For work that is too short to be timed alone.
template <class Work>
double meanMicroseconds(int times, Work work) {
    return microsecondsOf([&] {
               for (int i = 0; i < times; ++i) work();
           }) /
           times;
}

/// The least that `measure` finds in so many rounds. What a round has left to the pool goes before the next one.
template <class Measure>
double leastOf(int rounds, Measure measure) {
    double least = 1e12;
    for (int round = 0; round < rounds; ++round) {
        const engine::AutoreleasePool pool;
        least = std::min(least, measure());
    }
    return least;
}

template <class Work>
double fastestOf(int rounds, Work work) {
    return leastOf(rounds, [&] { return microsecondsOf(work); });
}

[[nodiscard]] double medianOf(std::vector<double> values);

/// A cost and its yardstick's, in microseconds.
struct Comparison {
    double ours = 1e12;
    double yardstick = 1e12;

    [[nodiscard]] double ratio() const { return ours / yardstick; }
    /// As NAME_us, NAME_yardstick_us and NAME_ratio.
    void addTo(Figures& figures, const std::string& name) const;
};

/// The least of each. They take turns, so both meet the same load of the machine.
template <class Ours, class Yardstick>
Comparison compare(int rounds, Ours measureOurs, Yardstick measureYardstick) {
    Comparison least;
    for (int round = 0; round < rounds; ++round) {
        least.ours = std::min(least.ours, leastOf(1, measureOurs));
        least.yardstick = std::min(least.yardstick, leastOf(1, measureYardstick));
    }
    return least;
}

/// The same for two pieces of work, each done so many times a round.
template <class Ours, class Yardstick>
Comparison compareWork(int rounds, int times, Ours ours, Yardstick yardstick) {
    return compare(
        rounds, [&] { return meanMicroseconds(times, ours); }, [&] { return meanMicroseconds(times, yardstick); });
}

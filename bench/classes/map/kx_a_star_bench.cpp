/*
 * Times the game's pathfinder and Boost's A* on the same maze. `makeMaze` builds it for either
 * benchmark from a fixed seed, outside the timed loop, and both then search from tile (0, 0) to
 * (199, 199) again and again. Each iteration checks that the target is reached exactly when it is
 * open, so a search that gives up early can't pass for a quick one.
 */
#include "Classes/map/kx_a_star.h"
#include "Classes/map/tiles.h"

#include <benchmark/benchmark.h>

#include <boost/graph/astar_search.hpp>
#include <boost/graph/filtered_graph.hpp>
#include <boost/graph/grid_graph.hpp>
#include <random>

// From corner to corner of 200 x 200 tiles, a quarter of them walls, beside Boost.Graph's A* on the same grid. With the
// argument 1 the target is walled in, so that both search all they can reach.

namespace {

constexpr int kMazeSide = 200;
constexpr int kMazeEnd = kMazeSide - 1;

KXAStar::WalkGrid makeMaze(bool closedIn) {
    std::mt19937 chance(1);
    KXAStar::WalkGrid grid(kMazeSide, std::vector<s32>(kMazeSide));
    for (int x = 0; x < kMazeSide; ++x) {
        for (int y = 0; y < kMazeSide; ++y) {
            // Keeps walls away from both ends: x + y is below 6 near the start and above 392 near
            // the target.
            const bool nearCorner = x + y < 6 || x + y > 2 * kMazeEnd - 6;
            if (chance() % 4 == 0 && !nearCorner) grid[x][y] = kBlockedCell;
        }
    }
    // The two tiles that share a side with the target. Boost's grid graph links no diagonals, so
    // for it they cut the target off.
    if (closedIn) grid[kMazeEnd - 1][kMazeEnd] = grid[kMazeEnd][kMazeEnd - 1] = kBlockedCell;
    return grid;
}

void findRoute(benchmark::State& state) {
    const bool closedIn = state.range(0);
    KXAStar finder(kMazeSide, kMazeSide, makeMaze(closedIn));
    for (auto _ : state) {
        const bool arrived = finder.Pathfinding(0, 0, kMazeEnd, kMazeEnd)->back() == KXAStar::Tile{kMazeEnd, kMazeEnd};
        if (arrived == closedIn) state.SkipWithError("the route ends elsewhere");
    }
}
BENCHMARK(findRoute)->Arg(0)->Arg(1);

void findRouteWithBoost(benchmark::State& state) {
    using Grid = boost::grid_graph<2>;
    using Vertex = Grid::vertex_descriptor;
    struct IsFree {
        // Null by default because Boost's filtered graph wants a predicate that can be made
        // without arguments.
        const KXAStar::WalkGrid* walls = nullptr;
        bool operator()(const Vertex& tile) const { return (*walls)[tile[0]][tile[1]] == 0; }
    };
    struct Arrived {};
    struct StopAtTarget : boost::default_astar_visitor {
        void examine_vertex(const Vertex& tile, const boost::filtered_graph<Grid, boost::keep_all, IsFree>&) const {
            // The visitor has no return value that could stop Boost's search, so an exception ends
            // it once the target is taken from the queue.
            if (tile[0] == kMazeEnd && tile[1] == kMazeEnd) throw Arrived();
        }
    };

    const bool closedIn = state.range(0);
    const KXAStar::WalkGrid walls = makeMaze(closedIn);
    Grid grid(boost::array<std::size_t, 2>{kMazeSide, kMazeSide});
    const boost::filtered_graph<Grid, boost::keep_all, IsFree> free(grid, {}, {&walls});
    const auto index = get(boost::vertex_index, grid);
    const auto mapOf = [&](auto& values) { return boost::make_iterator_property_map(values.begin(), index); };
    std::vector<Vertex> parents(num_vertices(grid));
    std::vector<int> steps(parents.size()), estimates(parents.size());
    std::vector<boost::default_color_type> colours(parents.size());
    // The steps left if no wall is in the way, 398 from the start. A step costs 1 and changes one
    // coordinate by 1, so the estimate never exceeds the true cost and the route found is a
    // shortest one.
    const auto left = [](const Vertex& tile) { return static_cast<int>(2 * kMazeEnd - tile[0] - tile[1]); };
    for (auto _ : state) {
        bool arrived = false;
        try {
            // Sets its maps up anew on each call, so the vectors can be reused between iterations.
            boost::astar_search(free, Vertex{0, 0}, left,
                                boost::weight_map(boost::static_property_map<int>(1))
                                    .predecessor_map(mapOf(parents))
                                    .distance_map(mapOf(steps))
                                    .rank_map(mapOf(estimates))
                                    .color_map(mapOf(colours))
                                    .vertex_index_map(index)
                                    .visitor(StopAtTarget()));
        } catch (const Arrived&) {
            arrived = true;
        }
        if (arrived == closedIn) state.SkipWithError("the route ends elsewhere");
    }
}
BENCHMARK(findRouteWithBoost)->Arg(0)->Arg(1);

}  // namespace

/*
 * Checks the route search on a small yard drawn in text, on a large map, and against a second
 * search written out in this file. PlainSearch has to pick the same route among equally short
 * ones, so its order of steps, its heap and its choice of < or <= belong to the expected result
 * and can't be tidied freely. The finder takes fly points from the player's store, while
 * PlainSearch is handed the same list.
 */
#include "Classes/map/kx_a_star.h"

#include <map>
#include <random>

#include "Classes/map/tiles.h"
#include "tests/classes/world/player_store.h"

namespace {

using Tile = KXAStar::Tile;
using Route = KXAStar::Route;

/// "#" is a wall, "%" one of a paler colour; ":" is a ground of its own, which can be walked on.
KXAStar::WalkGrid gridOf(const std::vector<std::string>& rows) {
    // Cells are addressed as grid[x][y], so a row of text adds one cell to each column. There must
    // be at least one row, and none may be longer than the first.
    KXAStar::WalkGrid grid(rows[0].size());
    for (const std::string& row : rows)
        for (std::size_t x = 0; x < row.size(); ++x)
            grid[x].push_back(row[x] == '#' ? kBlockedCell : row[x] == '%' ? 0x00800000 : row[x] == ':' ? 0xFE07 : 0);
    return grid;
}

KXAStar finderOf(const KXAStar::WalkGrid& grid) {
    return KXAStar(static_cast<int>(grid.size()), static_cast<int>(grid[0].size()), grid);
}

// Writes x and y without a separator, "12" for (1, 2), which is clear for coordinates below ten.
// An empty route gives "", no route "null".
std::string textOf(const Route* route) {
    if (!route) return "null";
    std::string text;
    for (const Tile& tile : *route) text += (text.empty() ? "" : " ") + std::to_string(tile.x) + std::to_string(tile.y);
    return text;
}

/// The same search in its plainest form, with none of the real one's short cuts.
class PlainSearch {
  public:
    // Node 0 is the start. Its f of 9999 lets the first neighbour that is reached take over as
    // best_. The push puts it at place 1 of the heap, as place 0 is a filler.
    PlainSearch(const KXAStar::WalkGrid& grid, const std::vector<FlyPoint>& flyPoints, Tile from, Tile to)
        : grid_(grid), flyPoints_(flyPoints), to_(to), nodes_{{from, 0, 9999, 0}} {
        heap_.push_back(0);
        // Follows the parents back from the node the search ended on. The start itself is left
        // out, so ending on node 0 gives an empty route.
        for (int node = search(); node != 0; node = nodes_[node].parent) route.insert(route.begin(), nodes_[node].tile);
    }
    Route route;

  private:
    struct Node {
        Tile tile;
        // g counts the steps from the start, f adds the distance still left, and parent is an
        // index into nodes_.
        int g, f, parent;
    };
    // New must stay the first value: states_ creates missing entries as zero, which is how an
    // unseen tile reads as New.
    enum State { New, Open, Closed };

    int search() {
        while (heap_.size() > 1) {
            const int current = pop();
            // A wall as target can't be entered, so the search ends once the cheapest open node
            // costs more than the straight distance. From (0, 0) to the wall (2, 0) that distance
            // is 2: (1, 0) has f 2 and is closed, the next node has f 4, and the route is "10".
            if (isWall(to_) && current != 0 && nodes_[current].f > left(nodes_[0].tile)) return farthest();
            state(nodes_[current].tile) = Closed;
            if (state(to_) == Closed) return current;
            // Up, down, left, right: this order decides between equal routes.
            for (const Tile step : {Tile{0, -1}, Tile{0, 1}, Tile{-1, 0}, Tile{1, 0}}) {
                const Tile at = nodes_[current].tile;
                // A fly point that opens nothing new ends the round, and the remaining directions
                // of this tile are skipped.
                if (!visit(current, {static_cast<s16>(at.x + step.x), static_cast<s16>(at.y + step.y)})) break;
            }
        }
        // The open nodes have run out without reaching the target, so the way leads to the node
        // with the lowest f.
        return best_;
    }
    bool visit(int from, Tile tile) {
        if (tile.x < 0 || tile.y < 0 || tile.x >= std::ssize(grid_) || tile.y >= std::ssize(grid_[0])) return true;
        for (const FlyPoint& point : flyPoints_) {
            if (point.x != tile.x || point.y != tile.y) continue;
            // The first touch opens the fly point's own tile, without asking for a wall. A later
            // touch opens the landing tile, with the tile beside the point as its parent, and so
            // the route jumps from beside it. Just the first point listed for a tile counts.
            return reach(from, tile) || reach(from, {static_cast<s16>(point.toX), static_cast<s16>(point.toY)});
        }
        if (!isWall(tile)) reach(from, tile);
        return true;
    }
    bool reach(int from, Tile tile) {
        const Node node{tile, nodes_[from].g + 1, nodes_[from].g + 1 + left(tile), from};
        if (state(tile) == New) {
            state(tile) = Open;
            // With <= the newest of equally good nodes is kept.
            if (node.f <= nodes_[best_].f) best_ = static_cast<int>(nodes_.size());
            heap_.push_back(static_cast<int>(nodes_.size()));
            nodes_.push_back(node);
            rise(heap_.size() - 1);
            return true;
        }
        // A tile still open takes over a shorter way in place and rises in the heap. A closed one
        // is no longer in the heap and stays as it is. Both return false, because no new tile was
        // opened.
        for (std::size_t i = 1; i < heap_.size(); ++i) {
            if (nodes_[heap_[i]].tile != tile || node.g >= nodes_[heap_[i]].g) continue;
            nodes_[heap_[i]] = node;
            rise(i);
        }
        return false;
    }
    int farthest() const {
        int kept = 0;
        // Among the nodes with the best f the one most steps from the start wins; the strict >
        // keeps the earliest of equals.
        for (int i = 1; i < std::ssize(nodes_); ++i)
            if (nodes_[i].f == nodes_[best_].f && nodes_[i].g > nodes_[kept].g) kept = i;
        return kept;
    }
    void rise(std::size_t i) {
        // Places count from 1, so the parent of i is i / 2. An equal f doesn't pass its parent,
        // which keeps older nodes ahead.
        for (; i > 1 && f(i) < f(i / 2); i /= 2) std::swap(heap_[i], heap_[i / 2]);
    }
    int pop() {
        // The last entry moves to the top and then sinks. If it is the only one it replaces
        // itself, and pop_back() leaves just the filler.
        const int top = std::exchange(heap_[1], heap_.back());
        heap_.pop_back();
        for (std::size_t i = 1, child = 2; child < heap_.size(); i = child, child *= 2) {
            // The right child is taken only if it is strictly smaller; on equal f the left one
            // goes up.
            if (child + 1 < heap_.size() && f(child + 1) < f(child)) ++child;
            if (f(i) <= f(child)) break;
            std::swap(heap_[i], heap_[child]);
        }
        return top;
    }
    int f(std::size_t place) const { return nodes_[heap_[place]].f; }
    int left(Tile tile) const { return std::abs(tile.x - to_.x) + std::abs(tile.y - to_.y); }
    // Here anything but 0 is a wall, unlike in the yard, where ':' can be walked on. That is
    // enough for the random grids, which hold just 0 and kBlockedCell.
    bool isWall(Tile tile) const { return grid_[tile.x][tile.y] != 0; }
    State& state(Tile tile) { return states_[{tile.x, tile.y}]; }

    const KXAStar::WalkGrid& grid_;
    const std::vector<FlyPoint>& flyPoints_;
    Tile to_;
    std::vector<Node> nodes_;
    std::vector<int> heap_{0};
    std::map<std::pair<int, int>, State> states_;
    int best_ = 0;
};

class PathFinder : public PlayerStore {
  protected:
    // Column 2 has one gap, the ':' at (2, 2). Column 5 has none, so column 6 is reached by a fly
    // point or after setCell().
    KXAStar yard = finderOf(gridOf({
        "..#..#.",
        "..%..%.",
        "..:..#.",
        "..#..#.",
    }));
};

TEST_F(PathFinder, FindsTheWayOrComesAsNearAsItCan) {
    const struct {
        const char* what;
        Tile from, to;
        const char* route;
    } kCases[] = {
        {"stands there", {1, 1}, {1, 1}, ""},       {"through the gap", {1, 0}, {3, 0}, "11 12 22 32 31 30"},
        {"up to a wall", {0, 0}, {2, 0}, "10"},     {"closed in", {3, 1}, {6, 1}, "41"},
        {"out of a wall", {2, 0}, {4, 0}, "30 40"}, {"target outside", {0, 0}, {7, 0}, "null"},
        {"start outside", {0, -1}, {1, 1}, "null"},
    };
    for (const auto& c : kCases) {
        const Route* const route = yard.Pathfinding(c.from.x, c.from.y, c.to.x, c.to.y);
        EXPECT_EQ(textOf(route), c.route) << c.what;
        EXPECT_EQ(yard.getMoveCount(), route ? std::ssize(*route) : 0) << c.what;
    }
}

TEST_F(PathFinder, ALimitCutsTheRouteButNotItsCount) {
    EXPECT_EQ(textOf(yard.Pathfinding(1, 0, 3, 0, 3)), "11 12 22");
    EXPECT_EQ(yard.getMoveCount(), 6);
}

TEST_F(PathFinder, JumpsFromBesideAFlyPointUnlessTheHeroHasJustLanded) {
    player.flyPoints = {{1, 4, 1, 6, 1}};
    const std::string route = textOf(yard.Pathfinding(3, 1, 6, 3));
    EXPECT_TRUE(route.ends_with("61 62 63")) << route;
    // This is the tile of the fly point, not the place (6, 1) where the hero lands.
    EXPECT_EQ(yard.getFlyEndPtWithPath(), (engine::Point{4, 1}));

    player.flyActionActive = true;
    // Now the point's tile is avoided, although the straight way down through (4, 1) would take
    // two steps.
    EXPECT_EQ(textOf(yard.Pathfinding(4, 0, 4, 2)), "30 31 32 42");
    EXPECT_EQ(yard.getFlyEndPtWithPath(), engine::Point{});
}

TEST_F(PathFinder, IgnoresFlyPointsWithoutAPlaceOnTheMap) {
    // A coordinate of 0 counts as no place, just as 300 does, which lies outside the yard. The
    // route then ends at (4, 1), before the wall.
    for (const FlyPoint& point : {FlyPoint{1, 4, 0, 6, 1}, {1, 4, 1, 6, 0}, {1, 4, 1, 300, 1}, {1, 300, 300, 6, 1}}) {
        player.flyPoints = {point};
        EXPECT_EQ(textOf(yard.Pathfinding(3, 1, 6, 1)), "41");
    }
}

TEST_F(PathFinder, SeesCellsChangeBetweenSearches) {
    yard.setCell(5, 1, 0);
    yard.setCell(-1, 1, 0);
    EXPECT_EQ(textOf(yard.Pathfinding(3, 1, 6, 1)), "41 51 61");
}

TEST_F(PathFinder, WalksStraightUpToTheFirstWallOrTheEdge) {
    // Column 2 begins at pixel 64, hence 63. On the other side -31 is the last x that integer
    // division by 32 still turns into tile 0.
    EXPECT_EQ(yard.getLastPoint(10, 10, 150, 10), (engine::Point{63, 10}));
    EXPECT_EQ(yard.getLastPoint(10, 10, -100, 10), (engine::Point{-31, 10}));
    EXPECT_TRUE(yard.checkLine(10, 80, 150, 80));
    EXPECT_TRUE(yard.checkLine(70, 10, 70, 10));  // within a wall, but no step is taken
}

TEST_F(PathFinder, SearchesAllOfALargeMap) {
    KXAStar::WalkGrid grid(300, std::vector<s32>(300));
    // Walls on both neighbours close the corner (299, 299) off, so the second search has to cover
    // the map without reaching it. The first needs 299 + 297 = 596 steps.
    grid[298][299] = grid[299][298] = kBlockedCell;
    KXAStar plain = finderOf(grid);
    EXPECT_EQ(std::ssize(*plain.Pathfinding(0, 0, 299, 297)), 596);
    EXPECT_NE(plain.Pathfinding(0, 0, 299, 299)->back(), (Tile{299, 299}));
}

TEST_F(PathFinder, AnOlderOneThatGoesLeavesTheInstanceAlone) {
    auto older = std::make_unique<KXAStar>(0, 0, KXAStar::WalkGrid{});
    auto newer = std::make_unique<KXAStar>(0, 0, KXAStar::WalkGrid{});
    // The newer finder has made itself the instance, and the older one's destructor may clear the
    // pointer only if it is still its own.
    older.reset();
    EXPECT_EQ(KXAStar::getInstance(), newer.get());
    newer.reset();
    EXPECT_EQ(KXAStar::getInstance(), nullptr);
}

TEST_F(PathFinder, ChoosesAmongEqualRoutesAsThePlainSearchDoes) {
    // A fixed seed with plain % gives the same maps on every standard library, which the library's
    // distributions don't promise.
    std::mt19937 chance(7);
    // 1 to 15, without 0, because a fly point with a coordinate of 0 is ignored by the finder but
    // not by PlainSearch.
    const auto inside = [&] { return static_cast<u16>(1 + chance() % 15); };
    for (u16 map = 0; map < 60; ++map) {
        KXAStar::WalkGrid grid(16, std::vector<s32>(16));
        for (auto& column : grid)
            for (s32& cell : column) cell = chance() % 100 < 30 ? kBlockedCell : 0;
        player.flyPoints.clear();
        // Zero to three points, in columns 4, 8 and 12, so no two share a tile.
        for (u16 x = 1; x <= map % 4; ++x)
            player.flyPoints.push_back({x, static_cast<u16>(4 * x), inside(), inside(), inside()});
        KXAStar finder = finderOf(grid);
        for (int search = 0; search < 10; ++search) {
            const Tile from{static_cast<s16>(inside()), static_cast<s16>(inside())};
            const Tile to{static_cast<s16>(inside()), static_cast<s16>(inside())};
            ASSERT_TRUE(*finder.Pathfinding(from.x, from.y, to.x, to.y) ==
                        PlainSearch(grid, player.flyPoints, from, to).route)
                << "map " << map << ", search " << search;
        }
    }
}

}  // namespace

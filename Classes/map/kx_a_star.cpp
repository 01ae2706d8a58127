#include "Classes/map/kx_a_star.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "Classes/app/main_controller.h"
#include "Classes/map/tiles.h"
#include "Classes/store/user_data.h"
#include "kxtek/graphics/util_tool.h"

namespace {

constexpr u32 kNoEstimate = std::numeric_limits<u32>::max();  // of the start: every other tile is better

int sideOfGrid(int tiles) { return std::clamp<int>(tiles, 0, std::numeric_limits<s16>::max()); }

}  // namespace

KXAStar::KXAStar(int columns, int rows, const WalkGrid& grid)
    : columns_(sideOfGrid(columns)),
      rows_(sideOfGrid(rows)),
      ground_(static_cast<std::size_t>(columns_ + 2) * (rows_ + 2), kBlocked),
      nodes_(ground_.size()),
      heap_(ground_.size()) {
    for (int x = 0; x < std::ssize(grid); ++x)
        for (int y = 0; y < std::ssize(grid[x]); ++y) setCell(x, y, grid[x][y]);
    reached_.reserve(ground_.size());
    instance_ = this;
}

KXAStar::~KXAStar() {
    if (instance_ == this) instance_ = nullptr;
}

void KXAStar::setCell(int x, int y, s32 value) {
    if (contains(x, y)) ground_[placeOf(x, y)] = isBlockedCell(value) ? kBlocked : kFree;
}

KXAStar::Tile KXAStar::tileOf(Place place) const {
    const auto stride = static_cast<Place>(columns_ + 2);
    return {static_cast<s16>(place % stride - 1), static_cast<s16>(place / stride - 1)};
}

u32 KXAStar::distanceLeft(int x, int y) const {
    return static_cast<u32>(std::abs(x - target_.x) + std::abs(y - target_.y));
}

u32 KXAStar::estimateOf(Place place) const {
    const Tile tile = tileOf(place);
    return nodes_[place].steps + distanceLeft(tile.x, tile.y);
}

// ---- The search ----

const KXAStar::Route* KXAStar::Pathfinding(int fromX, int fromY, int toX, int toY, int stepLimit) {
    flyEnd_ = {};
    moveCount_ = 0;
    if (!contains(fromX, fromY) || !contains(toX, toY)) return nullptr;
    start_ = placeOf(fromX, fromY);
    target_ = {static_cast<s16>(toX), static_cast<s16>(toY)};
    markFlyPoints();
    getPath(search(), stepLimit);
    return &route_;
}

/// A coordinate of 0 stands for "none" in the server's records.
void KXAStar::markFlyPoints() {
    for (const Jump& jump : jumps_) ground_[jump.from] &= kBlocked;
    jumps_.clear();
    const UserData* const player = MainController::userData;
    if (!player) return;
    mayFly_ = !player->flyActionActive;
    const auto usable = [this](int x, int y) { return x != 0 && y != 0 && contains(x, y); };
    for (const FlyPoint& point : player->flyPoints) {
        if (!usable(point.x, point.y) || !usable(point.toX, point.toY)) continue;
        jumps_.push_back({placeOf(point.x, point.y), {static_cast<s16>(point.toX), static_cast<s16>(point.toY)}});
        ground_[jumps_.back().from] |= kFlyPoint;
    }
}

/// Returns where the route ends.
KXAStar::Place KXAStar::search() {
    if (++stamp_ == 0) {
        std::fill(nodes_.begin(), nodes_.end(), Node{});
        stamp_ = 1;
    }
    reached_.clear();
    heapCount_ = 0;
    nodes_[start_] = {stamp_, 0, start_, 0};
    best_ = {kNoEstimate, start_};

    const Place target = placeOf(target_.x, target_.y);
    // No detour is made for a target that can't be entered anyway.
    const u32 limit = ground_[target] & kBlocked ? estimateOf(start_) : kNoEstimate;
    for (Place current = start_; current != target;) {
        expand(current);
        if (heapCount_ == 0) return best_.place;
        const Open next = deleteNode();
        if (next.estimate > limit) return farthestOfBest();
        current = next.place;
    }
    return target;
}

void KXAStar::expand(Place from) {
    const Tile tile = tileOf(from);
    // False ends the expansion.
    const auto visit = [&](int dx, int dy) {
        const Place to = from + static_cast<Place>(dy * (columns_ + 2) + dx);
        const u8 ground = ground_[to];
        if (ground == kFree) reach(from, to, distanceLeft(tile.x + dx, tile.y + dy));
        return !(ground & kFlyPoint) || reachFlyPoint(from, to);
    };
    visit(0, -1) && visit(0, 1) && visit(-1, 0) && visit(1, 0);
}

/// Opens a tile, or shortens the way to an open one. True when the tile is new.
inline bool KXAStar::reach(Place from, Place to, u32 left) {
    Node& node = nodes_[to];
    const u32 steps = nodes_[from].steps + 1;
    const Open entry{steps + left, to};
    if (node.stamp != stamp_) {
        node = {stamp_, steps, from, 0};
        reached_.push_back(to);
        sort(++heapCount_, entry);
        if (entry.estimate <= best_.estimate) best_ = entry;
        return true;
    }
    if (steps < node.steps && node.heapIndex != 0) {
        node.steps = steps;
        node.parent = from;
        sort(node.heapIndex, entry);
        if (best_.place == to) best_ = entry;
    }
    return false;
}

/// The first neighbour that meets a fly point opens its tile, blocked or not; the next one jumps. False when the
/// other neighbours of `from` are to be left alone.
bool KXAStar::reachFlyPoint(Place from, Place point) {
    if (!mayFly_) return true;
    const Tile tile = tileOf(point);
    if (reach(from, point, distanceLeft(tile.x, tile.y))) return true;
    const Tile to = std::find_if(jumps_.rbegin(), jumps_.rend(), [&](const Jump& j) { return j.from == point; })->to;
    flyEnd_ = {static_cast<float>(tile.x), static_cast<float>(tile.y)};
    return reach(from, placeOf(to.x, to.y), distanceLeft(to.x, to.y));
}

/// Of the tiles with the best estimate the one that is most steps from the start; the oldest among equals.
KXAStar::Place KXAStar::farthestOfBest() const {
    Place farthest = start_;
    for (const Place place : reached_)
        if (nodes_[place].steps > nodes_[farthest].steps && estimateOf(place) == best_.estimate) farthest = place;
    return farthest;
}

void KXAStar::getPath(Place end, int stepLimit) {
    route_.clear();
    for (Place place = end; place != start_; place = nodes_[place].parent) {
        ++moveCount_;
        if (stepLimit == 0 || static_cast<int>(nodes_[place].steps) <= stepLimit) route_.push_back(tileOf(place));
    }
    std::reverse(route_.begin(), route_.end());
}

// ---- The open tiles. Among equal estimates the older entry stays above, and the left child goes first. ----

inline void KXAStar::sort(u32 index, Open entry) {
    for (; index > 1 && entry.estimate < heap_[index / 2].estimate; index /= 2) {
        heap_[index] = heap_[index / 2];
        nodes_[heap_[index].place].heapIndex = index;
    }
    heap_[index] = entry;
    nodes_[entry.place].heapIndex = index;
}

inline KXAStar::Open KXAStar::deleteNode() {
    const Open top = heap_[1];
    // It stays behind the end meanwhile, where it spares the test for a missing right child.
    const Open sinking = heap_[heapCount_];
    const u32 count = --heapCount_;
    u32 index = 1;
    for (u32 child = 2; child <= count; child = 2 * index) {
        child += heap_[child + 1].estimate < heap_[child].estimate;
        if (sinking.estimate <= heap_[child].estimate) break;
        heap_[index] = heap_[child];
        nodes_[heap_[index].place].heapIndex = index;
        index = child;
    }
    heap_[index] = sinking;
    nodes_[sinking.place].heapIndex = index;
    nodes_[top.place].heapIndex = 0;
    return top;
}

// ---- Straight walks ----

bool KXAStar::checkLine(float x0, float y0, float x1, float y1) const {
    return getLastPoint(x0, y0, x1, y1) == engine::Point{x1, y1};
}

engine::Point KXAStar::getLastPoint(float x0, float y0, float x1, float y1) const {
    const float steps = std::trunc(UtilTool::caculateDistanceWithPoint(x0, y0, x1, y1));
    engine::Point point{x0, y0};
    for (float taken = 0; taken < steps; ++taken) {
        const engine::Point next = point + engine::Point{(x1 - x0) / steps, (y1 - y0) / steps};
        const int x = tileOfPixel(next.x);
        const int y = tileOfPixel(next.y);
        if (!contains(x, y) || ground_[placeOf(x, y)] & kBlocked) return point;
        point = next;
    }
    return {x1, y1};
}

#pragma once

#include <vector>

#include "engine/base/geometry.h"
#include "kxtek/base/int_types.h"

/// Finds the way over the tiles of the map: four neighbours each, and the map's fly points as jumps. The same question
/// always has the same answer. GL thread.
class KXAStar {
  public:
    struct Tile {
        s16 x = 0;
        s16 y = 0;
        friend bool operator==(const Tile&, const Tile&) = default;
    };
    using Route = std::vector<Tile>;
    using WalkGrid = std::vector<std::vector<s32>>;  // [x][y]

    /// Copies the grid; what that lacks of the size is blocked.
    KXAStar(int columns, int rows, const WalkGrid& grid);
    ~KXAStar();
    KXAStar(const KXAStar&) = delete;
    KXAStar& operator=(const KXAStar&) = delete;
    /// That of the current map; null without one.
    [[nodiscard]] static KXAStar* getInstance() { return instance_; }

    /// The tiles from the first one after the start, valid until the next search; at most `stepLimit` of them unless
    /// that is 0. A target that is blocked or can't be reached gives the way to a tile near it, which may be empty.
    /// Null when start or target lie outside the map.
    const Route* Pathfinding(int fromX, int fromY, int toX, int toY, int stepLimit = 0);

    // Straight walks, in pixels. The tile of the start isn't asked.
    [[nodiscard]] bool checkLine(float x0, float y0, float x1, float y1) const;
    /// The last point before a blocked tile or the edge of the map; the end itself when the way is free.
    [[nodiscard]] engine::Point getLastPoint(float x0, float y0, float x1, float y1) const;

    /// Nothing happens outside the map. GameMap::setBlocked also tells the map world.
    void setCell(int x, int y, s32 value);

    // Only kept: nothing in the game calls these.
    /// The length of the last route, whatever its limit.
    [[nodiscard]] int getMoveCount() const { return moveCount_; }
    /// The tile of the last fly point whose jump the last search looked at; (0, 0) for none.
    [[nodiscard]] engine::Point getFlyEndPtWithPath() const { return flyEnd_; }

  private:
    /// A tile's place in the flat arrays, which have a frame of one tile around the map.
    using Place = u32;
    enum Ground : u8 { kFree = 0, kBlocked = 1, kFlyPoint = 2 };  // bits

    /// What a search knows of a tile; nothing unless the stamp is that of the search.
    struct Node {
        u32 stamp = 0;
        u32 steps = 0;  // from the start
        Place parent = 0;
        u32 heapIndex = 0;  // 0: closed
    };
    struct Jump {
        Place from;
        Tile to;
    };
    struct Open {
        u32 estimate;  // of the whole route through the tile
        Place place;
    };

    [[nodiscard]] bool contains(int x, int y) const { return x >= 0 && y >= 0 && x < columns_ && y < rows_; }
    [[nodiscard]] Place placeOf(int x, int y) const { return static_cast<Place>((y + 1) * (columns_ + 2) + x + 1); }
    [[nodiscard]] Tile tileOf(Place place) const;
    [[nodiscard]] u32 distanceLeft(int x, int y) const;
    [[nodiscard]] u32 estimateOf(Place place) const;

    void markFlyPoints();
    [[nodiscard]] Place search();
    void expand(Place from);
    bool reach(Place from, Place to, u32 left);
    [[nodiscard]] bool reachFlyPoint(Place from, Place point);
    [[nodiscard]] Place farthestOfBest() const;
    void getPath(Place end, int stepLimit);

    void sort(u32 index, Open entry);  // into the heap, from this index upward
    Open deleteNode();                 // the heap's top

    inline static KXAStar* instance_ = nullptr;

    int columns_;
    int rows_;
    std::vector<u8> ground_;
    std::vector<Jump> jumps_;  // their starts are marked in the ground

    std::vector<Node> nodes_;
    u32 stamp_ = 0;
    std::vector<Open> heap_;  // counts from 1; the least estimate first
    u32 heapCount_ = 0;
    std::vector<Place> reached_;  // in that order, without the start
    Place start_ = 0;
    Tile target_;
    Open best_{};  // the least estimate so far, the newest among equals
    bool mayFly_ = true;

    Route route_;
    int moveCount_ = 0;
    engine::Point flyEnd_;
};

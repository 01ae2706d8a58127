/*
 * Loads a sample map into a GameMap and checks its walls, its camera, the order of drawing and the
 * marks for fly points and exits. Positions are pixels with y growing downwards, and a tile is 32
 * pixels wide and high. Walls changed through the map must also be seen by the KXAStar instance.
 * Loading reads fly points and exits from the player's store, so tests of the marks fill the store
 * before they call load().
 */
#include "Classes/map/game_map.h"

#include "Classes/app/main_controller.h"
#include "Classes/map/kx_a_star.h"
#include "Classes/map/kx_map_world.h"
#include "Classes/store/user_data.h"
#include "Classes/units/actors/npc.h"
#include "tests/classes/units/units_test.h"

namespace {

/// The sample's meadow: 3200 x 2176 pixels, with a wall in column 16 beside the free tile (13, 24).
class Meadow : public UnitsTest {
  protected:
    // The global pointer borrows the fixture's own member, so the destructor clears it before the
    // member is gone.
    Meadow() { MainController::userData = &player; }
    ~Meadow() override { MainController::userData = nullptr; }

    GameMap& load() {
        GameMap* const map = GameMap::node();
        show(map);
        EXPECT_TRUE(map->loading(3, 102, 0));
        return *map;
    }
    /// What the marks have added to the units' group.
    std::vector<engine::Node*> marksOf(const GameMap& map) {
        std::vector<engine::Node*> marks;
        map.getMap()->getLayerNode(3)->eachChild([&](engine::Node* node) {
            // The exact type is compared, so nodes of classes derived from KXNode in the same
            // group aren't taken for marks.
            if (typeid(*node) == typeid(KXNode)) marks.push_back(node);
        });
        return marks;
    }

    UserData player;
};

struct DrawCounter : KXNode {
    // Group and place in one number: 3250 is group 3 with its feet at y 250, since addSprite()
    // leaves the group in the tag and y in the z-order. The list is borrowed and must be set
    // before the first draw.
    void draw() override { order->push_back(getTag() * 1000 + getZOrder()); }
    std::vector<int>* order = nullptr;
};

TEST_F(Meadow, MovesStopBeforeWallsAndSlideAlongThem) {
    GameMap& map = load();
    // Column 16 covers x 512 to 543, so a walker from the left ends at 511 and one from the right
    // at 545. In the last case x stops at 511 while y still reaches 820: he slides along the wall.
    const struct {
        engine::Point from, to, end;
    } kCases[] = {
        {{430, 780}, {470, 790}, {470, 790}},
        {{430, 780}, {700, 780}, {511, 780}},
        {{620, 780}, {100, 780}, {545, 780}},
        {{430, 780}, {700, 820}, {511, 820}},
    };
    for (const auto& c : kCases) EXPECT_EQ(map.moveTo(c.from, c.to), c.end) << c.to.x << "," << c.to.y;

    // With row 24 open from column 17 to 99 nothing but the map's edge stops the walk, at 3200 - 1
    // = 3199.
    for (int x = 17; x < 100; ++x) map.setBlocked(x, 24, false);
    EXPECT_EQ(map.moveTo({620, 780}, {9000, 780}), (engine::Point{3199, 780}));
}

TEST_F(Meadow, WalkersAndPathFinderSeeTheSameDoorOpen) {
    GameMap& map = load();
    EXPECT_FALSE(KXAStar::getInstance()->checkLine(430, 780, 620, 780));
    map.setBlocked(16, 24, false);
    // A tile outside the map can't be opened: the call must change nothing, and the tile still
    // counts as blocked below.
    map.setBlocked(-1, 9000, false);
    EXPECT_TRUE(KXAStar::getInstance()->checkLine(430, 780, 620, 780));
    EXPECT_FALSE(map.isBlock(16, 24));
    EXPECT_TRUE(map.isBlock(-1, 9000));
}

TEST_F(Meadow, CameraStaysOnTheMapAtEveryScale) {
    GameMap& map = load();
    // The camera sees 960 / scale by 640 / scale pixels. At 1.25 that is 768 x 512, so the corner
    // is 1000 - 384 = 616 and 1000 - 256 = 744. At 0.5 it is 1920 x 1280, held at 3200 - 1920 =
    // 1280 and 2176 - 1280 = 896. At 0.25 the view is larger than the map, and the corner stays at
    // 0.
    const struct {
        float scale;
        engine::Point centre, corner;
    } kCases[] = {
        {1, {1000, 1000}, {520, 680}},     {1, {10, 10}, {0, 0}},
        {1, {3190, 2170}, {2240, 1536}},   {0.5f, {3190, 2170}, {1280, 896}},
        {1.25f, {1000, 1000}, {616, 744}}, {0.25f, {3000, 2000}, {0, 0}},
    };
    for (const auto& c : kCases) {
        map.scaleMap(c.scale, c.centre);
        map.setCamera(c.centre);
        EXPECT_EQ(map.getMap()->getCurrentLayer()->getMapCamera(), c.corner) << c.scale << " at " << c.centre.x;
    }
}

TEST_F(Meadow, DrawsByGroupAndByFeetWhatTheCameraSees) {
    GameMap& map = load();
    std::vector<int> drawn;
    const auto add = [&](engine::Point place, int group, float width) {
        DrawCounter* const thing = engine::autoreleased(new DrawCounter);
        thing->order = &drawn;
        // The left edge lies width pixels before the place: 970 - 10 = 960 still touches the view,
        // 971 - 10 = 961 doesn't. A thing of width 0 is drawn even from x 3000.
        thing->setRect({-width, 0, width, 10});
        thing->setPosition(place);
        map.addSprite(thing, group);
        return engine::Ref<DrawCounter>(thing);
    };
    add({100, 50}, 4, 10);
    const auto walker = add({100, 100}, 3, 10);
    add({970, 200}, 3, 10);  // its edge touches the camera's
    add({971, 210}, 3, 10);
    add({3000, 300}, 3, 0);
    add({100, 400}, 7, 0);
    // The move has to sort the walker anew, from before the thing at y 200 to behind it.
    map.setSpiritPosition(walker.get(), {100, 250});
    frames(1);
    // Group 4 comes last although its thing was added first and stands highest. Nothing of group 7
    // is drawn, though its width is 0.
    EXPECT_EQ(drawn, (std::vector{3200, 3250, 3300, 4050}));
}

TEST_F(Meadow, DrawsUnitsByTheirFigureAndEffectsWhereverTheyBegin) {
    GameMap& map = load();
    // The view ends at y 640. Feet at 700 are 60 pixels below it and the figure still reaches in;
    // at 740, 100 pixels below, it no longer does.
    const struct {
        Unit* unit;
        engine::Point feet;
        bool drawn;
    } kCases[] = {
        {Npc::initNpc(), {100, 700}, true},  // his head is above the lower edge of the screen
        {Npc::initNpc(), {100, 740}, false},
        {Unit::initUnit(), {2000, 2000}, true},  // like the ground, which carries the mark of a tap
    };
    std::vector<int> drawn[std::size(kCases)];
    for (std::size_t i = 0; i < std::size(kCases); ++i) {
        DrawCounter* const part = engine::autoreleased(new DrawCounter);
        part->order = &drawn[i];
        kCases[i].unit->addChild(part);
        kCases[i].unit->setPosition(kCases[i].feet);
        map.addSprite(kCases[i].unit, 3);
    }
    frames(1);
    for (std::size_t i = 0; i < std::size(kCases); ++i) EXPECT_EQ(!drawn[i].empty(), kCases[i].drawn) << i;
}

TEST_F(Meadow, MarksAWideFlyPointOnceAndEveryExit) {
    player.flyPoints = {{1, 20, 20, 5, 5}, {1, 21, 20, 5, 5}, {2, 30, 30, 5, 5}};
    player.nextMaps = {{101, 1, "Town", {{6, 32}, {6, 33}}}};
    const std::vector<engine::Node*> marks = marksOf(load());
    // Two fly points and two exits: the entries at (20, 20) and (21, 20) share their first number
    // and so get one mark between them.
    ASSERT_EQ(marks.size(), 4u);
    // The second fly point lies on tile (30, 30), and 30 * 32 = 960.
    EXPECT_EQ(marks[1]->getPosition(), (engine::Point{960, 960}));
    EXPECT_EQ(marks[2]->getChildrenCount(), 4u);  // the effect, kind, name and swords
}

TEST_F(Meadow, LeavesTheFirstExitOfADungeonToItsEvents) {
    player.mapKind = 1;
    player.mapSubKind = 5;
    player.nextMaps = {{101, 0, "Town", {{6, 32}, {6, 33}}}};
    EXPECT_TRUE(marksOf(load()).empty());
    // Loading writes into the player's store: the first exit is moved off the map to (-100, -100).
    // The second keeps its tile but gets no mark either; the entry's second field is 0 here and 1
    // in the test above.
    EXPECT_EQ(player.nextMaps[0].exits, (std::vector<engine::Point>{{-100, -100}, {6, 33}}));
}

}  // namespace

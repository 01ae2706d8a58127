/*
 * Drives a player, and at the end some monsters, through walking, skills, damage numbers, buffs
 * and death, tick by tick. Acts are queued as a server's messages would be, update() works them
 * off, and the tests look at the position, the rest of the queue and the pose. The fixture listens
 * to its own player: what he wants to add, show or announce comes back through the callbacks and
 * is counted or written down. Time passes only through the tick helpers, so the moments at which
 * something ends can be checked closely.
 */
#include "Classes/units/actors/unit_sprite.h"

#include "Classes/map/kx_a_star.h"
#include "Classes/map/tiles.h"
#include "Classes/store/entity_id.h"
#include "Classes/units/actors/buffer_icon.h"
#include "Classes/units/actors/monster.h"
#include "Classes/units/actors/player.h"
#include "Classes/units/actors/state.h"
#include "Classes/units/figures/monster_sprite.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/unit_tags.h"
#include "tests/classes/units/units_test.h"

namespace {

// Is the listener for units and, once a test asks for it, for buffs too. Most callbacks do the
// least that lets the player go on.
struct UnitSpriteTest : UnitsTest, AddSpriteListener, BufferListner {
    UnitSpriteTest() {
        player->addClothes(1, false);
        player->setPosition(100, 100);
        player->setAddSpriteListner(this);
        show(player);
    }

    void addSp(Unit* unit, bool, bool, int) override { show(unit); }
    void addDamageNum(DamagedData* damage, const KXPoint&) override { sides.push_back(damage->side); }
    void removeSp(Unit* unit) override { unit->removeFromParent(); }
    void setPosition(Unit* unit, const KXPoint& place) override { unit->setPosition(place); }
    Unit* getSpFromId(u64) override { return nullptr; }
    void createFlySkill(Unit*, Unit*, int, u32, u32) override { ++projectiles; }
    void doInteract(Unit*, Unit*) override {}

    // The reports about buffs are strung together in one text, so a single comparison covers their
    // order as well as their number.
    void initBuffer(std::span<State* const> states) override { told += "has " + std::to_string(states.size()) + " "; }
    void addBuffer(State* state) override { told += "+" + std::to_string(state->getUnitId()) + " "; }
    void removeBuffer(u64 id) override { told += "-" + std::to_string(id) + " "; }

    // Writes straight into the list that update() works off, so nothing happens before the next
    // tick.
    void queue(s8 kind, float x, float y, s16 speed = 200) {
        player->actList.push_back({.kind = kind, .point = {x, y}, .speed = speed});
    }
    void tick(int count) {
        for (int i = 0; i < count; ++i) player->update(0.05f);
    }
    int action() const { return player->getPlayerSprite()->getAction(); }
    // Zero seconds make a state without an end; it then stays until it is removed.
    State* buff(u64 id, float seconds, u16 icon = 0, s16 shape = 0) const {
        State* const state = State::initState();
        state->setUId(id);
        state->remaining = seconds;
        state->permanent = seconds == 0;
        state->iconId = icon;
        state->avatarId = shape;
        player->addBuff(state);
        return state;
    }

    Player* const player = Player::initPlayer();
    std::vector<int> sides;
    int projectiles = 0;
    std::string told;
};

/// Ten by ten tiles, with a wall down column 5 that is open in the last row.
KXAStar::WalkGrid walledGrid() {
    // The first index is the column, the second the row. Nine of the ten cells in column 5 are
    // filled, which leaves row 9 open.
    KXAStar::WalkGrid grid(10, std::vector<s32>(10));
    std::fill_n(grid[5].begin(), 9, kBlockedCell);
    return grid;
}

// ---- Walking ----

TEST(UnitSpriteFacing, FollowsTheDegree) {
    // The quarters aren't equal: 15 to 104 is 0, 105 to 165 is 1, 166 to 254 is 2, and the rest is
    // 3. Other degrees are brought into the circle first: 1000 becomes 280, and -32768 becomes
    // 352.
    const int kCases[][2] = {{14, 3},  {15, 0},  {104, 0}, {105, 1}, {165, 1},  {166, 2},
                             {254, 2}, {255, 3}, {359, 3}, {-30, 3}, {1000, 3}, {-32768, 3}};
    for (const auto& c : kCases) EXPECT_EQ(UnitSprite::getDirFromDegree(c[0]), c[1]) << c[0];
}

TEST_F(UnitSpriteTest, AStopKeepsTheDegreeAndTheDeadDoNotWalk) {
    player->setMoveData(2, true, 90);
    // Compared loosely, because the cosine of 90 degrees isn't exactly 0 in floating point.
    EXPECT_NEAR(player->moveData.stepX, 0, 1e-3);
    EXPECT_FLOAT_EQ(player->moveData.stepY, -180);
    // The 45 that comes with the stop is ignored, so he keeps facing the way he went.
    player->setMoveData(2, false, 45);
    EXPECT_EQ(player->moveData.degree, 90);
    player->setDead(true);
    player->setMoveData(2, true, 0);
    EXPECT_FALSE(player->moveData.moving);
}

TEST_F(UnitSpriteTest, WalksOnAlongItsOnlyWalk) {
    // He already stands at this point. As nothing follows, the walk stays in the list and he goes
    // on moving, without a target.
    queue(ActPack::kWalk, 100, 100);
    tick(3);
    EXPECT_EQ(player->actList.size(), 1u);
    EXPECT_TRUE(player->moveData.moving);
    EXPECT_FALSE(player->hasTargetPoint());
}

TEST_F(UnitSpriteTest, CatchesUpWithABacklogOfAnyLength) {
    const KXAStar walls(10, 10, walledGrid());
    // The large number matters: one nested call per act would use up the stack, and the backlog
    // has to go within a single tick.
    queue(ActPack::kWalk, 0, 0);
    for (int i = 0; i < 100000; ++i) queue(ActPack::kWalk, 40, 50);
    for (int i = 0; i < 10; ++i) queue(ActPack::kWalk, 250, static_cast<float>(10 + i));
    tick(1);
    EXPECT_EQ(player->actList.size(), 10u);
    // The acts that were dropped still count: he stands where the last of them would have taken
    // him. The ten that are left are walked at 300 instead of 200, to catch up.
    EXPECT_EQ(player->getPosition(), (KXPoint{40, 50}));
    EXPECT_EQ(player->moveData.speed, 300);
}

TEST_F(UnitSpriteTest, CutsCornersThatItCanSeePast) {
    const KXAStar walls(10, 10, walledGrid());
    queue(ActPack::kWalk, 120, 200);
    queue(ActPack::kWalk, 140, 304);
    queue(ActPack::kStop, 250, 100);
    tick(1);
    // From {100, 100} he can see the second walk's point, so the first is skipped. The line to the
    // stop at {250, 100} would cross column 5 in a blocked row, so he can't skip further.
    EXPECT_EQ(player->targetPoint, (KXPoint{140, 304})) << "the stop lies behind the wall";
    player->setPosition(140, 304);
    tick(1);
    // The stop lies away from where he stands, so it is first turned into a straight walk to its
    // point; arriving there ends it and empties the list.
    EXPECT_EQ(player->actList.front().kind, ActPack::kWalkStraight);
    EXPECT_EQ(player->targetPoint, (KXPoint{250, 100}));
    player->setPosition(250, 100);
    tick(1);
    EXPECT_TRUE(player->actList.empty());
    EXPECT_FALSE(player->moveData.moving);
}

TEST_F(UnitSpriteTest, DoesSeveralThingsInOneTickButNoneAfterABreakOff) {
    // One tick turns him for the attack, drops the unknown kind 77, places him and then meets the
    // break-off. That ends the tick, so the last place is still in the list.
    player->actList.push_back({.kind = ActPack::kAttack, .direction = 1, .skillId = ActPack::kPlainAttack});
    queue(77, 0, 0);
    queue(ActPack::kPlace, 300, 200);
    queue(ActPack::kBreakOff, 0, 0);
    queue(ActPack::kPlace, 1, 1);
    tick(1);
    EXPECT_EQ(player->getPosition(), (KXPoint{300, 200}));
    EXPECT_EQ(player->actList.size(), 1u);
    EXPECT_EQ(player->getDirection(), 1);
    // The dead don't carry out what is waiting. The list is emptied, and he stays where he was.
    player->setDead(true);
    tick(1);
    EXPECT_TRUE(player->actList.empty());
    EXPECT_EQ(player->getPosition(), (KXPoint{300, 200}));
}

TEST_F(UnitSpriteTest, WhoDiedSittingWalksAgainWhenHeIsRevived) {
    // Sitting has to end with death; if it outlasted the revival, the act queued below would not
    // move him.
    player->changeToSitting();
    player->toDeath();
    player->reborn();
    queue(ActPack::kPlace, 300, 200);
    tick(1);
    EXPECT_EQ(player->getPosition(), (KXPoint{300, 200}));
}

TEST_F(UnitSpriteTest, DashesWithAfterImagesThatFade) {
    queue(ActPack::kDash, 300, 100);
    ticks(4);
    EXPECT_TRUE(player->inFlight);
    // One child is the player, so more than two means that several images trail behind him. At the
    // end just he is left.
    EXPECT_GT(map_->getChildrenCount(), 2u);
    ticks(40);
    EXPECT_FALSE(player->inFlight);
    EXPECT_EQ(player->getPosition(), (KXPoint{300, 100}));
    EXPECT_EQ(map_->getChildrenCount(), 1u);
}

TEST_F(UnitSpriteTest, SnapsOntoRowsAndColumns) {
    // Tiles measure 32. Column 1 covers 32 to 63 and row 5 covers 160 to 191, so from {100, 100}
    // he is moved to the nearest point of that tile, {63, 160}.
    player->fixPosition({1, 5});
    EXPECT_EQ(player->getPosition(), (KXPoint{63, 160}));
    // Here he goes a little way into the tile and not just to its edge: 106 is 10 inside column 3,
    // which begins at 96, and 84 is 20 inside row 2, which begins at 64.
    player->restPosition({3, 2});
    EXPECT_EQ(player->getPosition(), (KXPoint{106, 84}));
    // He stands in column 3 and row 2. With 1 the column decides, so row 9 doesn't matter.
    EXPECT_TRUE(player->isReached({3, 9}, 1));
    EXPECT_FALSE(player->canReach({4, 0}, 0));
}

// ---- Skills ----

TEST_F(UnitSpriteTest, FiresWhenTheChargeHasRunOut) {
    player->doSkill({.chargeTime = 20, .chargeEffect1 = 2005, .flyEffect1 = 2003, .castType = 1}, 7, nullptr);
    // After 45 ticks, 2.25 seconds, the charge still glows and nothing has been fired. Two ticks
    // later the glow is gone and the projectile is out, so both belong to the same moment.
    tick(45);
    EXPECT_TRUE(player->getChildByTag(unit_tag::kSkillGlow));
    EXPECT_EQ(projectiles, 0);
    tick(2);
    EXPECT_FALSE(player->getChildByTag(unit_tag::kSkillGlow));
    EXPECT_EQ(projectiles, 1);
    EXPECT_TRUE(player->cast().fired);
    EXPECT_FALSE(player->isSkilling());
}

TEST_F(UnitSpriteTest, ChannelsWhenTheChargeIsOver) {
    player->doSkill({.chargeTime = 20, .channelTime = 10, .flyEffect1 = 2003, .castType = 1}, 7, nullptr);
    tick(47);
    // The projectile leaves when the charge ends, not when the channel does; the channel's pose is
    // still there 24 ticks later.
    EXPECT_EQ(projectiles, 1);
    tick(24);
    EXPECT_EQ(action(), PlayerSprite::kChannel);
    tick(4);
    EXPECT_FALSE(player->isSkilling());
}

// The poses loop, and count as attacks: who stays in one can't cast.
TEST_F(UnitSpriteTest, LeavesThePoseOfAChannelOrAChargeThatEnds) {
    player->doSkill({.channelTime = 30, .castType = 1}, 7, nullptr);
    tick(64);
    EXPECT_EQ(action(), PlayerSprite::kChannel);
    tick(3);
    EXPECT_FALSE(player->isFireAction());
    player->doSkill({.chargeTime = 20, .castType = 1}, 7, nullptr);
    // Breaking off in the middle of a charge has to leave the pose as well, just as running out
    // does.
    player->cancelSkill();
    EXPECT_FALSE(player->isFireAction());
}

TEST_F(UnitSpriteTest, NumbersOfABurstFanOutToOneSide) {
    for (int i = 0; i < 3; ++i) player->addDamageData({});
    // Two seconds without a hit end the burst, so the next number starts again at the first step.
    tick(40);
    player->addDamageData({});
    tick(1);
    ASSERT_EQ(sides.size(), 4u);
    // The side is chosen per burst and may be negative. Within one, the numbers step outwards, for
    // example -1, -2, -3, and the product below shows that both bursts began one step from the
    // middle.
    EXPECT_EQ(sides, (std::vector{sides[0], 2 * sides[0], 3 * sides[0], sides[3]}));
    EXPECT_EQ(std::abs(sides[0] * sides[3]), 1);
}

// ---- Buffs ----

TEST_F(UnitSpriteTest, BuffsEndInTimeUnlessRenewedForGood) {
    buff(1, 1);
    // The first buff is there before the listener, so it is reported as part of the initial set
    // and not as an addition.
    player->setBufferListner(this);
    buff(2, 1);
    // The same id renews the buff instead of adding another, so there is no second "+2", and with
    // 0 seconds it no longer ends.
    buff(2, 0);
    // 19 ticks are 0.95 seconds, just short of the first buff's one second.
    tick(19);
    EXPECT_EQ(told, "has 1 +2 ");
    tick(100);
    EXPECT_EQ(told, "has 1 +2 -1 ");
}

TEST_F(UnitSpriteTest, ShowsTheIconOfItsLatestBuffOnly) {
    player->setShowName(true);
    buff(1, 0, 1);
    buff(2, 0, 2);
    EXPECT_FALSE(player->isExist(1));
    EXPECT_TRUE(player->isExist(2));
    player->removeBuff(2, 0);
    // The icon of the first buff doesn't come back when the latest one ends, although that buff is
    // still there.
    EXPECT_EQ(player->getNameNode()->getChildrenCount(), 0u);
}

TEST_F(UnitSpriteTest, ATransformationIntoAReplacedModelEndsToo) {
    buff(1, 0, 0, 2002);
    // Makes sure that the model really was replaced. Otherwise the test would not show that the
    // end of the shape doesn't depend on the model's id.
    ASSERT_NE(static_cast<MonsterSprite*>(player->getRoleShow())->getModelId(), 2002);
    // 8 is neither the state's id nor its shape, so this must not end the transformation.
    player->removeAvatar(8);
    player->toDeath();
    player->reborn();
    EXPECT_FALSE(player->getPlayerSprite()->isVisible()) << "one body";
    // With 3 left of its stack the state itself stays, as its count shows below, but its shape
    // ends.
    player->removeBuff(1, 3);
    EXPECT_EQ(player->getRoleShow(), player->getPlayerSprite());
    EXPECT_EQ(player->getStateFromUID(1)->stackCount, 3u);
}

TEST_F(UnitSpriteTest, WearsTheShapeOfTheLatestStateThatIsLeft) {
    const auto worn = [this] {
        const auto* const shape = dynamic_cast<const MonsterSprite*>(player->getRoleShow());
        // 0 stands for his own body, which is no MonsterSprite.
        return shape ? shape->getModelId() : 0;
    };
    buff(1, 0, 0, 1005);
    buff(2, 0, 0, 1005);
    buff(3, 0, 0, 1006);
    EXPECT_EQ(worn(), 1006);
    // State 1 isn't the one being worn, so its end changes nothing. When 3 ends, state 2 still
    // asks for 1005, and only after that is his own body back.
    player->removeBuff(1, 0);
    EXPECT_EQ(worn(), 1006);
    player->removeBuff(3, 0);
    EXPECT_EQ(worn(), 1005);
    player->removeBuff(2, 0);
    EXPECT_EQ(worn(), 0);
}

// ---- Monsters ----

TEST_F(UnitSpriteTest, AMonsterLosesItsNameWhenItDiesABossDoesNot) {
    for (const bool boss : {false, true}) {
        Monster* const monster = Monster::initMonster();
        monster->setUId(EntityId::createFromType(EntityId::kMonster));
        // Set before the monster dies, because its death decides by this whether the name stays.
        monster->isBoss = boss;
        monster->getMonsterSprite()->setShow(1005, true, 100);
        monster->setShowName(true);
        monster->toDeath(player);
        EXPECT_TRUE(monster->getDead());
        EXPECT_EQ(monster->getChildByTag(unit_tag::kName) != nullptr, boss);
    }
}

// The health is rounded to whole segments: of five segments of 200, 201 fills one, 150 is rounded
// up to one, and 4 to none. More than the maximum stays at 100. Without segments the bar is full.
// If the maximum is smaller than the number of segments, 2 of 3 shows a full bar and 0 an empty
// one.
TEST(MonsterBloodBar, ShowsWholeSegments) {
    const struct {
        u32 hp, maxHp;
        int segments;
        float percent;
    } kCases[] = {{1000, 1000, 5, 100}, {201, 1000, 5, 20},  {4, 1000, 5, 0}, {150, 1000, 5, 20},
                  {5000, 1000, 5, 100}, {150, 1000, 0, 100}, {2, 3, 5, 100},  {0, 3, 5, 0}};
    for (const auto& c : kCases)
        EXPECT_EQ(Monster::bloodPercent(c.hp, c.maxHp, c.segments), c.percent) << c.hp << " of " << c.maxHp;
}

}  // namespace

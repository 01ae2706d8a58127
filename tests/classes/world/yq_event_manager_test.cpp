/*
 * Drives the event manager of a dungeon through server messages and direct calls, and checks both
 * its state and what its script handler is told. The fixture marks the map as a dungeon, has the
 * manager start on the current world and installs a Lua handler that notes the arguments of a
 * call, joined by colons. takeHeard then returns these notes as one string. The manager is reached
 * through a static getter, so initScene has to come before the handler and before any event.
 */
#include "Classes/world/yq_event_manager.h"

#include "Classes/units/actors/monster.h"
#include "Classes/units/unit_tags.h"
#include "Classes/world/world_gates.h"
#include "tests/classes/script/script_test.h"

namespace {

class DungeonEvents : public ScriptTest {
  protected:
    DungeonEvents() {
        store().mapKind = 1;
        events.initScene(&world());
        // Calls of doLogic are left out, or they would crowd the notes. In the comparison `...`
        // stands for its first value alone, which is the name of the call.
        lua("YQEventManager:setHandle(function(...) if ... ~= 'doLogic' then note(table.concat({...}, ':')) end end)");
    }
    void receive(u16 code, const std::string& wire) {
        events.onReceived(receivedPackage(code, 0, WireText(wire).bytes).get());
    }

    YQEventManager& events = *YQEventManager::getEventManager();
};

TEST_F(DungeonEvents, RunInTheirOrderEachOnce) {
    // Events 1 and 2 arrive twice while the first pair is still pending; the second pair must
    // leave no trace in the order below.
    for (const char* const id : {"4=1", "4=2", "4=1", "4=2"}) receive(0x4391, id);
    EXPECT_EQ(events.getCurrentEvent(), 1);
    events.eventFinish();
    receive(0x4391, "4=3");
    // After an event has finished, doLogic moves on to the next: 2, then 3, which came later, then
    // 0 for none.
    for (const int next : {2, 3, 0}) {
        events.doLogic(0);
        EXPECT_EQ(events.getCurrentEvent(), next);
        events.eventFinish();
    }
}

TEST_F(DungeonEvents, TheScriptHearsWhatHappens) {
    store().eventReady1 = store().eventReady2 = true;
    events.doLogic(0);
    events.addEvent(4);
    events.setMapScale(1.25f, 1);
    events.doLogic(1);  // exactly onto the target
    // The two-byte 65535 reaches the script as -1, while the four-byte 4000000000 stays positive
    // although it is too large for a signed 32-bit number.
    receive(0x901A, "1=1 2=65535 2=3 4=4000000000");
    events.eventFinish();
    static_cast<void>(events.getNextPoint());
    EXPECT_EQ(takeHeard(), "afterInit:-1 mapScaleFinish:-1 handleAnimtion:1:-1:3:4000000000 getNextPoint:4");
}

TEST_F(DungeonEvents, TheBossStaysButIsNoTargetAnyMore) {
    const Unit* const first = addMonster(1, 3, 0);
    const Unit* const second = addMonster(2, -3, 0);
    EXPECT_EQ(events.getNearestPoint(), first->getPosition());
    // The newest monster is the second one, so the boss has to be set before another is added.
    lua("events:setBoss(events:getNewMonster())");
    world().spRemove(first->getUnitId());
    EXPECT_EQ(events.getNearestPoint(), second->getPosition());
    // Removing the boss takes it out of the search for the nearest target, which then yields the
    // zero point, yet the world still finds the same unit under its id.
    world().spRemove(second->getUnitId());
    EXPECT_EQ(events.getNearestPoint(), KXPoint{});
    EXPECT_EQ(world().getSpFromId(idOf(EntityId::kMonster, 2)), second);
}

TEST_F(DungeonEvents, AGateStandsOnItsTile) {
    receive(0x9019, "2=0 1=0 s=Out 2=3 2=5");
    const auto& gates = world().part<WorldGates>().m_vLeaveTeleports;
    ASSERT_EQ(gates.size(), 1u);
    // Tiles are 32 points wide and the gate stands in the middle of its own: 3 * 32 + 16 = 112 and
    // 5 * 32 + 16 = 176.
    EXPECT_EQ(gates[0]->getPosition(), (KXPoint{112, 176}));
    EXPECT_EQ(gates[0]->getZOrder(), 146);
}

TEST_F(DungeonEvents, AStoneIsGoneWhenItHasFallen) {
    // Counts a node together with all its descendants, so a stone is noticed at whatever depth it
    // hangs. A std::function is needed because the lambda calls itself.
    const std::function<int(const engine::Node*)> nodes = [&nodes](const engine::Node* node) {
        int count = 1;
        node->eachChild([&](const engine::Node* child) { count += nodes(child); });
        return count;
    };
    const int before = nodes(world().getGameMap());
    events.createStone(hero().getPositionX() + 100, hero().getPositionY(), 1);
    EXPECT_GT(nodes(world().getGameMap()), before);
    run(5);
    EXPECT_EQ(nodes(world().getGameMap()), before);
}

TEST_F(DungeonEvents, TheArrowGoesWhenItMayLeadNoMore) {
    events.setNextPoint(tileCentre(kHomeX + 5, kHomeY));
    run(2);
    EXPECT_TRUE(hero().getChildByTag(unit_tag::kGuideArrow));
    store().guideArrowEnabled = false;
    run(0.2f);
    EXPECT_FALSE(hero().getChildByTag(unit_tag::kGuideArrow));
}

TEST_F(DungeonEvents, OnlyTheHandlerOutlivesTheMapUntilTheNextDungeon) {
    events.setBoss(dynamic_cast<Monster*>(addMonster(1, 3, 0)));
    events.addEvent(1);
    // The test steps no frame between the start of the flight and the change of map, so heroLanded
    // below must be set by the change itself.
    events.flyTo(tileCentre(kHomeX, kHomeY + 2));
    // Drops what the setup has made the handler note, so that only the message after the change is
    // compared.
    takeHeard();
    store().mapKind = 0;
    controller.changeScene(GAMESTATE_GAME);
    frames(2);
    receive(0x901A, "1=1 2=2 2=3 4=4");
    EXPECT_EQ(takeHeard(), "handleAnimtion:1:2:3:4");
    EXPECT_TRUE(events.heroLanded);
    EXPECT_EQ(events.bossUnitId, 0u);
    EXPECT_EQ(events.getCurrentEvent(), 0);
    EXPECT_EQ(events.getNewMonster(), nullptr);
    // A fresh initScene drops the handler too: the same message that was heard a moment ago now
    // leaves no note.
    events.initScene(&world());
    receive(0x901A, "1=1 2=2 2=3 4=4");
    EXPECT_EQ(takeHeard(), "");
}

}  // namespace

// The units that don't fight: NPCs, gatherables, decorations, effects and numbers.
#include "Classes/combat/skill_element.h"
#include "Classes/store/damaged_data.h"
#include "Classes/units/actors/npc.h"
#include "Classes/units/effects/num_effect_show.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/units/things/map_unit.h"
#include "Classes/units/unit_tags.h"
#include "tests/classes/units/units_test.h"

namespace {

using MapThingsTest = UnitsTest;

TEST_F(MapThingsTest, AnNpcShowsHowItsTasksStand) {
    Npc* const npc = Npc::initNpc();
    // The second number is the icon, with -1 for none. One NPC goes through the words in turn, so
    // the rows also test the change: after 0x70000000 has put up icon 1, 0x80000000 must take the
    // child away again.
    const std::pair<u32, int> kCases[] = {{0x10000000, 0}, {0x70000000, 1}, {0x80000000, -1},
                                          {0x40000001, 2}, {0x4000, 3},     {0x4001, -1}};
    for (const auto& [word, icon] : kCases) {
        npc->setUse(word);
        npc->showIcon(true);
        EXPECT_EQ(npc->getNpcQuestShow(), icon) << word;
        EXPECT_EQ(npc->getChildByTag(unit_tag::kTaskIcon) != nullptr, icon >= 0) << word;
    }
}

TEST_F(MapThingsTest, AnNpcDoesSomethingElseFiveSecondsAfterTheLastTime) {
    Npc* const npc = Npc::initNpc();
    npc->setShow(0, 3001);
    show(npc);
    for (int round = 0; round < 2; ++round) {
        // At 0.05 s a tick, 95 ticks are 4.75 s and the 8 that follow make 5.15 s, which brackets
        // the five seconds.
        ticks(95);
        EXPECT_EQ(npc->getAction(), 0);
        ticks(8);
        ASSERT_EQ(npc->getAction(), 1);
        // Waits until the other action is over, since the next five seconds count from there. The
        // limit of 100 ticks keeps an action that never ends from hanging the test.
        for (int i = 0; i < 100 && npc->getAction() == 1; ++i) ticks(1);
    }
}

TEST_F(MapThingsTest, AGatherableComesBackAfterItsTime) {
    InteractMetiral* const herb = InteractMetiral::initInteractMetiral();
    herb->setShow(4001, 5);
    show(herb);
    Unit* const gatherer = Unit::initUnit();
    show(gatherer);
    gatherer->setAim(herb);
    // Hiding takes the herb out of the gatherer's aim at once, but it stays gatherable until
    // setHasGet() says that somebody took it.
    herb->setHide(5);
    EXPECT_EQ(gatherer->getAim(), nullptr);
    EXPECT_TRUE(herb->canGet()) << "nobody has gathered it";
    herb->setHasGet(true);
    // 98 ticks are 4.9 s, just short of the 5 s given to setHide(). The four ticks further down
    // pass it with 5.1 s.
    ticks(98);
    herb->setVisible(true);  // a film shows all units
    // The three are joined by "or" under EXPECT_FALSE, so every one of them has to be false;
    // setVisible(true) must not bring the herb back early.
    EXPECT_FALSE(herb->isVisible() || herb->canGet() || herb->getCanTouch());
    ticks(4);
    EXPECT_TRUE(herb->canGet() && herb->getCanTouch());
}

TEST_F(MapThingsTest, ADecorationEndsAsItsPlayTypeSays) {
    // An animation can be over and its last picture still be there, so the two are checked apart:
    // type 2 ends and stays shown, while the last two types end and show nothing.
    const struct {
        int type;
        bool ended, shown;
    } kCases[] = {{MapUnit::kLoops, false, true},
                  {MapUnit::kPaused, false, true},
                  {2, true, true},
                  {MapUnit::kHideAtEnd, true, false},
                  {MapUnit::kDropAtEnd, true, false}};
    for (const auto& c : kCases) {
        MapUnit* const arrow = MapUnit::initMapUnit("v2q/effect/arrow/output/arrow.xml", "arrow");
        arrow->setPlayType(c.type);
        // Twenty steps of 0.05 s make one second, enough for the arrow to play through. The unit
        // is driven by hand because it is in no scene.
        for (int i = 0; i < 20; ++i) arrow->update(0.05f);
        EXPECT_EQ(arrow->isEnd(), c.ended) << c.type;
        // The body is tested for null first, as a unit that dropped it has none to ask for
        // visibility.
        EXPECT_EQ(arrow->getBody() && arrow->getBody()->isVisible(), c.shown) << c.type;
    }
}

TEST_F(MapThingsTest, AnEffectOfFiveRowsHasALayerBehindItsOwnerWhileItLives) {
    Unit* const owner = Unit::initUnit();
    {
        // The inner pool ends the element's life at the closing brace, while the owner, made
        // outside, lives on to be asked for its children.
        const engine::AutoreleasePool pool;
        SkillElement* const element = SkillElement::initSkillElement(5, owner, nullptr);
        element->setShowWithPath("v2q/actor/actor_004001/output/actor.xml.bin", "004001");
        ASSERT_EQ(owner->getChildrenCount(), 1u);
        // The layer on the owner and the element's own body play different rows of the same file,
        // -2 and -4.
        EXPECT_EQ(static_cast<FrameEffectNode&>(*owner->getChildren().front()).getCurrentAction(), -2);
        EXPECT_EQ(element->getBody()->getCurrentAction(), -4);
    }
    EXPECT_EQ(owner->getChildrenCount(), 0u) << "though it never entered the scene";
}

TEST_F(MapThingsTest, AnEffectPlaysOnceUnlessItIsABuff) {
    // The effect that ends goes first. It has left the map when the buff is shown, so the one
    // child counted in the second round is the buff.
    for (const bool isBuff : {false, true}) {
        SkillElement* const element = SkillElement::initSkillElement(0, nullptr, nullptr);
        element->setShow(0, 2010, 0);
        element->setIsBuff(isBuff);
        show(element);
        ticks(60);
        EXPECT_EQ(map_->getChildrenCount(), isBuff ? 1u : 0u);
    }
}

TEST_F(MapThingsTest, NumbersAreBuiltByTheirKindAndGoByThemselves) {
    // Zero pieces also stands for kinds that give no node at all, such as 5 and 17. The unknown
    // kind 99 still gets one piece.
    const struct {
        DamagedData damage;
        std::size_t pieces;
    } kCases[] = {{{.kind = 1}, 2},
                  {{.kind = 1, .critical = 1, .heroFlag = true}, 3},
                  {{.kind = 2, .value = 7}, 1},
                  {{.kind = 3}, 2},
                  {{.kind = 4}, 2},
                  {{.kind = 99}, 1},
                  {{.kind = 5}, 0},
                  {{.kind = 17}, 0}};
    for (const auto& c : kCases) {
        NumEffectShow* const number = NumEffectShow::getNode(&c.damage);
        EXPECT_EQ(number ? number->getChildrenCount() : 0, c.pieces) << int{c.damage.kind};
        if (number) show(number);
    }
    // 42 ticks are 2.1 s, by which time the numbers shown above have removed themselves, whatever
    // their kind.
    ticks(42);
    EXPECT_EQ(map_->getChildrenCount(), 0u);
}

}  // namespace

/*
 * Exercises the red points the store counts by function id, and the requests sent when a function
 * is opened. Points go up through updateFuncRedWithDetail or a 0x34C7 message and come down
 * through funcRedClicked. The tests then compare the ids whose count is not zero, or look at
 * whether a node is visible.
 */
#include "Classes/world/red_points.h"

#include "Classes/ui/panel/openers.h"
#include "Classes/world/functions.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "tests/classes/hud/hud_test.h"

namespace {

class RedPointsTest : public HudTest {
  protected:
    RedPointsTest() {
        // Only the counts go to zero; the records stay in the map.
        for (auto& [id, record] : store().funcRedMap) record.count = 0;
    }
    static std::set<int> raised() {
        std::set<int> ids;
        for (const auto& [id, record] : store().funcRedMap)
            if (record.count) ids.insert(id);
        return ids;
    }
};

// Raising 204 raises 2041 too, and 204 keeps 2 and 1 up when 203 is clicked. Without 204 the same
// click clears 203, 2 and 1.
TEST_F(RedPointsTest, ParentsGoWithTheirLastChild) {
    const struct {
        std::vector<int> raise, click;
        std::set<int> left;
    } kCases[] = {
        {{459, 456, 450, 309}, {459}, {456, 450, 309}},
        {{459, 456, 450, 309, 310}, {459, 456}, {309, 310}},
        {{601, 1}, {601}, {6}},
        {{16}, {16}, {9997}},
        {{203, 204, 2, 1}, {203}, {204, 2041, 2, 1}},
        {{203, 2, 1}, {203}, {}},
        {{1325}, {1325}, {1325}},
    };
    for (const auto& c : kCases) {
        for (auto& [id, record] : store().funcRedMap) record.count = 0;
        for (const int id : c.raise) RedPoints::updateFuncRedWithDetail(id, 1);
        for (const int id : c.click) RedPoints::funcRedClicked(id);
        EXPECT_EQ(raised(), c.left) << c.raise[0];
    }
    RedPoints::funcRedClicked(4711);
    // Asks with contains, since operator[] would add the very record whose absence is checked.
    EXPECT_FALSE(store().funcRedMap.contains(4711));
}

TEST_F(RedPointsTest, AHostThatComesAgainKeepsItsOnePoint) {
    const engine::Ref host(engine::Node::create());
    hear(0x34C7, "4=77 2=3 1=0");
    RedPointHost shown(77, host.get());
    // The second host for 77 is made while the first still exists, so replacing the first must
    // neither double the point nor take it away.
    shown = {77, host.get()};
    ASSERT_EQ(host->getChildrenCount(), 1u);
    EXPECT_TRUE(host->getChildren()[0]->isVisible());
    RedPoints::funcRedClicked(77);
    EXPECT_FALSE(host->getChildren()[0]->isVisible());
    shown = {};
    EXPECT_TRUE(store().funcRedMap[77].nodes.empty());
}

TEST_F(RedPointsTest, MailBringsItsButton) {
    hear(0x34C7, "4=19 2=1 1=0");
    EXPECT_TRUE(hud().getMailBtn()->isVisible());
    RedPoints::funcRedClicked(kMailFunction);
    EXPECT_FALSE(hud().getMailBtn()->isVisible());
}

TEST_F(RedPointsTest, ButtonsAndGoTosAskTheServerForTheirOwnThings) {
    const struct {
        int id;
        const char *button, *goTo;
    } kCases[] = {
        {17, "7D00 ", "7D00 "}, {20, "5300 ", ""}, {22, "1F00 ", ""},     {14, "", ""},
        {40002, "", "251B "},   {18, "", ""},      {800000, "", "352D "},
    };
    for (const auto& c : kCases) {
        openFunction(c.id);
        // Taking the requests also empties them, or id 17 would show 7D00 twice in the check after
        // openFunc.
        EXPECT_EQ(takeRequests(), c.button) << c.id;
        GameWorld::openFunc(c.id);
        EXPECT_EQ(takeRequests(), c.goTo) << c.id;
    }
}

}  // namespace

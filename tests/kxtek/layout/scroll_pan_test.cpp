/*
 * Checks that a scroll pan passes its size, settings and children on to the scroll node inside it,
 * and that a pressed row does not disturb the list. Touches go through the fixture's down, move
 * and up, and the results are read from the scroll node after a frame.
 */
#include "kxtek/layout/scroll_pan.h"

#include "kxtek/ui/scroll_node.h"
#include "tests/kxtek/layout/layout_test.h"

namespace {

TEST_F(LayoutTest, AScrollPanHoldsItsWidgetsInItsScrollNode) {
    const auto pan = shown<UIEScrollPan>(R"(
        <UEScrollPan visible='true' enable_childs='true' enable='true' x='100' y='100' width='300' height='200'
                     BorderSize='5' EnableScrollV='true' scroll_acc='0.5'>
            <childs><UECanvas name='row' visible='true' width='290' height='900'/></childs>
        </UEScrollPan>)");
    KXUIScrollNode* const view = pan->getUIScrollView();
    // The border is taken off both sides: 300 - 2 * 5 and 200 - 2 * 5.
    EXPECT_EQ(view->getContentSize(), (engine::Size{290, 190}));
    EXPECT_EQ(view->getPosition(), (engine::Point{5, 5}));
    EXPECT_FALSE(view->isHorizontalScroll());
    EXPECT_EQ(view->getAcce(), 0.5f);
    // Not set in the layout, so this is the default.
    EXPECT_EQ(view->getSpringTime(), 4);
    EXPECT_EQ(pan->findChild("row", false), view->getComponents()[0].get());
    down({200, 250});
    for (float y = 240; y > 150; y -= 10) move({200, y});
    frames(1);
    EXPECT_GT(view->getWindowRect().y, 20);
    up({200, 150});
    pan->setSize(8, 200);
    // 8 - 2 * 5 would be -2; the width stops at 0 and recovers with the next size.
    EXPECT_EQ(view->getContentSize(), (engine::Size{0, 190})) << "the border is more than half the side";
    pan->setSize(400, 200);
    EXPECT_EQ(view->getContentSize(), (engine::Size{390, 190}));

    const auto copy = engine::Ref<UIEScrollPan>::adopt(new UIEScrollPan);
    pan->copyTo(copy.get());
    EXPECT_EQ(copy->getUIScrollView()->getContentSize(), (engine::Size{390, 190}));
    EXPECT_EQ(copy->getUIScrollView()->getAcce(), 0.5f);
    // A copy takes the size and the settings, but not the row.
    EXPECT_EQ(copy->getComponentCount(), 0u);
}

/// The pictures of a press lie in the list, too.
TEST_F(LayoutTest, APressedRowNeitherMakesItsListLongerNorVanishesAtItsEdge) {
    const std::string look = "style='IMAGE_STYLE_BACK_4' img='ui/plain.png'/>";
    const auto pan = shown<UIEScrollPan>(
        "<UEScrollPan visible='true' enable_childs='true' enable='true' width='300' height='70' EnableScrollV='true'>"
        "<childs><UEToggleButton visible='true' enable='true' enable_focus='true' y='50' width='64' "
        "height='64'><layout " +
        look + "<layout_down " + look + "</UEToggleButton></childs></UEScrollPan>");
    KXUIScrollNode* const view = pan->getUIScrollView();
    frames(1);
    // The row ends at 50 + 64 = 114, below the 70 that the pan shows.
    EXPECT_EQ(view->getLocalBounds().height, 114);
    EXPECT_EQ(view->getRenderChildsNum(), 1);
    down({20, 60});
    // The press adds two nodes to the row.
    ASSERT_EQ(view->getComponentCount(), 3u);
    // Measures again with them in the list, as otherwise the old height might merely have been
    // kept.
    view->resetBounds();
    EXPECT_EQ(view->getLocalBounds().height, 114);
    frames(1);
    // The row crosses the lower edge, and all three are still drawn.
    EXPECT_EQ(view->getRenderChildsNum(), 3);
}

}  // namespace

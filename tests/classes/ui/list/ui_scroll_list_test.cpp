/*
 * Checks when a scroll list asks its owner for another page, and where the list and its two button
 * nodes stand around it. The owner merely logs a request; a test answers by hand through answer(),
 * which refills the rows, reports success and runs a frame. That lets a test look at the list
 * while a request is still open. layout() turns the positions into text, leaving out what isn't in
 * the scroll node.
 */
#include "Classes/ui/list/ui_scroll_list.h"

#include "kxtek/layout/component.h"
#include "tests/classes/ui/list/list_test.h"

namespace {

using engine::Ref;

/// A list of 3 pages of 10 rows in a scroll node of 300 x 200 at the top left. Its owner doesn't answer by itself.
class ScrollListTest : public ListTest, public PageRequest {
  protected:
    ScrollListTest() {
        for (KXUIEComponent* const button : {up_.get(), down_.get()}) button->setSize(300, 30);
        scroll_->setHorizontalScroll(false);
        stage_->addChild(scroll_.get());
        // Ten rows of 40 make up the page height of 400; with the buttons' 30 these give the
        // numbers in the expected layouts.
        list_->initPageBufferList({300, 400}, 40, 3, 1, this);
        list_->setButtonNode(up_.get(), down_.get());
        answer(0);
    }
    void requestPage(int, int, int startPage) override { story += "asked" + std::to_string(startPage) + " "; }
    void answer(int page, int rows = 10) {
        list_->removeAll();
        for (int i = 0; i < rows; ++i) list_->addLineNode(row());
        list_->onRequestSuccess(rows, page, 3, false);
        frames(1);
    }
    /// What stands in the scroll node, from the top.
    [[nodiscard]] std::string layout() const {
        std::string all;
        for (const auto& [name, node] : {std::pair<const char*, const engine::Node*>{"up", up_.get()},
                                         {"list", list_.get()},
                                         {"down", down_.get()}})
            if (node->isDescendantOf(scroll_.get()))
                all += name + std::to_string(static_cast<int>(node->getPosition().y)) + " ";
        return all;
    }

    const Ref<KXUIEComponent> up_ = Ref<KXUIEComponent>::adopt(new KXUIEComponent);
    const Ref<KXUIEComponent> down_ = Ref<KXUIEComponent>::adopt(new KXUIEComponent);
    Ref<KXUIScrollNode> scroll_ = Ref<KXUIScrollNode>::adopt(new KXUIScrollNode(300, 200));
    Ref<UIScrollList> list_ = UIScrollList::node(scroll_.get());
};

TEST_F(ScrollListTest, OnePullAsksOnce) {
    for (int pull = 0; pull < 2; ++pull) {
        scroll_->setCameraAt(0, 9999, false);
        // The loop variable hides the member function of the same name, hence the qualified call.
        ScrollListTest::pull({100, 180}, {100, 100});
        frames(60);
        EXPECT_EQ(told(), "asked1 ") << pull;
    }
    // A new movement may ask again, but the three bound checks that belong to it must yield one
    // request between them.
    list_->scrollNodeMove(scroll_.get());
    for (int step = 0; step < 3; ++step) list_->checkScrollNodeBound(scroll_.get(), 1);  // of one glide
    EXPECT_EQ(told(), "asked1 ");
    answer(1);
    EXPECT_EQ(scroll_->getWindowRect().y, 0);
    EXPECT_EQ(list_->getPageIndex(), 1);
}

TEST_F(ScrollListTest, ButtonsStandWhereThereIsMore) {
    EXPECT_EQ(layout(), "list0 down400 ");
    // A middle page has both buttons: up takes 0 to 30, the list follows at 30, and down stands at
    // 30 + 400 = 430.
    answer(1);
    EXPECT_EQ(layout(), "up0 list30 down430 ");
    EXPECT_TRUE(list_->onTouchInUE("upbutton", up_.get()) && list_->onTouchInUE("downbutton", down_.get()));
    EXPECT_FALSE(list_->onTouchInUE("backBtn", nullptr));
    EXPECT_EQ(told(), "asked0 asked2 ");
    answer(2, 3);
    EXPECT_EQ(layout(), "up0 list30 ");
    list_->setButtonVisble(false);
    EXPECT_EQ(layout(), "up0 list30 ");
    // Hiding the buttons doesn't move anything by itself; the layout changes with this update.
    list_->updateButton(false);
    EXPECT_EQ(layout(), "list0 ");
}

TEST_F(ScrollListTest, ButtonsFollowATurnWithinTheBuffer) {
    // Both pages of 200 are in the buffer, so they turn without an answer from the owner, and the
    // buttons have to follow all the same.
    list_->initPageBufferList({300, 200}, 40, 2, 2, this);
    list_->onRequestSuccess(10, 0, 2, false);
    EXPECT_EQ(layout(), "list0 down200 ");
    EXPECT_TRUE(list_->nextPage(false));
    EXPECT_EQ(layout(), "up0 list30 ");
    EXPECT_TRUE(list_->prePage(false));
    EXPECT_EQ(layout(), "list0 down200 ");
}

TEST_F(ScrollListTest, RowsStayInViewWhenOneGoes) {
    scroll_->setCameraAt(0, 160, false);
    EXPECT_TRUE(list_->removeLineNode(1));
    // The view was four rows down, at 4 * 40 = 160. A row above it has gone, so it moves up by 40
    // to keep showing the same rows.
    EXPECT_EQ(scroll_->getWindowRect().y, 120);
    EXPECT_EQ(told(), "");
    answer(2, 1);
    // With ten rows to a page, 20 is the first row of page 2, and here its sole one. The emptied
    // page makes the list ask for the one before.
    EXPECT_TRUE(list_->removeLineNode(20));
    EXPECT_EQ(told(), "asked1 ");
}

/// A panel lets go of them in either order.
TEST_F(ScrollListTest, ListAndScrollNodeForgetEachOther) {
    up_->removeFromParent();
    scroll_->removeAllComponent(true);
    list_ = nullptr;
    engine::AutoreleasePool::drainInnermost();
    scroll_->setCameraAt(0, 10, false);
    pull({100, 180}, {100, 100});
    frames(10);

    // Now the other order: the scroll node dies first, and the list must bear an update with
    // nothing left to stand in.
    list_ = UIScrollList::node(scroll_.get());
    touches_.cancelAll();
    stage_->removeAllChildren();
    scroll_ = nullptr;
    engine::AutoreleasePool::drainInnermost();
    list_->updateButton(true);
    EXPECT_FALSE(list_->getParent());
}

}  // namespace

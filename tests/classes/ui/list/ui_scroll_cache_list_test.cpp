/*
 * Swipes through a paged list and compares a text log of what the list told its owner with the
 * expected one. The fixture plays both the owner that supplies pages and the listener to page
 * turns. A turn within the two loaded pages logs "turned"; one beyond them logs "asked", after
 * which the owner refills the scroll node and reports success. Each swipe runs until the page
 * rests, so the log and the position can be read together.
 */
#include "Classes/ui/list/ui_scroll_cache_list.h"

#include "kxtek/ui/scroll_node.h"
#include "tests/classes/ui/list/list_test.h"

namespace {

using engine::Ref;

/// Pages of 300 x 200, of which the game has two at a time; there are six, of 13 things each.
class ScrollCacheListTest : public ListTest, public PageRequest, public PageChanged {
  protected:
    static constexpr int kItemsPerPage = 13;

    ScrollCacheListTest() {
        stage_->addChild(scroll_.get());
        stage_->addChild(list_.get());
        scroll_->setVerticalScroll(false);
        list_->initCachePageList(kItemsPerPage, 2 * kItemsPerPage, 6, 2, this);
        list_->setPageChangeCallback(this);
        showPages();
        frames(1);
    }
    void showPages() {
        scroll_->removeAllComponent(true);
        for (int i = 0; i < 2; ++i) {
            auto* const page = engine::autoreleased(new UIBaseComponent(300, 200));
            page->setPosition(300.0f * static_cast<float>(i), 0);
            scroll_->addComponent(page);
        }
    }
    // The pages are put in before success is reported. With silent_ set the request is logged and
    // left unanswered.
    void requestPage(int sizeInPage, int, int startPage) override {
        EXPECT_EQ(sizeInPage, kItemsPerPage);
        story += "asked" + std::to_string(startPage) + " ";
        if (silent_) return;
        showPages();
        list_->onRequestSuccess(2 * kItemsPerPage, startPage, 6, false);
    }
    void pageChanged(UIScrollCacheList* list) override {
        story += "turned" + std::to_string(list->getPageIndex()) + " ";
    }
    /// A swipe, until the page has come to rest; then where the list and the scroll node are.
    std::string swipe(float way) {
        pull({150, 100}, {150 + way, 100});
        frames(60);
        // The list counts over all six pages, the scroll node over the two it holds: page 3 with
        // start page 2 is the node's page 1.
        EXPECT_EQ(list_->getPageIndex() - list_->getStartPage(), scroll_->getPageIndex(1));
        return told() + "at" + std::to_string(list_->getPageIndex());
    }

    Ref<KXUIScrollNode> scroll_ = Ref<KXUIScrollNode>::adopt(new KXUIScrollNode(300, 200));
    Ref<UIScrollCacheList> list_ = UIScrollCacheList::create(scroll_.get());
    bool silent_ = false;
};

TEST_F(ScrollCacheListTest, SwipesLeadThroughAllPagesAndBack) {
    // Going back, a pair is asked for by its first page but entered at its second: from page 4 the
    // list asks for 2 and lands on 3. A pull of 40 is too short to turn, and at either end nothing
    // is asked.
    const struct {
        float way;
        const char* told;
    } kSwipes[] = {
        {100, "at0"},         {-100, "turned1 at1"}, {-100, "asked2 at2"},  {-100, "turned3 at3"},
        {-100, "asked4 at4"}, {-40, "at4"},          {-100, "turned5 at5"}, {-100, "at5"},
        {100, "turned4 at4"}, {100, "asked2 at3"},   {100, "turned2 at2"},  {100, "asked0 at1"},
    };
    for (const auto& c : kSwipes) EXPECT_EQ(swipe(c.way), c.told);
}

TEST_F(ScrollCacheListTest, ALostAnswerLeavesThePage) {
    swipe(-100);
    silent_ = true;
    EXPECT_EQ(swipe(-100), "asked2 at1");
    silent_ = false;
    // The unanswered request must not block the next: the same swipe asks for page 2 again.
    EXPECT_EQ(swipe(-100), "asked2 at2");
}

TEST_F(ScrollCacheListTest, TheProgramTurnsPagesToo) {
    EXPECT_TRUE(list_->nextPage(false));
    frames(60);
    EXPECT_EQ(scroll_->getWindowRect().x, 300);
    EXPECT_EQ(told(), "turned1 ");
    EXPECT_FALSE(UIScrollCacheList::create(nullptr));
    for (const int items : {1, 13, 100, 250}) {
        list_->initCachePageList(items, 0, 1, 1, nullptr);
        EXPECT_EQ(list_->getSizeInPage(), items);
    }
}

TEST_F(ScrollCacheListTest, TheScrollNodeForgetsADeadList) {
    list_->removeFromParent();
    list_ = nullptr;
    // The list dies once the pool has let go as well; the swipe must still turn the scroll node by
    // one page, 300.
    engine::AutoreleasePool::drainInnermost();
    pull({150, 100}, {50, 100});
    frames(60);
    EXPECT_EQ(scroll_->getWindowRect().x, 300);
}

}  // namespace

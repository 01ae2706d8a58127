/*
 * Checks which items a list shows, selects, places and draws while items and pages come and go.
 * The core is a random run that does each change twice, to the list and to a plain vector, and
 * then lets expectShown() compare the two. The other tests fix what the run can't reach: refused
 * indices, the arithmetic of grids and page sizes, drawing inside a scroll node, and a listener
 * that removes the list during a tap. Indices count over the whole list, while tags, z orders and
 * positions count from the first item shown.
 */
#include "Classes/ui/list/ui_base_list.h"

#include <random>

#include "kxtek/ui/scroll_node.h"
#include "tests/classes/ui/list/list_test.h"

namespace {

using engine::Ref;
using Items = std::vector<Ref<UIListItem>>;

/// What a list must show of its items, whatever was done to it before.
void expectShown(const UIBaseList& list, const Items& items, int first, int count) {
    // The shown items are those from first up to first + count. They alone are children of the
    // list, and the tag, the z order and the y position of each follow from its place among them.
    // With first 5, item 7 has place 2 and stands at 80.
    ASSERT_EQ(list.getListLen(), static_cast<int>(items.size()));
    ASSERT_EQ(list.getChildrenCount(), static_cast<std::size_t>(count));
    int selected = 0;
    for (int i = 0; i < list.getListLen(); ++i) {
        const UIListItem& item = *items[i];
        const int place = i - first;
        ASSERT_EQ(list.getListItem(i), &item);
        ASSERT_EQ(item.getParent() == &list, place >= 0 && place < count) << i;
        selected += item.selected();
        // The reverse isn't asked for: the list may name a selected item that isn't marked itself.
        ASSERT_TRUE(!item.selected() || list.getSelectedItem() == &item);
        if (item.getParent() != &list) continue;
        ASSERT_EQ(list.getChildByTag(place), &item);
        ASSERT_EQ(item.getZOrder(), place);
        ASSERT_EQ(item.getPositionY(), static_cast<float>(40 * place));
    }
    ASSERT_LE(selected, 1);
    // The height covers the shown rows, not the whole list: a last page with 2 items is 80 high.
    ASSERT_EQ(list.getContentSize(), (engine::Size{300, static_cast<float>(40 * count)}));
}

class BaseListTest : public ListTest {
  protected:
    BaseListTest() { stage_->addChild(list_.get()); }
    void fill(int count) {
        for (int i = 0; i < count; ++i) list_->addLineNode(row());
    }
    Ref<UIBaseList> list_ = UIBaseList::node();
};

TEST_F(BaseListTest, ShowsItsPageAndOneSelectionWhateverComesAndGoes) {
    constexpr int kSizeInPage = 5;
    for (const bool paged : {false, true}) {
        // A fixed seed gives the same steps in each run, so a failure can be repeated.
        std::minstd_rand random(1);
        // `end` must not be 0, which is why an empty vector gets place 0 without a draw.
        const auto below = [&random](std::size_t end) { return static_cast<int>(random() % end); };
        list_ = UIBaseList::node();
        // The 39 points left over are one short of a sixth row, so the page must still hold 5.
        if (paged)
            list_->initListWithPageMode({300, 40 * kSizeInPage + 39}, 40);
        else
            list_->initList(300, 40);
        Items items;
        // A failed ASSERT in expectShown() leaves that function alone, so the loop has to look for
        // the failure itself.
        for (int step = 0; step < 1500 && !HasFatalFailure(); ++step) {
            const Ref<UIListItem> item = row();
            const int place = items.empty() ? 0 : below(items.size());
            // More than 25 items force a removal and an empty list forces an addition, so the run
            // stays between 0 and 26 items and passes both page borders and the empty list.
            const int what = items.size() > 25 ? 2 : below(6);
            if (what == 0 || items.empty()) {
                ASSERT_TRUE(list_->addLineNode(item.get()));
                items.push_back(item);
            } else if (what == 1) {
                ASSERT_TRUE(list_->insertLineNode(item.get(), place));
                items.insert(items.begin() + place, item);
            } else if (what == 2) {
                ASSERT_TRUE(list_->removeLineNode(place));
                items.erase(items.begin() + place);
            } else if (what == 3) {
                ASSERT_TRUE(list_->setLineNode(item.get(), place));
                items[place] = item;
            } else if (what == 4) {
                list_->setSelect(place, false);
            } else {
                // The answer is ignored, since there may be no page on that side. The checks below
                // start from the page where the list really is.
                step % 2 ? list_->nextPage(true) : list_->prePage(false);
            }
            const int count = static_cast<int>(items.size());
            // Rounded up, and 1 for an empty list: 11 items give (11 + 4) / 5 = 3 pages, the last
            // of which shows 11 - 10 = 1 item. Without pages the index stays 0, so first is 0 and
            // all items show.
            const int pages = paged ? std::max(1, (count + kSizeInPage - 1) / kSizeInPage) : 1;
            ASSERT_EQ(list_->getPageMax(), pages);
            ASSERT_LT(list_->getPageIndex(), pages);
            const int first = list_->getPageIndex() * kSizeInPage;
            expectShown(*list_, items, first, paged ? std::min(kSizeInPage, count - first) : count);
        }
    }
}

TEST_F(BaseListTest, RefusesWhatIsNotThere) {
    list_->initListWithPageMode({300, 200}, 40);
    EXPECT_EQ(list_->getPageMax(), 1);
    fill(12);
    EXPECT_EQ(list_->getPageMax(), 3);
    // Page 0 is refused because the list is there already, -1 and 3 because 3 pages end at index
    // 2.
    for (const int page : {-1, 0, 3}) EXPECT_FALSE(list_->setPageIndex(page)) << page;
    const Ref<UIListItem> item = row();
    // 12 is one past the last item. Inserting there is refused too: appending is left to
    // addLineNode().
    for (const int index : {-1, 12}) {
        EXPECT_FALSE(list_->insertLineNode(item.get(), index) || list_->setLineNode(item.get(), index));
        EXPECT_FALSE(list_->removeLineNode(index));
        EXPECT_FALSE(list_->getListItem(index));
    }
    EXPECT_FALSE(list_->addLineNode(nullptr) || list_->insertLineNode(nullptr, 0) || list_->setLineNode(nullptr, 0));
    EXPECT_EQ(list_->getListLen(), 12);
}

TEST_F(BaseListTest, APageTurnSelectsItsFirstItem) {
    list_->initListWithPageMode({300, 200}, 40);
    list_->addListner(this);
    fill(6);
    EXPECT_TRUE(list_->nextPage(true));
    // The tag is the place on the page, 0, while the selected index counts over the whole list, 5.
    EXPECT_EQ(told(), "selected0 selected0 ");
    EXPECT_EQ(list_->getSelectedIndex(), 5);
    EXPECT_TRUE(list_->removeLineNode(5));  // the page has gone with it
    EXPECT_EQ(list_->getPageIndex(), 0);
    // Item 5 was the last one, so the selection falls back to the new last item, 4, on the page
    // before.
    EXPECT_EQ(list_->getSelectedIndex(), 4);
    EXPECT_TRUE(list_->getSelectedItem()->selected());
}

TEST_F(BaseListTest, GridsFitTheirWidth) {
    // With neither pitch nor columns given, as many columns as fit share the spare width: 400 / 70
    // gives 5 columns, the 50 left make 4 gaps of 12, hence a pitch of 82, and the last 2 points
    // give a margin of 1. With columns given and no pitch, items touch and the block is centred:
    // (400 - 140) / 2 = 130. With a pitch, each item is centred in its cell: (100 - 70) / 2 = 15.
    const struct {
        int width;
        engine::Size item, pitch;
        int columns;
        engine::Point last;  // of 4 items
        // The rows counted are items / columns + 1, in whole numbers: 4 items in 5 columns make 1
        // row, 4 items in 2 columns make 3 rows of 70, which is 210.
        float height;
    } kGrids[] = {
        {400, {80, 80}, {}, 0, {240, 0}, 80},
        {400, {70, 70}, {}, 0, {1 + 3 * 82, 0}, 82},
        {400, {70, 70}, {}, 2, {130 + 70, 70}, 210},
        {400, {70, 70}, {100, 90}, 0, {15 + 300, 0}, 180},
        {400, {70, 70}, {100, 90}, 3, {65, 90}, 180},
        // One column, an item that is wider than the list, and one without a width.
        {100, {70, 70}, {}, 0, {15, 210}, 350},
        {50, {70, 70}, {}, 0, {0, 210}, 350},
        {50, {0, 70}, {}, 0, {25, 210}, 350},
    };
    for (const auto& c : kGrids) {
        list_ = UIBaseList::node();
        list_->initList(c.width, 0);
        list_->setGridMode(c.item, c.pitch, c.columns);
        fill(4);
        const UIListItem& last = *list_->getListItem(3);
        EXPECT_EQ(last.getPosition(), c.last) << c.width << ", " << c.item.width << ", " << c.columns;
        EXPECT_EQ(last.getContentSize(), c.item);
        EXPECT_EQ(list_->getContentSize().height, c.height) << c.width << ", " << c.item.width << ", " << c.columns;
    }
}

TEST_F(BaseListTest, APageHoldsOneItemAtLeast) {
    // 256 has a low byte of 0, and 255 is higher than the page of 100, so a plain division would
    // fail or give 0.
    for (const int lineHeight : {256, 255}) {
        list_->initListWithPageMode({300, 100}, lineHeight);
        EXPECT_EQ(list_->getSizeInPage(), 1) << lineHeight;
    }
    list_->initListWithPageMode({300, 40 * 600}, 40);
    // The number of items in a page isn't cut to a byte, unlike the line height.
    EXPECT_EQ(list_->getSizeInPage(), 600);
    list_->initListWithPageMode({300, 100}, 300);  // only the low byte counts
    // 300 leaves 44 in the low byte, and 100 / 44 gives 2.
    EXPECT_EQ(list_->getSizeInPage(), 2);
}

/// Of hundreds of items in a scroll pane a few show.
TEST_F(BaseListTest, DrawsWhatTheScrollNodeShows) {
    struct Item : UIListItem {
        void setTouchSize(const engine::Size& size) override { setContentSize(size); }
        // Writes its tag instead of drawing, into the fixture's story, so told() lists the items
        // that one frame has drawn.
        void draw() override { drawn += std::to_string(getTag()) + " "; }
        explicit Item(std::string& all) : drawn(all) {}
        std::string& drawn;
    };
    const auto scroll = Ref<KXUIScrollNode>::adopt(new KXUIScrollNode(300, 100));
    scroll->addComponent(list_.get());
    stage_->addChild(scroll.get());
    list_->initList(300, 40);
    for (int i = 0; i < 30; ++i) list_->addLineNode(engine::autoreleased(new Item(story)));
    // One row more than the pane touches is drawn on each side, where there is one. At 410 the
    // pane reaches 510 and touches rows 10 to 12, so 9 to 13 are drawn.
    const struct {
        float top;
        const char* drawn;
    } kPlaces[] = {{0, "0 1 2 3 "}, {410, "9 10 11 12 13 "}, {1100, "26 27 28 29 "}};
    for (const auto& c : kPlaces) {
        scroll->setCameraAt(0, c.top, false);
        told();
        frames(1);
        EXPECT_EQ(told(), c.drawn) << c.top;
    }
    list_->setGridMode({100, 40}, {}, 3);
    // The grid makes the list shorter, so first its height and then the bounds of the scroll node
    // are worked out anew, before the camera moves.
    list_->coutContentHeight();
    scroll->resetBounds();
    scroll->setCameraAt(0, 130, false);
    told();
    frames(1);
    // The pane from 130 to 230 touches grid rows 3 to 5. With one more on each side, rows 2 to 6
    // of 3 items are drawn, 6 to 20.
    EXPECT_EQ(told(), "6 7 8 9 10 11 12 13 14 15 16 17 18 19 20 ");
}

TEST_F(BaseListTest, AListenerMayCloseThePanel) {
    struct Closing final : SelectedListner {
        void itemSelected(UIListItem* item) override {
            kept = item;
            // Takes the list off the stage while its own call to the listener is still running.
            item->getParent()->removeFromParent();
        }
        Ref<UIListItem> kept;
    } closing;
    list_->initList(300, 40);
    list_->addListner(&closing);
    fill(3);
    // The test gives up its hold, so the removal in the listener can be what ends the list.
    list_ = nullptr;
    tap({50, 60});
    ASSERT_TRUE(closing.kept);
    // Lets go of what the pool still holds. The item lives on through `kept`, and selecting it
    // must work without a list.
    engine::AutoreleasePool::drainInnermost();
    closing.kept->setSelected(true, false);  // its list has gone
}

}  // namespace

/*
 * Turns the pages of a list that holds a few pages at a time and asks its owner for the others.
 * The owner answers within the call: it empties the list, adds the things of the asked pages and
 * reports them, or stays silent to play a lost answer. Each item carries the number of its thing,
 * so expectPage() can tell the right items from others in the same places. The log of asked start
 * pages shows when the buffer was left.
 */
#include "Classes/ui/list/ui_buffer_list.h"

#include "tests/classes/ui/list/list_test.h"

namespace {

using engine::Ref;

/// Has 23 things in pages of 5, and answers for a list at once.
struct Owner final : PageRequest {
    void requestPage(int sizeInPage, int bufPageSize, int startPage) override {
        asked += std::to_string(startPage) + " ";
        if (silent) return;
        list->removeAll();
        const int first = startPage * sizeInPage;
        // The last pages may be short: from page 4 on there are 23 - 20 = 3 things, however many
        // pages the buffer takes.
        const int count = std::min(sizeInPage * bufPageSize, kThings - first);
        for (int i = 0; i < count; ++i) {
            UIListBaseItem* const item = UIListBaseItem::getListItem(nullptr, {}, false);
            item->setUserData(reinterpret_cast<void*>(static_cast<std::intptr_t>(first + i)));
            list->addLineNode(item);
        }
        // Comes last, when the items it counts are in the list.
        list->onRequestSuccess(count, startPage, 5, false);
    }
    static constexpr int kThings = 23;
    Ref<UIBufferList> list = UIBufferList::node();
    std::string asked;
    bool silent = false;
};

class BufferListTest : public ListTest {
  protected:
    void open(int bufPageSize, int startPage = 0) {
        owner_.list = UIBufferList::node();
        owner_.list->initPageBufferList({300, 200}, 40, 5, bufPageSize, &owner_);
        owner_.requestPage(5, bufPageSize, startPage);
        // The first request was made here and not by the list, so it must not show in the log.
        owner_.asked.clear();
    }
    /// The things that the page must show.
    void expectPage(int page) const {
        const UIBufferList& list = *owner_.list;
        ASSERT_EQ(list.getPageIndex(), page);
        ASSERT_EQ(list.getChildrenCount(), page == 4 ? 3u : 5u) << page;
        for (int i = 0; i < static_cast<int>(list.getChildrenCount()); ++i)
            ASSERT_EQ(reinterpret_cast<std::intptr_t>(list.getChildByTag(i)->getUserData()), 5 * page + i);
    }
    Owner owner_;
};

TEST_F(BufferListTest, TurnsPagesThroughTheWholeListAndBack) {
    // The asked page is the first of a block of bufPageSize pages. With blocks of 2, going back
    // from page 4 to 3 asks for 2, which brings pages 2 and 3. A buffer of 9 pages has room for 45
    // things and holds all 23 from the start.
    const struct {
        int bufPageSize;
        const char* asked;
    } kBuffers[] = {{1, "1 2 3 4 3 2 1 0 "}, {2, "2 4 2 0 "}, {3, "3 0 "}, {9, ""}};
    for (const auto& c : kBuffers) {
        open(c.bufPageSize);
        // The turn runs after the check, so the fifth one is tried on the last page and must
        // change nothing, as the next loop starts by expecting page 4. The same goes for the way
        // back and page 0.
        for (int page = 0; page < 5; owner_.list->nextPage(false), ++page) expectPage(page);
        for (int page = 4; page >= 0; owner_.list->prePage(false), --page) expectPage(page);
        expectPage(0);
        EXPECT_EQ(owner_.asked, c.asked) << c.bufPageSize;
    }
}

TEST_F(BufferListTest, StaysWhenNoAnswerComesAndAsksAgain) {
    open(2);
    owner_.silent = true;
    EXPECT_TRUE(owner_.list->nextPage(true));
    EXPECT_EQ(owner_.list->getSelectedIndex(), 5);
    // Page 2 lies outside the buffer of pages 0 and 1, so it is asked for, and without an answer
    // page 1 stays.
    EXPECT_FALSE(owner_.list->nextPage(true));
    expectPage(1);
    owner_.silent = false;
    // False again, although the answer comes within the call: the page has turned by the answer,
    // not from the buffer.
    EXPECT_FALSE(owner_.list->nextPage(true));
    expectPage(2);
    EXPECT_EQ(owner_.asked, "2 2 ");
}

TEST_F(BufferListTest, IndicesCountOverTheWholeList) {
    open(2, 2);
    expectPage(2);
    UIBufferList& list = *owner_.list;
    EXPECT_EQ(list.getListLen(), -1);
    EXPECT_EQ(list.getListLenInBufPage(), 10);
    // The buffer holds items 10 to 19, so 12 is the third of them, 2. Without clamp, 9 and 20 lie
    // outside and leave the selection alone; with it, 3 goes to the first and 22 to the last.
    const struct {
        int index;
        bool clamp;
        int selected;  // of those it holds
    } kSelections[] = {{12, false, 2}, {9, false, 2}, {20, false, 2}, {3, true, 0}, {22, true, 9}, {10, false, 0}};
    for (const auto& c : kSelections) {
        list.setSelect(c.index, c.clamp);
        EXPECT_EQ(list.getSelectedIndex(), c.selected) << c.index;
    }
}

TEST_F(BufferListTest, ReadsOnWhereAnItemHasGone) {
    open(1, 4);
    owner_.silent = true;
    UIBufferList& list = *owner_.list;
    EXPECT_FALSE(list.removeLineNode(19));
    // After the first 20 has gone, thing 21 moves up to index 20, since the silent owner doesn't
    // refill the list. Each removal asks for page 4 again, and the one that empties it asks for
    // page 3.
    EXPECT_TRUE(list.removeLineNode(22) && list.removeLineNode(20) && list.removeLineNode(20));
    EXPECT_EQ(owner_.asked, "4 4 3 ");
    owner_.silent = false;
    owner_.requestPage(5, 1, 3);
    expectPage(3);
}

}  // namespace

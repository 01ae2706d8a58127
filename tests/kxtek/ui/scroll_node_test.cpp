/*
 * Drives a KXUIScrollNode with a simulated finger and checks where its window stands and who hears
 * of it. Rows, delegate and completion callback all write into one story, which told() hands out
 * and empties, so the order of events can be compared as text. Touches act at once, while gliding,
 * springing back and page turns need frames() to go on. ScrollTest covers the free list, and
 * PagedTest runs the same list in pages.
 */
#include "kxtek/ui/scroll_node.h"

#include <cmath>
#include <functional>

#include "engine/base/message_box.h"
#include "kxtek/ui/panel_container.h"
#include "tests/kxtek/ui/ui_test.h"

namespace {

using engine::autoreleased;
using engine::Ref;

std::string story;

struct Row : UIBaseComponent {
    Row(u16 width, u16 height) : UIBaseComponent(width, height) { setEnable(true, 0, false); }
    void onTouchBegan(const UETouchEvent*) override { story += "down "; }
    void onTouchEnded(const UETouchEvent*) override {
        story += "up ";
        // This comes last because the callback may take the row off its list, after which the row
        // must not be used.
        if (onUp) onUp();
    }
    void on_ccTouchForceCancel() override { story += "cancel "; }
    void onStopDragDrop(UIBaseComponent*) override { story += "dropped "; }
    void draw() override { ++drawn; }
    std::function<void()> onUp;
    int drawn = 0;
};

/// A list of 200 by 300 at the top left, with `kRows` rows of 50.
class ScrollTest : public UITest, public UIScrollNodeDelegate, public engine::Object {
  protected:
    static constexpr int kRows = 40;

    ScrollTest() {
        story.clear();
        // The rows lie edge to edge from 0 to 2000, so in a window of 300 the top can go down to
        // 1700.
        for (int i = 0; i < kRows; ++i) {
            Row* const row = autoreleased(new Row(200, 50));
            row->setPosition(0, static_cast<float>(50 * i));
            rows_.emplace_back(row);
            list_->addComponent(row);
        }
        list_->setHorizontalScroll(false);
        list_->setDelegate(this);
        list_->setCompleteFunc(this, &ScrollTest::onComplete);
        stage_->addChild(list_.get());
        frames(1);
    }
    // The fixture is its own list's delegate, and the stage may hold the list a little longer than
    // the fixture lives.
    ~ScrollTest() override { list_->setDelegate(nullptr); }

    void scrollNodeMove(KXUIScrollNode*) override { story += "scrolls "; }
    void scrollNodeMoveFinish(KXUIScrollNode*) override { story += "rests "; }
    // A non-null second argument marks a movement that code began; null is one that came from a
    // touch.
    void onComplete(engine::Node*, void* byProgram) { story += byProgram ? "program " : "hand "; }
    static std::string told() { return std::exchange(story, ""); }
    [[nodiscard]] float top() const { return list_->getWindowRect().y; }

    /// The finger rests at the end: only the way counts.
    void pull(KXPoint from, KXPoint to) {
        down(from);
        for (int i = 1; i <= 10; ++i) move(from + (to - from) * (static_cast<float>(i) / 10));
        up(to);
    }

    Ref<KXUIScrollNode> list_ = Ref<KXUIScrollNode>::adopt(new KXUIScrollNode(200, 300));
    std::vector<Ref<Row>> rows_;
};

TEST_F(ScrollTest, ATapIsTheRowsAndAPullIsTheLists) {
    down({50, 120});
    // 14 pixels are still a tap, so the row gets its up. In the second half 15 are a pull: the
    // list takes over and the row hears a cancel instead of an up.
    move({50, 106});
    up({50, 106});
    frames(3);
    EXPECT_EQ(told(), "down up ");
    EXPECT_EQ(top(), 0);

    down({50, 120});
    move({50, 105});
    EXPECT_EQ(told(), "down scrolls cancel ");
    EXPECT_EQ(top(), 0);  // no jump: it follows from here on
    move({50, 95});
    EXPECT_EQ(top(), 10);
    up({50, 95});
    EXPECT_EQ(told(), "");
}

TEST_F(ScrollTest, GlidesOnAfterAFlickUntilItRests) {
    down({50, 200});
    move({50, 180});
    move({50, 160});
    up({50, 160});
    EXPECT_EQ(top(), 20);
    // The last move, 20 pixels, becomes the speed, and each frame keeps nine tenths of it: the top
    // goes 20, 40, 58, 74.2 and so on.
    float expected = 20, speed = 20;
    for (int i = 0; i < 5; ++i, speed *= 0.9f) {
        frames(1);
        expected += speed;
        EXPECT_NEAR(top(), expected, 0.01f);
    }
    told();
    frames(100);
    // The steps add up to 20 / (1 - 0.9) = 200, so the limit is 220. The list rests a little
    // before it, once it has become slow, hence the tolerance of 2.
    EXPECT_NEAR(top(), 20 + 20 / (1 - 0.9f), 2);
    EXPECT_EQ(told(), "rests hand ");
    const float rest = top();
    frames(10);
    EXPECT_EQ(top(), rest);
}

TEST_F(ScrollTest, FollowsContentThatGetsShorter) {
    list_->setCameraAt(0, 1500, /*center=*/false);
    // Eight rows remain, 400 high, so the top can be 100 at most and the window is drawn up from
    // 1500.
    for (int i = 8; i < kRows; ++i) list_->removeComponent(rows_[i].get(), /*cleanup=*/true);
    frames(1);
    EXPECT_EQ(top(), 8 * 50 - 300);
}

TEST_F(ScrollTest, SpringsBackWithinItsEnds) {
    down({50, 20});
    // The first 20 pixels only begin the pull and move nothing; the next 100 show in full as -100.
    // Another 150 would make -250, but the list stops at -150.
    move({50, 40});
    move({50, 140});
    EXPECT_EQ(top(), -100);
    move({50, 290});
    EXPECT_EQ(top(), -150);  // half its height at most
    up({50, 290});
    frames(1);  // it glides, and finds that it is outside
    const float start = top();
    frames(1);
    // Outside its ends the list keeps three quarters of the overshoot in each frame.
    EXPECT_NEAR(top(), start * 3 / 4, 0.01f);
    frames(1);
    EXPECT_NEAR(top(), start * 9 / 16, 0.01f);
    told();
    tap({50, 20});  // a touch ends the movement at once
    EXPECT_EQ(top(), 0);
    // The old movement is finished before the row hears of the new touch, and the same touch still
    // counts as a tap.
    EXPECT_EQ(told(), "rests hand down up ");

    list_->setElasticity(false);
    pull({50, 20}, {50, 100});
    frames(2);
    EXPECT_EQ(top(), 0);
}

TEST_F(ScrollTest, DrawsOnlyTheRowsInItsWindow) {
    list_->setCameraAt(0, 510, false);
    // The frame run by the constructor has already drawn some rows.
    for (const auto& row : rows_) row->drawn = 0;
    frames(1);
    int drawn = 0;
    for (const auto& row : rows_) drawn += row->drawn;
    // The window reaches from 510 to 810, which touches the rows beginning at 500 up to 800: seven
    // of them.
    EXPECT_EQ(drawn, 7);
    EXPECT_EQ(list_->getRenderChildsNum(), 7);

    // A row that moves in is seen without anybody telling the list.
    rows_[0]->setPositionY(600);
    frames(1);
    EXPECT_EQ(list_->getRenderChildsNum(), 8);
    // With no height at 400 the row lies above the window. At a height of 110 it ends at 510, just
    // on the window's edge, and that already counts.
    rows_[0]->setContentSize({200, 0});
    rows_[0]->setPositionY(400);
    frames(1);
    EXPECT_EQ(list_->getRenderChildsNum(), 7);
    rows_[0]->setContentSize({200, 110});
    frames(1);
    EXPECT_EQ(list_->getRenderChildsNum(), 8);
    rows_[0]->removeFromParent();
    frames(1);
    EXPECT_EQ(list_->getRenderChildsNum(), 7);
}

TEST_F(ScrollTest, ItsRangeIsItsContentAndAtLeastItself) {
    EXPECT_EQ(list_->getLocalBounds(), KXRect(0, 0, 200, 2000));
    EXPECT_EQ(list_->getBottomEdge(), 1700);
    rows_[3]->setPosition(-20, -10);
    list_->resetBounds();
    // The moved row widens the range by 20 to the left and 10 upwards, while the other rows still
    // hold the far edges at 200 and 2000.
    EXPECT_EQ(list_->getLocalBounds(), KXRect(-20, -10, 220, 2010));
    list_->removeAllComponent(true);
    list_->resetBounds();
    EXPECT_EQ(list_->getLocalBounds(), KXRect(0, 0, 200, 300));
    // The used bounds tell what the items really cover, so an empty list has none, though its
    // range is still the window's size.
    EXPECT_EQ(list_->getUsedLocalBounds(), KXRect(0, 0, 0, 0));
    list_->setSize(100, 400);
    EXPECT_EQ(list_->getLocalBounds(), KXRect(0, 0, 100, 400));
    // Bounds set by hand stay as they are, even when an item larger than them is added.
    list_->getPanContainer()->setBounds({0, 0, 7, 7});
    list_->addComponent(rows_[0].get());
    EXPECT_EQ(list_->getLocalBounds(), KXRect(0, 0, 7, 7));
}

TEST_F(ScrollTest, TakesItemsThroughAddComponentAlone) {
    list_->addChild(autoreleased(new Row(10, 10)));
    frames(1);
    // addChild is answered with a message box and the item is not taken in. The box is closed here
    // so that it doesn't stay open for later tests.
    EXPECT_EQ(engine::openMessageBoxes().size(), 1u);
    engine::closeMessageBox();
    EXPECT_EQ(list_->getChildrenCount(), 1u);
}

/// A tap on a row often fills the list anew.
TEST_F(ScrollTest, ARowMayEmptyItsListAndAPanelMayClose) {
    Row* const button = autoreleased(new Row(50, 50));
    rows_[1]->addChild(button);
    button->onUp = [this] {
        list_->removeAllComponent(true);
        story += "emptied ";
    };
    // The test lets go of its rows, so that emptying the list can really destroy the one whose
    // button is being touched.
    rows_.clear();
    frames(1);
    tap({10, 70});
    EXPECT_EQ(told(), "down up emptied ");

    Row* const row = autoreleased(new Row(200, 50));
    row->onUp = [this] { list_->removeFromParent(); };
    list_->addComponent(row);
    frames(1);
    tap({10, 20});
    frames(1);
    EXPECT_EQ(list_->getParent(), nullptr);
}

TEST_F(ScrollTest, ALostTouchLetsTheRowGoAndSpringsBack) {
    down({50, 20});
    // Losing the touch is a cancel for the row, not an up. The second time the list has been
    // pulled 100 beyond its end and must find its way back without a release.
    touches_.on_ccFreeAllTouch();
    EXPECT_EQ(told(), "down cancel ");
    down({50, 20});
    move({50, 40});
    move({50, 140});
    touches_.on_ccFreeAllTouch();
    frames(60);
    EXPECT_EQ(top(), 0);
}

TEST_F(ScrollTest, ARowThatIsHeldCanBeCarriedAway) {
    rows_[0]->setEnableDragDrop(true, 1, true);
    down({50, 20});
    // The finger rests for 0.8 seconds, and the held row becomes the dragged object. From then on
    // the moves are the drag's, so the list stays at 0 and the row hears neither cancel nor up.
    frames(8, 0.1f);
    EXPECT_EQ(stage_->getDraggedObject(), rows_[0].get());
    move({400, 250});
    frames(1);
    EXPECT_EQ(top(), 0);
    up({400, 250});
    EXPECT_EQ(told(), "down dropped ");
    EXPECT_EQ(stage_->getDraggedObject(), nullptr);
}

/// Pages as large as the window, 300 high; 2000 make seven of them.
class PagedTest : public ScrollTest {
  protected:
    PagedTest() { list_->setViewPortAlignPage(true); }
    bool canScrollNodeMove(KXUIScrollNode*, float, float) override { return allowed_; }
    // Goes to the page without an animation and forgets what was told on the way, so a test starts
    // with an empty story.
    void showPage(short page) {
        list_->setPageIndex(2, page, false);
        frames(2);
        told();
    }
    bool allowed_ = true;
};

TEST_F(PagedTest, AReleaseGoesToAPage) {
    const struct {
        const char* what;
        bool byDistance;
        float way;   // of the finger, upwards
        float last;  // the part of it in the last move: the speed
        float top;
    } kCases[] = {
        {"a slow pull snaps back", false, 130, 5, 300},
        {"or to the nearest page", false, 180, 5, 600},
        {"a flick turns", false, 80, 60, 600},
        {"back too", false, -80, -60, 0},
        {"a pull of some length turns", true, 130, 5, 600},
        {"back too", true, -130, -5, 0},
        {"a shorter one doesn't", true, 90, 5, 300},
    };
    for (const auto& c : kCases) {
        // Starting from the page at 300 leaves one to turn to in both directions.
        showPage(1);
        list_->setPageViewAttribute(c.byDistance, false, 100);
        const float sign = c.way < 0 ? -1 : 1;
        down({50, 200});
        // These 15 pixels begin the pull and don't move the list. A way of 130 thus brings the top
        // to 300 + 115 = 415, nearer to 300, and one of 180 to 465, nearer to 600. The flick gets
        // only to 365, but its last move of 60 turns the page.
        move({50, 200 - 15 * sign});
        move({50, 200 - c.way + c.last});
        move({50, 200 - c.way});
        up({50, 200 - c.way});
        frames(60);
        EXPECT_EQ(top(), c.top) << c.what;
        EXPECT_EQ(list_->getPageIndex(2), static_cast<int>(c.top) / 300);
    }
}

TEST_F(PagedTest, APullTurnsThePageBeforeItsEndAndOnlyOne) {
    list_->setPageViewAttribute(true, true, 100);
    // Steps of 10 cross the distance of 100 slowly and go on pulling after it, steps of 145 jump
    // over it in a single move. Either way just one page is turned.
    for (const float step : {10.0f, 145.0f}) {
        showPage(0);
        down({50, 290});
        for (float y = 290 - step; y >= 0; y -= step) move({50, y});
        up({50, 0});
        frames(60);
        EXPECT_EQ(top(), 300) << step;
        EXPECT_TRUE(told().ends_with("rests hand ")) << step;
    }
}

TEST_F(PagedTest, ADelegateMayForbidTheWay) {
    // The list still follows the finger, but after the release it goes to no page: it stays where
    // it was left and tells of no rest.
    allowed_ = false;
    pull({50, 200}, {50, 100});
    const float left = top();
    EXPECT_GT(left, 0);
    told();
    frames(30);
    EXPECT_EQ(top(), left);
    EXPECT_EQ(told(), "");
}

/// 2000 high: the last page shows 200 of it.
TEST_F(PagedTest, StaysOnItsPageWhenTheListIsFilledAnewAndGoesToTheLastOneThatIsLeft) {
    for (const bool elastic : {true, false}) {
        list_->setElasticity(elastic);
        showPage(6);
        // The last page begins at 1800, beyond the 1700 where a list without pages would end.
        // Setting the camera to where it already is must not pull it back there.
        list_->setCameraAt(0, top(), /*center=*/false);
        frames(3);
        EXPECT_EQ(top(), 1800) << elastic;
    }
    for (int i = 8; i < kRows; ++i) list_->removeComponent(rows_[i].get(), /*cleanup=*/true);
    frames(1);
    // With 400 left there are two pages, and the second begins at 300 although only 100 of it are
    // filled.
    EXPECT_EQ(top(), 300);
}

TEST_F(PagedTest, CodeTurnsPagesWithinTheContent) {
    EXPECT_EQ(list_->getMaxPageNum(2), 7);
    // There is no page before the first, so nothing moves and nothing is told.
    list_->setPrePage(2, false);
    frames(2);
    EXPECT_EQ(told(), "");
    list_->setNextPage(2, true);
    // The index names the target as soon as the turn begins, and a request made during the turn is
    // ignored.
    EXPECT_EQ(list_->getPageIndex(2), 1);
    list_->setPageIndex(2, 5, false);  // it is still moving
    frames(60);
    EXPECT_EQ(top(), 300);
    EXPECT_EQ(told(), "rests program ");

    const struct {
        short page;
        float top;
    } kCases[] = {{6, 1800}, {50, 1800}, {-3, 0}};
    // Pages beyond either end are brought back to the last or the first one.
    for (const auto& c : kCases) {
        showPage(c.page);
        EXPECT_EQ(top(), c.top) << c.page;
    }
    // Given a component, the list looks for the page it lies on: 1000 / 300 is 3, which begins at
    // 900.
    EXPECT_EQ(list_->setPageIndex(rows_[20].get(), false), 3);  // at 1000
    frames(2);
    EXPECT_EQ(top(), 900);
}

}  // namespace

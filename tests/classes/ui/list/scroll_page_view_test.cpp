/*
 * Pulls a scrolling list past its edges and checks when it asks for another page, how the new page
 * slides in and where each list comes to rest. The fixture opens a surface, wraps its scroll panel
 * and listens to the view, writing each event into a story that told() returns and empties. A turn
 * takes two steps: the test fills getNextPageView() with rows, then NextPage() swaps the two
 * lists. The frames that follow carry the slide and the wait for an answer, so their number and
 * length matter in each test.
 */
#include "Classes/ui/list/scroll_page_view.h"

#include <cmath>

#include "VarskMobileCom/Ui/ui_edit/scroll_pan.h"
#include "tests/ui/ui_edit/surface_test.h"

namespace {

using engine::Ref;

/// A pane of 300 x 200 at the top left, with rows of 100.
class ScrollPageViewTest : public SurfaceTest, public ScrollPageListener {
  protected:
    // surface_ is a member with its own initialiser, so it stands before this body looks up the
    // panel by name.
    ScrollPageViewTest() {
        ScrollPageView* const view = ScrollPageView::create(surface_->getScrollPanel("list"));
        view->SetPageListener(this);
        view_ = view;
        fill(*view->getCurrencyPageView());
        // The signs for more pages hang on the first and the last row, so the rows go in before
        // the directions are set.
        view->SetScrollDirection(true, true);
        frames(1);
    }
    void OnPageEvent(ScrollPageView*, std::string event) override { story_ += event + " "; }
    void UpdateUIState() override { story_ += "done "; }
    std::string told() { return std::exchange(story_, ""); }

    static void fill(UIScrollNodeExt& list, int rows = 4) {
        list.resetPageButton();
        list.removeAllComponent(true);
        for (int i = 0; i < rows; ++i) {
            auto* const row = engine::autoreleased(new UIBaseComponent(300, 100));
            row->setPosition(0, 100.0f * static_cast<float>(i));
            list.addComponent(row);
        }
        // Back to the top without a glide. Four rows of 100 in a pane of 200 leave tops from 0 to
        // 200.
        list.setCameraAt(0, 0, false);
    }
    /// The first 20 points only begin the scrolling. The finger rests before it leaves: the list doesn't glide.
    void pull(float way) {
        down({100, 100});
        // For a way of 61 the finger stops at 20, 60.94 and 61, so the last move is tiny.
        for (const float part : {std::copysign(20.0f, way), way * 0.999f, way}) move({100, 100 + part});
        up({100, 100 + way});
    }
    [[nodiscard]] float top() const { return view_->getCurrencyPageView()->getWindowRect().y; }

    Ref<TopUIEditNode> surface_ =
        open("<UERoot" + kOn + "uiAnchor='TOP_LEFT' width='300' height='200'><childs><UEScrollPan name='list'" + kOn +
             "width='300' height='200' EnableScrollV='true' EnableElasticity='true'/></childs></UERoot>");
    ScrollPageView* view_ = nullptr;
    std::string story_;
};

TEST_F(ScrollPageViewTest, APullOfMoreThanAFifthAsksForAPage) {
    // A fifth of the pane is 40. At the top a pull of 60 less the first 20 leaves exactly 40,
    // which isn't enough, while 61 leaves 41 and asks. At the end a pull of 41 asks, though the
    // list has moved by 21. A list that has asked waits 40 beyond its edge, at -40 or 240; one
    // that may not turn that way goes back.
    const struct {
        float way;  // of the finger, down the screen
        bool canPageUp, canPageDown;
        float from;  // where the list was
        const char* told;
        float rests;
    } kPulls[] = {
        {60, true, true, 0, "", 0},      {61, true, true, 0, "PageUp ", -40},      {61, false, true, 0, "", 0},
        {-41, true, true, 0, "", 21},    {-41, true, true, 200, "PageDown ", 240}, {-41, true, false, 200, "", 200},
        {-40, true, true, 200, "", 200},
    };
    for (const auto& c : kPulls) {
        view_->getCurrencyPageView()->setCameraAt(0, c.from, false);
        view_->SetScrollDirection(c.canPageUp, c.canPageDown);
        pull(c.way);
        frames(40);
        EXPECT_EQ(told(), c.told) << c.way << " from " << c.from;
        EXPECT_NEAR(top(), c.rests, 0.1f) << c.way << " from " << c.from;
        // Eleven seconds outlast the wait for an answer, so a request of this case can't hold up
        // the next one.
        frames(11, 1);
    }
}

TEST_F(ScrollPageViewTest, ThePageSlidesIn) {
    for (const bool forward : {true, false}) {
        // The first round pulls from the top into the list, which scrolls it by 60 and asks for
        // nothing: NextPage() must work without a request too.
        pull(forward ? -80 : 80);
        UIScrollNodeExt* const former = view_->getCurrencyPageView();
        UIScrollNodeExt* const next = view_->getNextPageView();
        fill(*next, 3);
        EXPECT_TRUE(view_->NextPage(forward));
        view_->SetScrollDirection(true, true);
        // The two lists change roles at once, before the slide has run.
        EXPECT_EQ(view_->getCurrencyPageView(), next);
        EXPECT_EQ(view_->getNextPageView(), former);
        frames(15);
        told();
        // A pull during the slide must neither ask for a page nor shift the list that is coming
        // in.
        pull(90);
        frames(2);
        EXPECT_EQ(told(), "") << "it still moves";
        frames(20);
        EXPECT_EQ(told(), "done ");
        EXPECT_FALSE(former->getParent()->isVisible());
        EXPECT_TRUE(next->getParent()->isVisible());
        EXPECT_EQ(next->getParent()->getPosition(), engine::Point());
        // Forwards a page opens at its top, backwards at its end: 3 rows of 100 less the pane of
        // 200 give 100.
        EXPECT_EQ(top(), forward ? 0 : 100);
    }
}

TEST_F(ScrollPageViewTest, ALostAnswerGivesTheListBack) {
    pull(80);
    frames(9, 1);
    // The first request is 9 seconds old and still open, so this pull asks for nothing more and
    // the list stays at -40. Two more seconds end the wait.
    pull(80);
    EXPECT_EQ(told(), "PageUp ");
    EXPECT_EQ(top(), -40);
    frames(2, 1);
    frames(40);
    EXPECT_EQ(top(), 0);
    pull(80);
    EXPECT_EQ(told(), "PageUp ");
    view_->NextPage(true);
    frames(2);
    frames(1, 1);
    EXPECT_EQ(told(), "done ");
    // Longer than the wait for an answer: a request that NextPage() has met must not run out later
    // and move the list.
    frames(11, 1);
    EXPECT_EQ(told(), "") << "the page has come";
}

TEST_F(ScrollPageViewTest, WithGoTopItStaysWhereTheFingerLeftIt) {
    view_->setGoTop(true);
    view_->setIsAnim(false);
    pull(90);
    // The finger's 70 points past the edge are cut to a third of the pane, 66.7. Without setGoTop
    // the list would come to rest at -40.
    EXPECT_FLOAT_EQ(top(), -200.0f / 3);
    fill(*view_->getNextPageView());
    view_->NextPage(false);
    frames(2);
    EXPECT_EQ(told(), "PageUp done ");
    EXPECT_EQ(view_->getCurrencyPageView()->getParent()->getPosition(), engine::Point());
}

/// They turn on the first item and on the last one.
TEST_F(ScrollPageViewTest, SignsTellOfMorePages) {
    const auto& rows = view_->getCurrencyPageView()->getComponents();
    // The second round shows that setting the directions again doesn't add a second sign to a row.
    for (int time = 0; time < 2; ++time) {
        EXPECT_EQ(rows.front()->getChildrenCount(), 1u);
        EXPECT_EQ(rows.back()->getChildrenCount(), 1u);
        view_->SetScrollDirection(true, true);
    }
    // A single row is both the first and the last, so it could get both signs. With page down
    // switched off it gets one, in the middle of its width of 300.
    fill(*view_->getNextPageView(), 1);
    view_->NextPage(true);
    view_->SetScrollDirection(true, false);
    const engine::Node& only = *view_->getCurrencyPageView()->getComponents().front();
    ASSERT_EQ(only.getChildrenCount(), 1u);
    EXPECT_EQ(only.getChildren().front()->getPosition(), (engine::Point{150, -20}));
}

/// Only what stands in a panel can be replaced there.
TEST_F(ScrollPageViewTest, NeedsAPaneInAPanel) {
    EXPECT_FALSE(ScrollPageView::create(nullptr));
    const auto pane = Ref<UIEScrollPan>::adopt(new UIEScrollPanExt);
    // The pane has a parent now, but the stage is no panel.
    stage_->addChild(pane.get());
    EXPECT_FALSE(ScrollPageView::create(pane.get()));
}

}  // namespace

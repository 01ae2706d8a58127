/*
 * Drives a scrolling list with touches and checks what its listener hears, how its page buttons
 * behave and how the middle page is enlarged. One Owner serves as touch listener and as target of
 * the button callbacks, and appends everything to a single string. told() hands that string over
 * and empties it, so each check covers only what came since the last one.
 */
#include "VarskMobileCom/Ui/ui_edit/scroll_node_ext.h"

#include "tests/kxtek/ui/ui_test.h"

namespace {

using engine::autoreleased;
using engine::Ref;

struct Owner : engine::Object, UIScrollViewExtListener {
    // The callback receives the list itself. With `clears` set it removes the page buttons while
    // the list is still handling the tap on one of them.
    void former(engine::Node* list) {
        story += "former ";
        if (clears) static_cast<UIScrollNodeExt*>(list)->resetPageButton();
    }
    void next(engine::Node*) { story += "next "; }
    void scrollViewOnTouchBegan(UIScrollNodeExt*) override { story += "began "; }
    void scrollViewOnTouchMoved(UIScrollNodeExt*, const KXPoint& way) override { hear("moved", way); }
    void scrollViewOnTouchEnded(UIScrollNodeExt*, const KXPoint& way) override { hear("ended", way); }
    void hear(const char* what, const KXPoint& way) {
        story += what + std::to_string(static_cast<int>(way.x)) + "," + std::to_string(static_cast<int>(way.y)) + " ";
    }
    std::string story;
    bool clears = false;
};

/// A list of 300 x 300 at (100, 100).
class ScrollNodeExtTest : public UITest {
  protected:
    ScrollNodeExtTest() {
        list_->setPosition(100, 100);
        stage_->addChild(list_.get());
    }
    UIBaseComponent* add(KXPoint place, u16 width, u16 height) {
        auto* const item = autoreleased(new UIBaseComponent(width, height));
        item->setPosition(place);
        item->setEnable(true, 0, false);
        list_->addComponent(item);
        return item;
    }
    std::string told() { return std::exchange(owner_->story, ""); }

    Ref<Owner> owner_ = Ref<Owner>::adopt(new Owner);
    Ref<UIScrollNodeExt> list_ = Ref<UIScrollNodeExt>::adopt(new UIScrollNodeExt(300, 300));
};

TEST_F(ScrollNodeExtTest, TheListenerHearsTheWholeWay) {
    list_->setTouchListener(owner_.get());
    // At 900 high the item is three times the list's height, so there is something to scroll.
    add({0, 0}, 300, 900);
    down({200, 200});
    move({200, 190});
    move({203, 170});
    up({203, 170});
    // Ways are measured from where the finger went down, not from the previous move: (203, 170)
    // less (200, 200) is 3,-30.
    EXPECT_EQ(told(), "began moved0,-10 moved3,-30 ended3,-30 ");
}

TEST_F(ScrollNodeExtTest, PageButtonsCallTheirOwner) {
    list_->setBeginButton("former", 0);
    EXPECT_FALSE(list_->getBeginButton()) << "it would call nobody";
    list_->setPageButtonCallBack(owner_.get(), &Owner::former, &Owner::next);
    const UIBaseComponent* const before = add({0, 60}, 300, 40);
    list_->setBeginButton("former", 0);
    const UIBaseComponent* const after = add({0, 60}, 300, 40);
    list_->setEndButton("next", 200);
    // The item added before the begin button keeps its place, and the one added after it is moved
    // down by 50, from 60 to 110.
    EXPECT_EQ(before->getPositionY(), 60);
    EXPECT_EQ(after->getPositionY(), 110);

    tap({200, 120});
    EXPECT_EQ(told(), "former ");
    tap({200, 320});
    EXPECT_EQ(told(), "next ");
    // The list starts at y 100, so this tap is at 130 inside it. That hits the item at 110 to 150
    // and neither button.
    tap({200, 230});
    EXPECT_EQ(told(), "");
    owner_->clears = true;
    tap({200, 120});
    EXPECT_EQ(told(), "former ");
    EXPECT_FALSE(list_->getBeginButton() || list_->getEndButton());
    // Both items are still there, and the buttons don't count as components.
    EXPECT_EQ(list_->getComponentCount(), 2u);
}

/// Pages of 100 in a window of 300; the one in the middle is drawn half as large again.
TEST_F(ScrollNodeExtTest, ThePresentPageIsLarger) {
    struct Page : UIBaseComponent {
        explicit Page(float x) : UIBaseComponent(100, 100) { setPosition(x, 0); }
        // Notes place and scale at the moment of drawing. The list changes them for the visit
        // only; the checks after the frame find the old values again.
        void visit() override { drawn = {getPositionX(), getScaleX()}; }
        KXPoint drawn;
    };
    list_->setVerticalScroll(false);
    list_->setViewPortAlignPage(true);
    list_->setPageViewRect({75, 0, 150, 100}, 1.5f);
    // Enlarged pages push their neighbours without gaps. The page at 75 is drawn at 25 with scale
    // 1.25, so it ends at 25 + 125 = 150, just where the page at 175 begins. The one at 125 fills
    // the view exactly, from 75 to 225.
    const struct {
        float place;
        KXPoint drawn;  // where, and how large
    } kPages[] = {{0, {-50, 1}},       {75, {25, 1.25f}}, {125, {75, 1.5f}},
                  {175, {150, 1.25f}}, {225, {225, 1}},   {240, {240, 1}}};
    for (const auto& c : kPages) {
        const auto page = Ref<Page>::adopt(new Page(c.place));
        list_->addComponent(page.get());
        frames(1);
        EXPECT_EQ(page->drawn, c.drawn) << c.place;
        EXPECT_EQ(page->getPositionX(), c.place);
        EXPECT_EQ(page->getScaleX(), 1);
    }
}

}  // namespace

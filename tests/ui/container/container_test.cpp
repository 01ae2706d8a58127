/*
 * Drives KXUIContainer with simulated fingers and checks where its children end up and which
 * callbacks are told. The fixture's container covers 100 to 300 on both axes of the stage, and its
 * slots fill just the left half, so a touch at x 150 meets a slot and one at x 250 the container
 * itself. The position of the first slot stands for the scroll offset, which runs from 0 down to
 * the container's height minus that of the content. Callbacks write into one string, so their
 * number and order can be compared at once.
 */
#include "VarskMobileCom/Ui/container/container.h"

#include "tests/kxtek/ui/ui_test.h"

namespace {

using engine::Ref;

// Takes touches itself and counts those that end on it, which shows whether a drag that began on a
// slot still counts as a tap.
struct Slot : UIComponent {
    Slot() : UIComponent(100, 100) { setEnable(true, 0, false); }
    void onTouchEnded(const UETouchEvent*) override { ++taps; }
    int taps = 0;
};

// Hears a container in both ways it can report a click, as a selector and as an ActionListener,
// with a different word for each.
struct Owner : engine::Object, ActionListener {
    void onSlot(engine::Object*) { story += "slot "; }
    void itemAction(UIComponent*, ActionEvent*) override { story += "action "; }
    std::string story;
};

/// A container of 200 x 200 at (100, 100), with a column of slots that is higher.
class ContainerTest : public UITest {
  protected:
    ContainerTest() {
        container_->initWithSize(200, 200);
        container_->setPosition(100, 100);
        stage_->addChild(container_.get());
    }
    // The mode is static and would otherwise stay on for the containers of later tests.
    ~ContainerTest() override { KXUIContainer::setMoveStaticOneMode(false); }

    void fill(int slots) {
        for (int i = 0; i < slots; ++i) {
            slots_.push_back(Ref<Slot>::adopt(new Slot));
            slots_.back()->setPosition(0, static_cast<float>(100 * i));
            container_->addChild(slots_.back().get());
        }
    }
    [[nodiscard]] engine::Point first() const { return slots_[0]->getPosition(); }
    // The stop halfway gives the container two moves, so the offset has to add up over several
    // steps.
    void drag(KXPoint from, KXPoint to) {
        down(from);
        move({(from.x + to.x) / 2, (from.y + to.y) / 2});
        move(to);
        up(to);
    }

    Ref<KXUIContainer> container_ = KXUIContainer::node();
    std::vector<Ref<Slot>> slots_;
    Ref<Owner> owner_ = Ref<Owner>::adopt(new Owner);
};

TEST_F(ContainerTest, InClickModeItIsAButton) {
    EXPECT_FALSE(touches_.isHoldingTouch(container_.get()));
    container_->setMoveType(uiContainerMoveClick, -130);
    container_->setAction("a", owner_.get());
    tap({150, 150});
    EXPECT_EQ(std::exchange(owner_->story, ""), "action ");
    // With a select handle set, the listener is no longer told: the tap adds "slot " and no
    // "action ". The drag after it ends at x 500, outside the container, and adds nothing.
    container_->setSelectHandle(owner_.get(), &Owner::onSlot);
    tap({150, 150});
    drag({150, 150}, {500, 150});
    EXPECT_EQ(owner_->story, "slot ");
}

TEST_F(ContainerTest, TheContentFollowsTheFingerAsFarAsThereIsContent) {
    // Four slots are 400 high in a container of 200, so there are 200 to scroll vertically. They
    // are 100 wide, which leaves nothing to scroll sideways; that is why x stays 0 even in the
    // free mode.
    fill(4);
    const struct {
        uiContainerMoveType type;
        engine::Point moved;  // by a drag of (-30, -50) between the slots, then by one of (900, 900)
        engine::Point back;
    } kTypes[] = {
        {uiContainerMoveVertical, {0, -50}, {0, 0}},
        {uiContainerMoveHorizontal, {0, 0}, {0, 0}},
        {uiContainerMoveFree, {0, -50}, {0, 0}},
    };
    for (const auto& c : kTypes) {
        container_->setMoveType(c.type, 0);
        drag({250, 250}, {220, 200});  // on the container itself
        EXPECT_EQ(first(), c.moved) << c.type;
        drag({150, 250}, {1050, 1150});  // on a slot
        EXPECT_EQ(first(), c.back) << c.type;
    }
    drag({250, 250}, {250, -900});
    EXPECT_EQ(first(), (engine::Point{0, -200}));
    EXPECT_EQ(container_->getMovePositionY(), -200);
    // The offset is relative to the present place: -200 + 30 = -170.
    container_->moveToOffetY(30);
    EXPECT_EQ(first().y, -170);
    container_->moveToEndY();
    EXPECT_EQ(first().y, -200);
}

/// The content goes as far as the finger, whoever holds the touch.
TEST_F(ContainerTest, AChildsTouchDragsToo) {
    fill(4);
    container_->setMoveType(uiContainerMoveVertical, 0);
    down({150, 250});
    EXPECT_TRUE(touches_.isHoldingTouch(slots_[1].get()));
    // The content has moved by -30, so slot 1 now covers 170 to 270 on the stage and the finger at
    // 220 is still on it.
    move({150, 220});
    EXPECT_EQ(first().y, -30);
    up({150, 220});
    EXPECT_EQ(slots_[1]->taps, 1) << "the slot went along with the finger";
    down({150, 150});
    // The container begins at y 100, so 90 is outside it, and the touch ends without a tap for
    // slot 0.
    move({150, 90});
    up({150, 90});
    EXPECT_EQ(slots_[0]->taps, 0) << "the finger left the container";
    frames(1);
    // The focus is cleared before counting, so that the two holds left are the test's own Ref and
    // the container's.
    stage_->setFocuse(nullptr);
    EXPECT_EQ(slots_[0]->retainCount(), 2u) << "nobody else holds a slot whose touch is over";
}

TEST_F(ContainerTest, HiddenChildrenAndPicturesBehindStayWhereTheyAre) {
    fill(4);
    container_->setMoveType(uiContainerMoveVertical, 0);
    const Ref<UIComponent> behind = UIComponent::node(200, 900);
    container_->addChild(behind.get(), -1, UIComponent::kBackgroundTag);
    // Three visible slots make 300, so the end is 200 - 300 = -100. Neither the hidden slot at 300
    // nor the background of 900 counts for the height, and neither moves along.
    slots_[3]->setVisible(false);
    drag({250, 250}, {250, -900});
    EXPECT_EQ(first().y, -100);
    EXPECT_EQ(slots_[3]->getPositionY(), 300);
    EXPECT_EQ(behind->getPositionY(), 0);
    EXPECT_EQ(container_->getMoveHeight(), 300);

    slots_[2]->setVisible(false);
    // Two slots make 200, exactly the height of the container, so the offset of -100 is out of
    // range and goes back to 0.
    container_->childMoveNotify();
    EXPECT_EQ(container_->getMovePositionY(), 0) << "less content is nearer to its end";
}

TEST_F(ContainerTest, MarginsAndDepthChangeTheEnds) {
    fill(1);
    container_->setMoveType(uiContainerMoveVertical, 0);
    const auto deep = Ref<Slot>::adopt(new Slot);
    // The lower edge of this grandchild is at 250 + 100 = 350. With the depth the container starts
    // with, just the slot of 100 counts and nothing scrolls; with depth 2 the end is 200 - 350 =
    // -150.
    deep->setPosition(0, 250);
    slots_[0]->addChild(deep.get());
    drag({250, 250}, {250, -900});
    EXPECT_EQ(first().y, 0);
    container_->setMoveNodeDepth(2);
    drag({250, 250}, {250, -900});
    EXPECT_EQ(first().y, -150);
    // The margin adds to the far end, -150 - 20 = -170, and the one set below moves the near end
    // from 0 to 10.
    container_->setMoveMaxYOffet(20);
    drag({250, 250}, {250, -900});
    EXPECT_EQ(first().y, -170);
    container_->setMoveMinYOffet(10);
    drag({250, 250}, {250, 900});
    EXPECT_EQ(first().y, 10);
}

/// A click frees the place, and so does the end of who holds the touch.
TEST_F(ContainerTest, OneAtATimeWhenAskedFor) {
    KXUIContainer::setMoveStaticOneMode(true);
    Ref<KXUIContainer> other = KXUIContainer::containerWithSize(100, 100);
    stage_->addChild(other.get());
    for (KXUIContainer* const container : {container_.get(), other.get()}) {
        container->setMoveType(uiContainerMoveClick, 0);
        container->setAction("a", owner_.get());
    }
    down({150, 150});
    // A second finger on the other container while the first is still down: it gets no click,
    // neither now nor when the first finger is lifted.
    down({50, 50}, 1);
    up({50, 50}, 1);
    EXPECT_EQ(owner_->story, "");
    up({150, 150});
    tap({50, 50});
    tap({150, 150});
    EXPECT_EQ(owner_->story, "action action action ");
    down({50, 50});
    other->removeFromParent();
    other = nullptr;
    // Removing the node and clearing the Ref may leave a hold in the pool. Once that is drained
    // the container ends in the middle of its touch, and the place must be free for the next
    // finger.
    engine::AutoreleasePool::drainInnermost();
    down({150, 150}, 1);
    up({150, 150}, 1);
    EXPECT_EQ(owner_->story, "action action action action ");
}

TEST_F(ContainerTest, TheColourLiesBehindTheChildren) {
    container_->setColor({0, 255, 0});
    container_->setOpacity(128);
    frames(1);
    // Green at opacity 128 over black gives 255 * 128 / 255 = 128. The second pixel, at x 90, is
    // left of the container and stays black.
    EXPECT_EQ(pixelAt(*picture(), 150, 150), (engine::Color4{0, 128, 0, 255}));
    EXPECT_EQ(pixelAt(*picture(), 90, 150), (engine::Color4{0, 0, 0, 255}));
}

}  // namespace

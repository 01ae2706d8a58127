/*
 * Presses, moves and lifts a finger on a single list item and checks which of its nodes shows and
 * who is told. The selection listener, the open handler and the action listener write into one
 * shared story, so its text also proves their order. The item stands outside a list, which is why
 * its tag is -1. A last test checks where the content lies for several anchors.
 */
#include "Classes/ui/list/ui_list_base_item.h"

#include "tests/classes/ui/list/list_test.h"

namespace {

using engine::Ref;

struct Target : engine::Object, ActionListener {
    // Holds a reference to the fixture's story, so calls of both kinds line up with the selections
    // there.
    explicit Target(std::string& told) : story(told) {}
    void open(engine::Object*) { story += "opened "; }
    void itemAction(UIComponent*, ActionEvent* event) override { story += event->action->toString() + " "; }
    std::string& story;
};

/// An item of 300 x 100 at (100, 100), with nodes for every state.
class ListItemTest : public ListTest {
  protected:
    ListItemTest() {
        item_->setSelectedNode(selected_.get(), false, 3, 4);
        item_->setEffectNode(pressed_.get());
        item_->setActiveHandle(target_.get(), &Target::open);
        item_->setAction("acted", target_.get());
        item_->addListner(this);
        item_->setTouchSize({300, 100});
        item_->setPosition(100, 100);
        item_->setEnable(true, 0, false);
        stage_->addChild(item_.get());
    }
    static Ref<engine::Node> picture() {
        const Ref<engine::Node> node = engine::Node::create();
        node->setContentSize({60, 20});
        return node;
    }
    // Each check expects one name: the pressed and the selected node take the place of the content
    // and don't lie over it.
    [[nodiscard]] std::string shown() const {
        std::string all;
        if (content_->isVisible()) all += "content ";
        if (selected_->isVisible()) all += "selected ";
        if (pressed_->isVisible()) all += "pressed ";
        return all;
    }

    // Declared before item_, whose initialiser already uses content_.
    const Ref<engine::Node> content_ = picture(), selected_ = picture(), pressed_ = picture();
    Ref<Target> target_ = Ref<Target>::adopt(new Target(story));
    Ref<UIListBaseItem> item_ = UIListBaseItem::getListItem(content_.get(), {0.5f, 0.5f}, false);
};

TEST_F(ListItemTest, ATapSelectsThenOpensThenActs) {
    EXPECT_EQ(shown(), "content ");
    down({200, 150});
    EXPECT_EQ(shown(), "pressed ");
    // 20 points away on both axes still counts as a press. Each axis is measured by itself, as the
    // straight distance would be 28.
    move({220, 130});
    EXPECT_EQ(shown(), "pressed ");
    up({220, 130});
    EXPECT_EQ(told(), "selected-1 opened acted ");
    EXPECT_EQ(shown(), "selected ");
    // The point where the finger left, counted from the item's corner: (220, 130) less (100, 100).
    EXPECT_EQ(item_->getItemTouchPoint(), (engine::Point{120, 30}));
    // The middle of the item, (150, 50), plus the offset of 3 and 4 given with the node.
    EXPECT_EQ(selected_->getPosition(), (engine::Point{153, 54}));

    tap({200, 150});
    EXPECT_EQ(told(), "selected-1 opened acted ") << "again";
    item_->setSelected(false, false);
    EXPECT_EQ(shown(), "content ");
}

TEST_F(ListItemTest, APressEndsAwayFromItsBegin) {
    // The limit is 20 points: 21 on either axis end the press, 20 don't.
    const struct {
        KXPoint to;
        const char* shown;
    } kMoves[] = {{{221, 150}, "content "}, {{200, 129}, "content "}, {{220, 150}, "pressed "}};
    for (const auto& c : kMoves) {
        down({200, 150});
        move(c.to);
        EXPECT_EQ(shown(), c.shown) << c.to.x << "," << c.to.y;
        // Ends the press in the third case too, with 49 points. Coming back to the start before
        // lifting must not bring it to life again.
        move({200, 101});
        up({200, 150});
        EXPECT_EQ(told(), "");
        EXPECT_EQ(shown(), "content ");
    }
    // The way is just 10 points, within the limit, but the item begins at 100 and the finger
    // leaves at 95.
    down({200, 105});
    up({200, 95});  // outside
    EXPECT_EQ(told() + shown(), "content ");
    item_->setSelected(true, false);
    down({200, 150});
    // Taking the touch away ends the press without a tap, and the item goes back to its selected
    // look, not to the content.
    touches_.releaseTouch(item_.get(), true);  // a list scrolls
    EXPECT_EQ(shown(), "selected ");
}

/// The middle of the content lies in the item's middle, its upper edge at the item's, and so on.
TEST_F(ListItemTest, ContentStandsAtItsShareOfTheItem) {
    for (const bool noFlip : {false, true}) {
        for (const float share : {0.0f, 0.25f, 0.5f, 1.0f}) {
            const Ref<engine::Node> content = picture();
            const Ref<UIListBaseItem> item = UIListBaseItem::getListItem(content.get(), {share, share}, noFlip);
            item->setTouchSize({300, 100});
            const engine::Rect box = content->boundingBox();
            // The share applies to the free room, 300 - 60 = 240 and 100 - 20 = 80. A share of
            // 0.25 puts x at 60 and y at 60, or y at 20 with noFlip.
            EXPECT_EQ(box.origin, (engine::Point{240 * share, 80 * (noFlip ? share : 1 - share)})) << share;
            EXPECT_EQ(box.size, (engine::Size{60, 20}));
        }
    }
}

}  // namespace

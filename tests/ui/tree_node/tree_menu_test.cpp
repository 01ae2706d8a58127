/*
 * Checks how a tree menu places its rows, folds its branches and picks the active row. Each test
 * starts with the rows a, b and c, where b is a folded branch of three. Taps go through the stage
 * like those of a player, while rows that activate append their name to the owner's story. The
 * expected places follow from rows of 40 with gaps of 5, so one row begins 45 after another. After
 * a direct change of fold state the tests call alignItemsVertically before they look at places.
 */
#include "VarskMobileCom/Ui/tree_node/tree_menu.h"

#include "tests/kxtek/ui/ui_test.h"

namespace {

using engine::Ref;

/// Rows of 200 x 40 in the upper left corner:
///     a
///     b      b1  b2  b3
///     c
class TreeMenuTest : public UITest {
  protected:
    struct Owner : engine::Object {
        void activated(engine::Object* item) { story += dynamic_cast<UITreeItem*>(item)->getName() + " "; }
        std::string story;
    };

    TreeMenuTest() {
        menu_ = UITreeMenu::menuWithItems({item("a"), item("b"), item("c")});
        items_["b"]->addTreeItems({item("b1"), item("b2"), item("b3")});
        stage_->addChild(menu_.get());
    }
    // Keeps a Ref to the row under its name, so tests can still ask a row that has left the menu.
    UITreeItem* item(const char* name) {
        UITreeItem* const item = UITreeItem::itemWithTarget(owner_.get(), &Owner::activated);
        item->setContentSize({200, 40});
        item->changeName(name);
        items_[name] = item;
        return item;
    }
    std::string told() { return std::exchange(owner_->story, ""); }
    std::string names(const UITreeItem* item) const { return item ? item->getName() : "none"; }

    Ref<Owner> owner_ = Ref<Owner>::adopt(new Owner);
    std::map<std::string, Ref<UITreeItem>> items_;
    Ref<UITreeMenu> menu_;
};

TEST_F(TreeMenuTest, ABranchFoldsAndUnfoldsUnderTheFinger) {
    // World coordinates have y up on a stage 640 high, so this turns them into the distance from
    // the upper edge.
    const auto top = [&](const char* name) { return 640 - items_[name]->convertToWorldSpace({}).y; };
    EXPECT_EQ(top("c"), 90);
    EXPECT_FALSE(items_["b1"]->isVisible());
    tap({100, 60});
    EXPECT_TRUE(items_["b"]->getIsUnFold());
    // Children are indented by 20 and b1 takes the place c had, 90 from the top. With b2 at 135
    // and b3 at 180, c moves to 225 and the menu becomes 225 + 40 = 265 high.
    EXPECT_EQ(items_["b1"]->convertToWorldSpace({}), (engine::Point{20, 640 - 90}));
    EXPECT_EQ(top("b3"), 180);
    EXPECT_EQ(top("c"), 225);
    EXPECT_EQ(menu_->getContentSize().height, 265);
    EXPECT_EQ(items_["b2"]->getItemIndex(), 2);
    EXPECT_EQ(items_["b2"]->getDepth(), 2);
    tap({100, 60});
    EXPECT_EQ(top("c"), 90);
    // The count covers what is unfolded, so a folded branch has 0 although its rows still exist.
    EXPECT_EQ(items_["b"]->getChildItemsCount(), 0);
    EXPECT_EQ(told(), "");
}

TEST_F(TreeMenuTest, RowsOfAnyHeightStandBelowEachOther) {
    items_["b1"]->setContentSize({200, 20});
    items_["b2"]->setOffPaddingY(7);
    items_["b"]->setFoldSwitch(1);
    menu_->alignItemsVertically();
    std::string places;
    for (const char* const name : {"b1", "b2", "b3"})
        places += std::to_string(static_cast<int>(items_[name]->getPositionY())) + " ";
    // The places are relative to b: b1 at 40 + 5 = 45, b2 at 45 + 20 + 5 and its own 7 more = 77,
    // b3 at 77 + 40 + 5 = 122.
    EXPECT_EQ(places, "45 77 122 ");
}

TEST_F(TreeMenuTest, ALeafIsActivatedWhereTheTouchEnds) {
    down({100, 10});
    EXPECT_TRUE(items_["a"]->getIsSelected());
    // At y 100 the finger is on c, which covers 90 to 130. The row where the touch began loses its
    // selection, and c is the one activated.
    move({100, 100});
    EXPECT_FALSE(items_["a"]->getIsSelected());
    up({100, 100});
    EXPECT_EQ(told(), "c ");
    EXPECT_EQ(menu_->getActiveItem(), items_["c"].get());
    tap({100, 10});
    EXPECT_EQ(told(), "a ");
    EXPECT_FALSE(items_["c"]->getIsActive());
    items_["c"]->setIsEnabled(false);
    tap({100, 100});
    EXPECT_EQ(told(), "");
}

TEST_F(TreeMenuTest, ATouchThatBeganBetweenTwoRowsMeansNothing) {
    // The gap between a and b runs from 40 to 45. A touch that begins there has no row, and
    // sliding onto one later doesn't give it one.
    down({100, 42});
    move({100, 100});
    up({100, 100});
    down({100, 42});
    move({100, 10});
    up({500, 500});
    frames(1);
    EXPECT_EQ(told(), "");
    EXPECT_TRUE(engine::openMessageBoxes().empty());
}

TEST_F(TreeMenuTest, RemovingARowActivatesTheNextAndEmptyBranchesGo) {
    items_["b"]->setFoldSwitch(1);
    menu_->alignItemsVertically();
    // The next sibling is activated, or the one before if the last was removed: b2 leaves b3, then
    // b3 leaves b1. With b1 the branch b is empty and goes too, which activates nothing. That is
    // why removing c leads to a, and why the count ends at 0 though b was never removed by hand.
    const struct {
        const char* removed;
        const char* told;
        const char* active;
    } kSteps[] = {
        {"b2", "b3 ", "b3"}, {"b3", "b1 ", "b1"}, {"b1", "", "none"}, {"c", "a ", "a"}, {"a", "", "none"},
    };
    for (const auto& step : kSteps) {
        menu_->removeAnTreeItem(items_[step.removed].get());
        EXPECT_EQ(told(), step.told) << step.removed;
        EXPECT_EQ(names(menu_->getActiveItem()), step.active) << step.removed;
    }
    EXPECT_EQ(menu_->getChildItemsCount(), 0);
}

TEST_F(TreeMenuTest, ARowThatLeavesIsForgotten) {
    tap({100, 10});
    told();
    // Leaves by the node's own way, not by removeAnTreeItem: the menu forgets the active row but
    // activates no other.
    items_["a"]->removeFromParent();
    EXPECT_EQ(menu_->getActiveItem(), nullptr);
    menu_->removeFromParent();
    stage_->addChild(menu_.get());
    EXPECT_EQ(told(), "");
    tap({100, 20});
    EXPECT_EQ(told(), "") << "b is a branch";
}

TEST_F(TreeMenuTest, WithYUpTheMenuGrowsDownwards) {
    menu_->removeFromParent();
    root_->setScaleY(1);
    root_->setPosition({0, 0});
    menu_->setPosition(0, 300);
    menu_->setUiPosition(false);
    // The direction is set on every row as well as on the menu, and before the menu is back on the
    // stage.
    for (const auto& [name, item] : items_) item->setUiPosition(false);
    // Three rows and two gaps: 3 * 40 + 2 * 5 = 130, so the upper edge is at 300 + 130 = 430.
    menu_->setContentSize({200, 130});
    stage_->addChild(menu_.get());
    const auto bottom = [&](const char* name) { return items_[name]->convertToWorldSpace({}).y; };
    EXPECT_EQ(bottom("a"), 390);
    items_["b"]->setFoldSwitch(1);
    menu_->alignItemsVertically();
    EXPECT_EQ(bottom("a"), 390);
    EXPECT_EQ(bottom("b"), 345);
    EXPECT_EQ(bottom("b1"), 300);
    // Unfolding keeps the upper edge at 430. As c is now the sixth row, it lies at 390 - 5 * 45 =
    // 165, below the menu's old lower edge of 300.
    EXPECT_EQ(bottom("c"), 165);
}

}  // namespace

/*
 * Opens the shared message box with different flags and layouts, and checks its buttons, its
 * closing and that it leaves other panels alone. The fixture configures the instance before each
 * test and destroys it afterwards, so no setting carries over. show() does what a caller must do:
 * it adds the returned box to the scene itself and then lets a frame pass.
 */
#include "VarskMobileCom/Ui/ui_edit/simple_message_box.h"

#include "VarskMobileCom/Ui/ui_edit/button.h"
#include "VarskMobileCom/Ui/ui_edit/canvas.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "engine/nodes/label.h"
#include "kxtek/ui/base_rect.h"
#include "tests/support/expect_log.h"
#include "tests/ui/ui_edit/surface_test.h"

namespace {

using engine::Ref;

class SimpleMessageBoxTest : public SurfaceTest {
  protected:
    SimpleMessageBoxTest() {
        SimpleMessageBox::getInstance()->setConfigName("res://ui_messageBox.gui.xml");
        SimpleMessageBox::getInstance()->setUEName("msgbox_leftbtn", "msgbox_rightbtn", "msgbox_centerbtn", "neikuang",
                                                   "title");
    }
    ~SimpleMessageBoxTest() override { SimpleMessageBox::destroy(); }

    // Returns null when no box could be built. The frame runs in either case.
    Ref<TopUIEditNode> show(u16 flags, UIEditTouchListener* listener = nullptr) {
        const Ref<TopUIEditNode> box = SimpleMessageBox::showMessageBox("Sure?", flags, listener);
        if (box) root_->addChild(box.get());
        frames(1);
        return box;
    }
    static KXPoint middleOf(const TopUIEditNode& box, const std::string& button) {
        const engine::Node* const node = box.getUIButton(button);
        const engine::Size& size = node->getContentSize();
        const engine::Point world = node->convertToWorldSpace({size.width / 2, size.height / 2});
        // Nodes measure y from the bottom and touches from the top of a screen 640 high, so a
        // middle at 600 is tapped at 40.
        return {world.x, 640 - world.y};
    }
};

TEST_F(SimpleMessageBoxTest, FlagsChooseTheButtons) {
    // Only 3 brings up the left and right pair. The values 0, 1 and 2 all give the single button
    // in the centre.
    for (const u16 flags : {0, 1, 2, 3}) {
        const auto box = show(flags);
        ASSERT_TRUE(box);
        const bool two = flags == 3;
        EXPECT_EQ(box->getUIButton(SimpleMessageBox::getLeftBtnName())->isVisible(), two) << flags;
        EXPECT_EQ(box->getUIButton(SimpleMessageBox::getRightBtnName())->isVisible(), two) << flags;
        EXPECT_EQ(box->getUIButton(SimpleMessageBox::getCenterBtnName())->isVisible(), !two) << flags;
        EXPECT_EQ(box->getUIButton(two ? "msgbox_rightbtn" : "msgbox_centerbtn")->getText(), two ? "Cancel" : "Ok");
        EXPECT_EQ(box->getUILabel("title")->getText(), "Notice") << "no title was given";
        SimpleMessageBox::cleanMessageBox();
        // Closing isn't immediate. SurfaceTest shows that a closed surface is drawn once more,
        // hence two frames before looking at the parent.
        frames(2);
        EXPECT_FALSE(box->getParent());
    }
}

TEST_F(SimpleMessageBoxTest, WithoutAListenerATouchClosesIt) {
    const auto box = show(1);
    tap(middleOf(*box, "msgbox_centerbtn"));
    frames(2);
    EXPECT_FALSE(box->getParent());
    SimpleMessageBox::cleanMessageBox();
}

TEST_F(SimpleMessageBoxTest, ALayoutThatWontDoLeavesOtherPanelsAlone) {
    const auto panel = open("<UERoot" + kOn + "><childs/></UERoot>");
    // After a failed attempt the other panel must have no listener from the box, and the clean-up
    // that follows must not close that panel in the box's place.
    const auto noBox = [&] {
        EXPECT_FALSE(show(1));
        EXPECT_EQ(panel->getTouchListener(), nullptr);
        SimpleMessageBox::cleanMessageBox();
        frames(2);
        EXPECT_TRUE(panel->getParent());
    };
    SimpleMessageBox::getInstance()->setConfigName("missing.gui.xml");
    noBox();
    SimpleMessageBox::getInstance()->setConfigName("pelk_gallery/ui_back.gui.xml");
    // Has to be announced before the call that logs it.
    expectErrorLine("ui_back.gui.xml lacks a widget of the message box");
    noBox();

    // Destroying the instance also drops its layout and names, so this third attempt runs without
    // any configuration.
    SimpleMessageBox::destroy();
    noBox();
    // Exactly one engine box is open, so the two failures before this one opened none.
    ASSERT_EQ(engine::openMessageBoxes().size(), 1u);
    EXPECT_EQ(engine::openMessageBoxes()[0].text,
              "VarskMobileCom/Ui/ui_edit/UIEditTL function:showMessageBox line:3532");
    engine::closeMessageBox();
}

TEST_F(SimpleMessageBoxTest, ABoxThatWentByItselfClosesNobody) {
    // The box goes without cleanMessageBox. Draining the pool lets go of what still held it, and
    // its number becomes free.
    show(1)->removeFromParent();
    engine::AutoreleasePool::drainInnermost();
    const auto panel = open("<UERoot" + kOn + "><childs/></UERoot>");
    // The new panel gets the number of the dead box, so a clean-up that went by number alone would
    // close the wrong surface.
    EXPECT_EQ(panel->getId(), 0) << "the box had this number";
    SimpleMessageBox::cleanMessageBox();
    frames(2);
    EXPECT_TRUE(panel->getParent());
}

}  // namespace

/*
 * Types into the text inputs as a keyboard would, through the IME delegate, and checks the text,
 * the size and what the listener hears. Counter stands in for a panel and writes its calls down in
 * order. The plain tests need just the input itself; the fixture puts a combox area into a scroll
 * node on a stage, because there the size, the scroll position and the taps depend on one another.
 */
#include "Classes/ui/text/combox_text_input_area.h"
#include "Classes/ui/text/text_input_ui.h"
#include "kxtek/ui/scroll_node.h"
#include "tests/kxtek/ui/ui_test.h"

namespace {

/// Hears what a panel hears, and how long the text is at that moment.
class Counter final : public TextInputUIListener {
  public:
    // Registers itself and never unregisters, so a counter has to live as long as its area may
    // still report changes.
    explicit Counter(TextInputAreaUI* area) : area_(area) { area->inputListener = this; }
    void textChange() override {
        // The size is taken before the panel is closed, since closing may take the area along.
        heard.push_back(std::to_string(area_->getTextSize()));
        if (closes) closes->removeFromParent();
    }
    void doDeleteBackward() override { heard.emplace_back("back"); }

    std::vector<std::string> heard;
    engine::Node* closes = nullptr;

  private:
    TextInputAreaUI* area_;
};

using Heard = std::vector<std::string>;

void type(engine::ImeDelegate* input, const std::string& text) {
    input->insertText(text.data(), static_cast<int>(text.size()));
}

TEST(TextInputAreaUI, TellsOfEachChangeOnceItIsDone) {
    TextInputAreaUI* const area = TextInputAreaUI::node(200, 100);
    Counter counter(area);
    area->setString("灯a");
    EXPECT_EQ(counter.heard, Heard()) << "the panel's own text";
    type(area, "b");
    area->deleteBackward();
    area->resetText("xyz", 3);
    area->resetText("x", 1);
    area->deleteBackward();
    area->deleteBackward();
    // Typing makes "灯a" three characters long, deleting leaves 2, the two resets give 3 and 1, and
    // the next deletion 0. The last one finds no text left, so it is heard as "back" and not as a
    // change.
    EXPECT_EQ(counter.heard, Heard({"3", "2", "3", "1", "0", "back"}));
}

TEST(TextInputAreaUI, CutsWhatIsTooLong) {
    TextInputAreaUI* const area = TextInputAreaUI::node(200, 100);
    // 150 characters fit until the limit is set to 100; from then on a longer text is cut to its
    // first 100.
    area->setString(std::string(150, 'x'));
    EXPECT_EQ(area->getTextSize(), 150);
    area->setTextSize(100);
    area->setString(std::string(150, 'x'));
    EXPECT_EQ(area->getTextSize(), 100);
    area->setString("灯笼");
    EXPECT_EQ(area->getString(), "灯笼");
}

TEST(TextInputUI, IsALineWithALook) {
    TextInputUI* const input = TextInputUI::node("Name", {180, 40});
    EXPECT_EQ(input->getContentSize(), engine::Size({180, 40}));
    input->setTextSize(2);
    input->setStyle({1, 2, 3}, "Arial", 18, engine::HAlign::Left, "Your name");
    // The letters come one at a time, as from a keyboard. With a limit of 2 the third is refused
    // and "ab" stays.
    for (const char* const letter : {"a", "b", "c"}) type(input->getTextField(), letter);
    EXPECT_EQ(input->getString(), "ab");
    EXPECT_EQ(input->getTextField()->getPlaceHolder(), "Your name");
    EXPECT_EQ(input->getTextField()->getColor(), engine::Color3({1, 2, 3}));
    input->setString("set");
    EXPECT_EQ(input->getString(), "set");
}

class ComboxTextInputAreaTest : public UITest {
  protected:
    ComboxTextInputAreaTest() {
        scroll_->setEnable(true, -128, true);
        stage_->addChild(scroll_);
        area_ = ComboxTextInputArea::node(300, 200, scroll_);
        area_->setEnable(true);
        frames(1);
    }
    [[nodiscard]] bool isTyping() const { return engine::ImeDispatcher::get().isKeyboardOpen(); }

    KXUIScrollNode* scroll_ = engine::autoreleased(new KXUIScrollNode(300, 200));
    ComboxTextInputArea* area_;
};

TEST_F(ComboxTextInputAreaTest, GrowsWithItsTextAndShowsWhatIsTyped) {
    area_->setString("one\ntwo\nthree");
    // Three lines need less than the panel's height, so the area keeps the 200 it was made with;
    // it grows only beyond that.
    EXPECT_EQ(area_->getContentSize(), engine::Size({300, 200}));
    std::string many;
    for (int i = 0; i < 30; ++i) many += "line\n";
    area_->setString(many + "end");
    const float height = area_->getTextLayer()->getHeight();
    EXPECT_GT(height, 200);
    EXPECT_EQ(area_->getContentSize().height, height);
    EXPECT_EQ(scroll_->getWindowRect().y, 0) << "the beginning of a text that the panel shows";
    // Typing happens at the end of the text, so the panel moves from the beginning, where
    // setString left it, down to the bottom edge.
    type(area_, "\n");
    EXPECT_GT(area_->getContentSize().height, height) << "room for the new line";
    EXPECT_EQ(scroll_->getBottomEdge(), 0);
    area_->deleteBackward();
    EXPECT_EQ(area_->getContentSize().height, height);
    EXPECT_EQ(scroll_->getBottomEdge(), 0);
}

TEST_F(ComboxTextInputAreaTest, ATapTypesAndADragScrolls) {
    area_->setString("text");
    down({100, 100});
    // The finger travels 60 points before it is lifted, which makes this a drag, and lifting it
    // must not open the keyboard.
    for (int y = 100; y > 40; y -= 10) move({100, static_cast<float>(y)});
    up({100, 40});
    EXPECT_FALSE(isTyping());
    frames(60);
    tap({100, 100});
    EXPECT_TRUE(isTyping());
    tap({100, 100});
    EXPECT_TRUE(isTyping()) << "the second tap doesn't close the keyboard";
    stage_->setFocuse(nullptr);
    EXPECT_FALSE(isTyping());
    area_->setEnable(false);
    tap({100, 100});
    EXPECT_FALSE(isTyping());
}

TEST_F(ComboxTextInputAreaTest, APanelThatIsHiddenUnderTheFingerOpensNoKeyboard) {
    down({100, 100});
    // The touch begins on a visible panel and ends on a hidden one, so visibility has to be
    // checked again when the finger is lifted.
    scroll_->setVisible(false);
    up({100, 100});
    EXPECT_FALSE(isTyping());
}

TEST_F(ComboxTextInputAreaTest, ItsListenerMayCloseThePanel) {
    Counter counter(area_);
    // The listener removes the scroll node, and the area with it, while the area is still inside
    // insertText. The call has to get to its end all the same.
    counter.closes = scroll_;
    const engine::AutoreleasePool frame;
    type(area_, "x");
    EXPECT_EQ(counter.heard, Heard({"1"}));
}

}  // namespace

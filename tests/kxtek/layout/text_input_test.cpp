/*
 * Checks that the text input and the text box hand their layout attributes to the text nodes
 * inside them, and that text goes in and comes out unchanged.
 */
#include "kxtek/layout/text_input.h"

#include "kxtek/layout/text_box.h"
#include "kxtek/ui/text/simple_text_box.h"
#include "kxtek/ui/text/simple_text_input.h"
#include "tests/kxtek/layout/layout_test.h"

namespace {

TEST_F(LayoutTest, APasswordIsHiddenAndReadAsTyped) {
    const auto input = shown<KXUITextInput>(
        "<UETextInput width='100' height='40' enable='true' enable_focus='true' isPassword='true' textFontSize='24'/>");
    // Set on the innermost field, the way typed text arrives; the mask affects what is shown, not
    // what getText() gives.
    input->getTextField()->getTextField()->setString("hush");
    EXPECT_EQ(input->getText(), "hush");
    EXPECT_TRUE(input->getTextField()->getTextField()->isMaskMode());
    EXPECT_EQ(input->getTextField()->getTextField()->getStyle().size, 24);
    EXPECT_EQ(input->getTextField()->getWidth(), 100);
    ASSERT_TRUE(input->isEnable());
    input->setEnable(false, 0, true);
    // Disabling has to reach the inner field as well.
    EXPECT_FALSE(input->isEnable() || input->getTextField()->isEnable());
}

TEST_F(LayoutTest, ATextBoxWithoutRoomStaysEmpty) {
    const auto box = shown<KXUITextBox>("<UETextBox width='5' height='0' Text='Old'/>");
    ASSERT_TRUE(box);
    // Two margins of 3 need 6, more than the width of 5, so the size stops at 0.
    EXPECT_EQ(box->getTextBox()->getContentSize(), (engine::Size{0, 0}));
}

TEST_F(LayoutTest, ATextBoxWrapsInsideItsMargin) {
    // Set before the boxes are loaded, since the sizes "8" and "" fall back to its 14.
    edit_.setDefaultFont({"Arial", 14, 0});
    const struct {
        const char* size;
        float used;
    } kSizes[] = {{"20", 20}, {"8", 14}, {"", 14}};
    for (const auto& c : kSizes) {
        const auto box = shown<KXUITextBox>("<UETextBox width='200' height='100' Text='Old' text_size='" +
                                            std::string(c.size) + "'/>");
        // 200 and 100, less a margin of 3 on either side.
        EXPECT_EQ(box->getTextBox()->getContentSize(), (engine::Size{194, 94}));
        EXPECT_EQ(box->getTextBox()->getPosition(), (engine::Point{3, 3}));
        EXPECT_EQ(box->getTextBox()->getTextLayer()->getText().getAttributes()[0].size, c.used);
        box->setText("新 text");
        EXPECT_EQ(box->getText(), "新 text");
    }
}

}  // namespace

/*
 * Scrolls, touches and refills a SimpleTextBox that shows three of its ten lines. A touch goes in
 * through onTouchBegan, and the link it hits comes back through onTextClicked into the list of
 * LinkBox. Since each line carries its own number as link, that list also tells how far the text
 * has been scrolled.
 */
#include "kxtek/ui/text/simple_text_box.h"

#include <gtest/gtest.h>

#include "kxtek/ui/text/simple_text_layer.h"

namespace {

class LinkBox : public SimpleTextBox {
  public:
    using SimpleTextBox::SimpleTextBox;
    void onTextClicked(const UETouchEvent*, const TextLayerClickInfo* info) override {
        clicked.push_back(info->attribute.link);
    }
    std::vector<std::string> clicked;
};

UETouchEvent at(float x, float y) {
    UETouchEvent event;
    event.localPoint = {x, y};
    return event;
}

class SimpleTextBoxTest : public testing::Test {
  protected:
    /// Ten lines of one height, each with a link.
    SimpleTextBoxTest() {
        // The br ends its own line and opens no further one, so ten appends make ten lines.
        for (int i = 0; i < 10; ++i) box_->appendXMLText("<t><f link='" + std::to_string(i) + "'>link</f><br/></t>");
        line_ = box_->getTextLayer()->getLine(0)->getH();
        // The cast drops a fraction, so the exact offsets expected below need 3 * line_ to be
        // whole.
        box_->setSize(200, static_cast<u16>(3 * line_));
    }

    // Declared before the box, so it is destroyed after it.
    engine::AutoreleasePool pool_;
    engine::Ref<LinkBox> box_ = engine::Ref<LinkBox>::adopt(new LinkBox(200, 100));
    float line_;
};

TEST_F(SimpleTextBoxTest, ScrollsAsFarAsTheTextGoes) {
    // A position counts down the text while the offset moves the text up, hence the sign. Ten
    // lines in a box of three can move by seven at most.
    const struct {
        float wanted;
        float offset;
    } kCases[] = {{20, -20}, {-20, 0}, {7 * line_, -7 * line_}, {1000, -7 * line_}};
    for (const auto& c : kCases) EXPECT_EQ(box_->setViewPosY(c.wanted), c.offset) << c.wanted;
    EXPECT_EQ(box_->setViewPosX(30), 0);
    box_->setSize(200, 1000);
    EXPECT_EQ(box_->setViewPosY(50), 0);
}

TEST_F(SimpleTextBoxTest, AFingerDragsTheTextAndTapsItsLinks) {
    const auto began = at(5, line_ * 1.5f);
    box_->onTouchBegan(&began);
    EXPECT_EQ(box_->clicked, (std::vector<std::string>{"1"}));
    const auto moved = at(5, line_ * 0.5f);
    box_->onTouchMoved(&moved);
    box_->onTouchEnded(&moved);
    const auto late = at(5, 0);
    // A move after the end must not count: half a line more would put link 3 under the finger
    // instead of 2.
    box_->onTouchMoved(&late);

    box_->onTouchBegan(&began);  // the next line lies there now
    EXPECT_EQ(box_->clicked, (std::vector<std::string>{"1", "2"}));
    const auto beside = at(190, line_);
    box_->onTouchBegan(&beside);
    EXPECT_EQ(box_->clicked.size(), 2u);
}

/// It lies in a list that begins to scroll.
TEST_F(SimpleTextBoxTest, ATouchThatIsTakenAwayLeavesTheTextWhereItWas) {
    const auto began = at(5, line_ * 1.5f);
    const auto moved = at(5, line_ * 0.5f);
    box_->onTouchBegan(&began);
    box_->onTouchMoved(&moved);
    box_->onTouchCancelled(&moved);
    box_->onTouchBegan(&began);
    EXPECT_EQ(box_->clicked, (std::vector<std::string>{"1", "1"}));
}

TEST_F(SimpleTextBoxTest, AnotherWidthWrapsTheTextAnew) {
    box_->clearText();
    box_->appendText("Twenty characters 20");
    const float width = box_->getTextLayer()->getContentWidth();
    // At 0.6 of its width the text can't stay on one line, and two lines leave room for an uneven
    // break.
    box_->setSize(static_cast<u16>(width * 0.6f), 100);
    EXPECT_EQ(box_->getTextLayer()->getLineCount(), 2);
    EXPECT_EQ(box_->getTextLayerWidth(), box_->getWidth());
}

TEST_F(SimpleTextBoxTest, MarkupThatDoesNotParse) {
    box_->appendXMLText("no markup");
    // Bad markup leaves the text alone when it is appended, but the two init calls below leave the
    // box empty when they fail.
    EXPECT_EQ(box_->getTextLayer()->getLineCount(), 10);
    EXPECT_FALSE(box_->initWithXMLText("no markup"));
    EXPECT_EQ(box_->getTextLayer()->getTextLength(), 0);
    EXPECT_TRUE(box_->initWithXMLText("<t>two<br/><f>lines</f></t>"));
    EXPECT_EQ(box_->getTextLayer()->getLineCount(), 2);
    EXPECT_FALSE(box_->initFromFile("res://missing.xml"));
    EXPECT_EQ(box_->getTextLayer()->getTextLength(), 0);
}

}  // namespace

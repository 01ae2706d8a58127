/*
 * Checks the look of a label, its underline and its countdown. The look is read from the text
 * style, the underline from the pixels of a drawn frame. The countdown tests share a fixture whose
 * panel holds the label and records each callback; time passes through frames() or by a direct
 * call of Countdown().
 */
#include "kxtek/layout/label.h"

#include "engine/nodes/label.h"
#include "tests/kxtek/layout/layout_test.h"

namespace {

TEST_F(LayoutTest, LabelsTakeTheirLookFromTheLayout) {
    const auto label = shown<KXUILabel>(
        "<UELabel text='Hi' width='100' height='40' enable='true' enable_focus='true' textFont='Arial,14,0' "
        "textFontSize='10' textColor='ffff8000' textBorderColor='ff102030' text_anchor='R_B'/>");
    const engine::TextStyle& style = label->getLabel()->getStyle();
    EXPECT_EQ(style.font, "Arial");
    EXPECT_EQ(style.size, 10);
    EXPECT_EQ(style.color, 0xFFFF8000u);
    EXPECT_EQ(style.outlineColor, 0xFF102030u);
    EXPECT_EQ(label->getLabel()->getPosition(), (engine::Point{100, 40}));
    EXPECT_FALSE(label->isEnable());
    const auto small = shown<KXUILabel>("<UELabel text='Hi' textFont='Arial' textFontSize='9'/>");
    EXPECT_EQ(small->getLabel()->getStyle().size, 16);
}

TEST_F(LayoutTest, AnUnderlineIsAsLongAsTheTextAndInTheMiddle) {
    const auto label = shown<KXUILabel>("<UELabel visible='true' x='100' y='100' width='200' height='40'/>");
    label->setUnderLine({1, 0, 0, 1});
    label->setText("underlined");
    frames(1);
    const auto image = picture();
    // 0 can mean "nothing found yet", since the scan starts at 100.
    int left = 0, right = 0;
    for (int x = 100; x < 300; ++x) {
        // The line may fall on either of the two rows at the lower edge, 100 + 40, so a column
        // counts if one of them is dark.
        if (pixelAt(*image, x, 140).r < 200 && pixelAt(*image, x, 139).r < 200) continue;
        if (!left) left = x;
        right = x + 1;
    }
    const float width = label->getLabel()->getContentSize().width;
    EXPECT_NEAR(static_cast<float>(right - left), width, 1.5f);
    EXPECT_NEAR(static_cast<float>(left + right) / 2, 200, 1);
}

/// Hears of a countdown, and closes the panel at its end.
struct Panel : engine::Node {
    void onTime(engine::Node* label) {
        story += dynamic_cast<KXUILabel*>(label)->getText() + ";";
        // Has to come last: when the stage holds the only reference, this may destroy the panel
        // together with the label that is calling.
        if (closes) removeFromParent();
    }
    std::string story;
    bool closes = false;
};

class CountdownTest : public LayoutTest {
  protected:
    CountdownTest() {
        label_->setCountdownTxt("in ", " min", " s");
        label_->setCompleteFunc(panel_.get(), &Panel::onTime);
        // shown() had put the label on the stage; this moves it into the panel.
        panel_->addChild(label_.get());
        stage_->addChild(panel_.get());
    }
    std::string textAfter(int seconds) {
        label_->setCountdownTime(seconds);
        label_->Countdown(1);
        return label_->getText();
    }

    engine::Ref<Panel> panel_ = engine::Ref<Panel>::adopt(new Panel);
    engine::Ref<KXUILabel> label_ = shown<KXUILabel>("<UELabel/>");
};

TEST_F(CountdownTest, ItShowsMinutesAndThenSeconds) {
    // One second passes before the text is read. Minutes are the whole ones left plus one: 61
    // becomes 60, and 60 / 60 + 1 gives 2, while 60 becomes 59 and gives 1. From 30 left, seconds
    // are shown, and they stop at 0.
    const struct {
        int seconds;
        const char* text;
    } kCases[] = {{120, "in 2 min"}, {65, "in 2 min"}, {61, "in 2 min"}, {60, "in 1 min"},
                  {32, "in 1 min"},  {31, "in 30 s"},  {1, "in 0 s"},    {0, "in 0 s"}};
    for (const auto& c : kCases) EXPECT_EQ(textAfter(c.seconds), c.text) << c.seconds;
}

TEST_F(CountdownTest, ItCallsOnceAt30SecondsAndOnceAtTheEnd) {
    label_->setCountdownTime(32);
    label_->setNeedCallBack(true, true);
    label_->setCountdown();
    // Not yet a full second, so no text has been set.
    frames(1, 0.99f);
    EXPECT_EQ(label_->getText(), "");
    // Runs 8 seconds past the end, to show that neither call is repeated.
    for (int second = 0; second < 40; ++second) frames(1, 1);
    EXPECT_EQ(panel_->story, "in 30 s;in 0 s;");
}

TEST_F(CountdownTest, ItsEndMayCloseThePanel) {
    label_->setNeedCallBack(true, true);
    label_->setCountdown();
    panel_->closes = true;
    // Now just the stage holds the panel, and just the panel holds the label.
    panel_ = nullptr;
    label_ = nullptr;
    frames(3, 1);
    EXPECT_EQ(stage_->getChildrenCount(), 0u);
}

}  // namespace

/*
 * Builds buttons, toggles and canvases from layout text, sends them touches and looks at what
 * follows: label texts, sounds, pixels and the number of nodes on the stage. While a press shows,
 * its pictures are further children of the stage next to the button, and they need some frames to
 * go after a release or a slide outwards. Tests therefore run frames() before they count nodes or
 * read pixels. Toggles differ from buttons in that they keep a state, show two press pictures and
 * are hidden behind them.
 */
#include "kxtek/layout/button.h"

#include <functional>

#include "engine/nodes/label.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/layout/canvas.h"
#include "kxtek/layout/switch_button.h"
#include "kxtek/ui/base_rect.h"
#include "tests/kxtek/layout/layout_test.h"

namespace {

// Frames from a picture file have press pictures, frames from an image set have none.
const std::string kFile =
    "<layout style='IMAGE_STYLE_BACK_4' img='ui/plain.png'/>"
    "<layout_down style='IMAGE_STYLE_BACK_4' img='ui/plain.png'/>";
const std::string kBrick =
    "<layout style='IMAGE_STYLE_BACK_4' atlas='#ui/common.xml|button|0'/>"
    "<layout_down style='IMAGE_STYLE_BACK_4' atlas='#ui/common.xml|button|1'/>";

// Writes the calls into one string, so that a single comparison checks their number and their
// order.
struct Crossings final : ButtonEditListener {
    void buttonBeginOutside(const std::string& name, const UETouchEvent*) override { story += name + " out "; }
    void buttonBeginInside(const std::string& name, const UETouchEvent*) override { story += name + " in "; }
    std::string story;
};

/// 100 x 40 at (100, 100).
class ButtonTest : public LayoutTest {
  protected:
    // The kind must name an element that yields the class Button. The attributes may not repeat
    // one of those given here, since XML allows each just once in an element; tests that need
    // another size write the whole element themselves.
    template <class Button = KXUIButton>
    engine::Ref<Button> button(const std::string& kind, const std::string& attributes,
                               const std::string& children = "") {
        return shown<Button>("<" + kind +
                             " name='b' visible='true' enable='true' enable_focus='true' x='100' y='100' "
                             "width='100' height='40' " +
                             attributes + ">" + children + "</" + kind + ">");
    }
    // Counts the button itself and, during a press, its pictures.
    std::size_t nodes() const { return stage_->getChildrenCount(); }
};

TEST_F(ButtonTest, APressShowsItsOwnText) {
    const auto plain = button("UEButton", "text='Go'");
    // Both buttons lie in the same place. The higher z gives this one the touch until it is
    // removed.
    const auto two = button("UEButton", "text='Go' textDown='Gone' z='1'");
    down({150, 120});
    EXPECT_EQ(two->getLabel()->getString(), "Gone");
    // The press is still on, so the new text has to appear at once.
    two->setDownText("Left");
    EXPECT_EQ(two->getLabel()->getString(), "Left");
    up({150, 120});
    EXPECT_EQ(two->getLabel()->getString(), "Go");
    two->removeFromParent();
    down({150, 120});
    EXPECT_TRUE(plain->isTouchPressed());
    // Without a text of its own for the press, the button keeps the usual one.
    EXPECT_EQ(plain->getLabel()->getString(), "Go");
}

TEST_F(ButtonTest, AReleasePlaysTheButtonsSoundOrThatOfAllButtons) {
    const auto sounding = button("UEButton", "");
    tap({150, 120});
    sounding->setSoundIn(37);
    tap({150, 120});
    EXPECT_EQ(sounds_.take(), (std::vector{100, 37}));
}

/// A reply may take a button away while the finger still lies on it.
TEST_F(ButtonTest, WhatIsHiddenOrDisabledUnderTheFingerIsNotClicked) {
    const auto gone = button("UEButton", "");
    // Hiding the stage comes last, because the loop restores the button but not the stage, and a
    // later press would not arrive.
    const std::function<void()> kWays[] = {[&] { gone->setEnable(false); }, [&] { gone->setVisible(false); },
                                           [&] { stage_->setVisible(false); }};
    for (const auto& takeAway : kWays) {
        down({150, 120});
        EXPECT_TRUE(gone->isTouchPressed());
        takeAway();
        up({150, 120});
        EXPECT_FALSE(gone->isTouchPressed());
        EXPECT_TRUE(sounds_.take().empty());
        gone->setEnable(true);
        gone->setVisible(true);
    }
}

TEST_F(ButtonTest, SlidingOutEndsThePressAndTheButtonStandsWhereItStood) {
    const auto pressed = button("UEButton", "", kFile);
    EXPECT_EQ(nodes(), 1u);
    down({195, 138});  // near the corner, where a shrunken button doesn't reach
    frames(10);
    // The button and its one press picture.
    EXPECT_EQ(nodes(), 2u);
    move({196, 139});
    EXPECT_TRUE(pressed->isTouchPressed());
    // The button ends at y = 140, so 139 was still inside and 141 is not.
    move({196, 141});
    EXPECT_FALSE(pressed->isTouchPressed());
    EXPECT_FALSE(touches_.isHoldingTouch(pressed.get()));
    frames(10);
    EXPECT_EQ(nodes(), 1u);
    // What the press changed has to be undone completely, or the button would wander or shrink
    // with repeated presses.
    EXPECT_EQ(pressed->getPosition(), (engine::Point{100, 100}));
    EXPECT_EQ(pressed->getAnchorPoint(), (engine::Point{0, 0}));
    EXPECT_EQ(pressed->getScale(), 1);
    up({196, 141});
    EXPECT_TRUE(sounds_.take().empty());
}

TEST_F(ButtonTest, AHeldButtonTellsEachCrossingOnce) {
    Crossings crossings;
    const auto held = button("UEButton", "");
    // With this off, leaving the button no longer ends the press, so one touch can cross the edge
    // several times.
    held->setCancelOpen(false);
    held->setJudgeOffsetY(20);
    held->setButtonOutEndListener(&crossings);
    down({150, 120});
    // The offset of 20 moves the upper limit from 100 to 80: 81 is inside and 80 is outside. The
    // way down from 119 to 170 leaves the button once and is told once, however many moves it
    // takes.
    for (const float y : {119.0f, 155.0f, 160.0f, 170.0f, 81.0f, 80.0f, 120.0f}) move({150, y});
    EXPECT_EQ(crossings.story, "b in b out b in b out b in ");
    move({700, 110});  // sideways there is no end
    EXPECT_EQ(crossings.story, "b in b out b in b out b in ");
    move({150, 300});
    up({150, 300});
    crossings.story.clear();
    // After a release outside, a new press tells again that it is inside, and does so once.
    down({150, 120});
    move({151, 120});
    EXPECT_EQ(crossings.story, "b in ");
}

TEST_F(ButtonTest, APanelMayCloseOrEmptyItselfDuringAPress) {
    struct Closer final : ButtonEditListener {
        void buttonBeginInside(const std::string&, const UETouchEvent*) override { panel->removeAllChildren(); }
        // Has no value until the test sets it, which must happen before the listener is called.
        engine::Node* panel;
    } closer;
    closer.panel = stage_.get();
    auto pressed = button("UEButton", "", kFile);
    down({150, 120});
    frames(1);
    // The finger is still down. Leaving the stage must end the press and restore the scale at
    // once, as no more frames run for the button.
    stage_->removeAllChildren();
    EXPECT_FALSE(pressed->isTouchPressed());
    EXPECT_EQ(pressed->getScale(), 1);
    up({150, 120});
    stage_->addChild(pressed.get());
    pressed->setButtonOutEndListener(&closer);
    // The test gives up its own reference, so the listener may take away the last one while the
    // button is still handling the touch.
    pressed = nullptr;
    tap({150, 120});
    frames(10);
    EXPECT_EQ(nodes(), 0u);
}

TEST_F(ButtonTest, ACopyLooksTheSame) {
    const auto source =
        button("UEButton", "text='Copy' unfocusTextColor='ffffffff' textBorderColor='ff000000'", kBrick);
    // A blank button that never saw any layout text, so whatever it shows below comes from
    // copyTo().
    const auto copy = engine::Ref<KXUIButton>::adopt(new KXUIButton);
    source->copyTo(copy.get());
    EXPECT_EQ(copy->getName(), "b");
    EXPECT_EQ(copy->getText(), "Copy");
    EXPECT_EQ(copy->getBaseDown()->getImage(), source->getBaseDown()->getImage());
    EXPECT_EQ(copy->getComponentCount(), 1u);
    EXPECT_EQ(copy->getLabel()->getStyle().outline, 8);
}

TEST_F(ButtonTest, EachStateHasItsLook) {
    const std::string frames3 =
        "<layout style='COLOR' bgc='ffff0000' bdc='ffff0000'/>"
        "<layout_down style='COLOR' bgc='ff00ff00' bdc='ff00ff00'/>"
        "<disable_layout style='COLOR' bgc='ff0000ff' bdc='ff0000ff'/>";
    // There is no enable attribute, so the button starts disabled. Red, green and blue frames tell
    // by one pixel which state is drawn: (105, 105) lies beside the picture, and (150, 120) is the
    // middle, where the picture sits.
    const auto looks = shown<KXUIButton>(
        "<UEButton visible='true' width='100' height='40' x='100' y='100' imageAnchor='C_C' "
        "imageAtlasUp='#ui/common.xml|frame|2'>" +
        frames3 + "</UEButton>");
    const auto at = [this](int x, int y) {
        frames(1);
        return pixelAt(*picture(), x, y);
    };
    const auto isGrey = [&] { return at(150, 120).r < 160; };
    EXPECT_EQ(at(105, 105), (engine::Color4{0, 0, 255, 255}));
    EXPECT_TRUE(isGrey());
    looks->setEnable(true, 0, true);
    EXPECT_EQ(at(105, 105), (engine::Color4{255, 0, 0, 255}));
    EXPECT_FALSE(isGrey());
    looks->setTouchPressed(true);
    // The picture is given for the released state alone, so the pressed frame shows in the middle.
    EXPECT_EQ(at(150, 120), (engine::Color4{0, 255, 0, 255}));
}

// ---- Toggles ----

TEST_F(ButtonTest, AToggleKeepsItsStateAndSoundsBothWays) {
    // This z holds two sounds, 7000 for switching on and 8 for switching off.
    const auto toggle = button<KXUISwitchButton>("UEToggleButton", "z='7000.008' text='off' textDown='on'", kBrick);
    tap({150, 120});
    frames(1);
    EXPECT_TRUE(toggle->getIsChecked());
    EXPECT_EQ(toggle->getLabel()->getString(), "on");
    tap({150, 120});
    EXPECT_FALSE(toggle->getIsChecked());
    tap({150, 120});
    toggle->setKeepChecked(true);
    tap({150, 120});
    EXPECT_TRUE(toggle->getIsChecked());
    // On, off and on again make three sounds. The fourth tap would switch off, but the toggle is
    // kept checked and stays silent.
    EXPECT_EQ(sounds_.take(), (std::vector{7000, 8, 7000}));
}

/// And whatever its frame is made of.
TEST_F(ButtonTest, AToggleShowsAgainHoweverItsPressEnds) {
    const auto isSeen = [this] {
        frames(1);
        const engine::Color4 pixel = pixelAt(*picture(), 190, 138);  // beside the press pictures
        return pixel.r + pixel.g + pixel.b > 60;
    };
    const auto brick = button<KXUISwitchButton>("UEToggleButton", "", kBrick);
    // The frame from the image set is replaced by a plain color. There are no press pictures to
    // stand in for it, so the toggle must not hide itself.
    brick->setBaseRect(UIBaseRect::createWithColor({1, 0, 0, 1}, {}));
    down({150, 120});
    EXPECT_TRUE(isSeen());
    up({150, 120});
    brick->removeFromParent();

    const auto toggle = shown<KXUISwitchButton>(
        "<UEToggleButton visible='true' enable='true' enable_focus='true' x='100' y='100' "
        "width='300' height='300'>" +
        kFile + "</UEToggleButton>");
    const auto press = [&] {
        // An earlier press may have switched it on, and each round has to start from the same
        // state.
        toggle->setChecked(false);
        down({300, 300});
        frames(1);
        // The toggle and two press pictures. A failure here leaves just this lambda, not the test.
        ASSERT_EQ(nodes(), 3u);
        EXPECT_FALSE(isSeen());
    };
    press();
    up({300, 300});
    EXPECT_TRUE(isSeen());
    press();
    // The toggle reaches to x = 400, so this ends the press by sliding out.
    move({500, 300});
    frames(10);
    EXPECT_TRUE(isSeen());
    up({500, 300});
    press();
    // The third ending: the toggle leaves in the middle of a press, takes its pictures along and
    // must be visible when it comes back.
    toggle->removeFromParent();
    EXPECT_EQ(nodes(), 0u);
    stage_->addChild(toggle.get());
    EXPECT_TRUE(isSeen());
}

TEST_F(ButtonTest, PressPicturesOfTogglesAreNumbered) {
    const auto toggle = button<KXUISwitchButton>("UEToggleButton", "", kFile);
    const auto pressedTags = [&] {
        toggle->setChecked(false);
        down({150, 120});
        std::vector<int> tags;
        // The tags have to be read before the release, while the pictures are on the stage.
        for (const auto& child : stage_->getChildren())
            if (child != toggle.get()) tags.push_back(child->getTag());
        up({150, 120});
        return tags;
    };
    int last = pressedTags().at(1);
    EXPECT_GT(last, 10002);
    // Each press uses two numbers, so 5100 presses use 10200. That is more than lie between 10001
    // and 20000, and the numbering starts over at least once wherever it began.
    for (int i = 0; i < 5100; ++i) {
        const std::vector<int> tags = pressedTags();
        ASSERT_EQ(tags, (std::vector{last >= 20000 ? 10001 : last + 1, last >= 20000 ? 10002 : last + 2}));
        last = tags[1];
    }
}

/// The list goes on telling it about the touch.
TEST_F(ButtonTest, AToggleInAListForgetsATouchThatLeftIt) {
    const auto list = shown<KXUIEComponent>(R"(
        <UEScrollPan visible='true' enable='true' enable_childs='true' width='300' height='300' EnableScrollV='true'><childs>
            <UEToggleButton name='tab' visible='true' enable='true' enable_focus='true' width='100' height='40' z='7000.008'/>
        </childs></UEScrollPan>)");
    const auto* const tab = dynamic_cast<KXUISwitchButton*>(list->findChild("tab", false));
    down({95, 20});
    // The tab ends at x = 100. The move to 101 ends the press, and coming back to 90 must not
    // revive it.
    for (const float x : {101.0f, 102.0f, 103.0f, 90.0f}) move({x, 20});
    up({90, 20});
    EXPECT_FALSE(tab->getIsChecked());
    // The sound was played once, although the toggle stayed off.
    EXPECT_EQ(sounds_.take(), std::vector{7000});
    tap({90, 20});
    EXPECT_TRUE(tab->getIsChecked());
}

// ---- Canvases ----

TEST_F(ButtonTest, ACanvasShowsPressesOnlyWhenAsked) {
    const auto canvas = button<KXUICanvas>("UECanvas", "", "");
    canvas->setBaseRect(edit_.createUIBaseRectFormImage("ui/button.png", UIBaseStyle::IMAGE_STYLE_BACK_4, 0));
    // The middle is now (350, 320), which the press picture has to share below.
    canvas->setPosition({300, 300});  // as lists place their rows
    down({350, 320});
    EXPECT_EQ(nodes(), 1u);
    up({350, 320});
    EXPECT_TRUE(sounds_.take().empty());
    canvas->setSoundIn(5);
    canvas->setTouchEffect(true);
    down({395, 320});
    frames(10);
    EXPECT_EQ(nodes(), 2u);
    const engine::Rect picture = stage_->getChildByTag(1002)->boundingBox();
    // The two edges add up to twice the middle, whatever the size of the picture at this moment.
    EXPECT_EQ(picture.minX() + picture.maxX(), 2 * 350);
    EXPECT_EQ(picture.minY() + picture.maxY(), 2 * 320);
    move({396, 320});
    up({396, 320});
    frames(10);
    EXPECT_EQ(nodes(), 1u);
    EXPECT_EQ(canvas->getPosition(), (engine::Point{300, 300}));
    EXPECT_EQ(sounds_.take(), std::vector{5});
}

}  // namespace

/*
 * Checks which touches reach the surface's listener from each kind of widget, then radio groups,
 * opacity, the texts of a canvas and the touch areas of map pieces. The fixture is itself the
 * listener that openWith passes to each surface. Its callbacks append to one string: a bare name
 * for a completed touch, a plus for its beginning and a tilde for a move. told() returns and
 * empties that string, so anything left unread would show up in the next check.
 */
#include "VarskMobileCom/Ui/ui_edit/button.h"
#include "VarskMobileCom/Ui/ui_edit/canvas.h"
#include "VarskMobileCom/Ui/ui_edit/map_node.h"
#include "VarskMobileCom/Ui/ui_edit/scroll_pan.h"
#include "VarskMobileCom/Ui/ui_edit/switch_button.h"
#include "engine/base/array.h"
#include "engine/nodes/label.h"
#include "kxtek/ui/base_rect.h"
#include "kxtek/ui/scroll_node.h"
#include "tests/ui/ui_edit/surface_test.h"

namespace {

using engine::Ref;

/// What the surface's listener heard of widgets.
class WidgetsTest : public SurfaceTest, public UIEditTouchListener {
  protected:
    void onTouchInUE(const std::string& name, UIBaseComponent*) override { story_ += name + " "; }
    void onTouchBeganInUE(TopUIEditNode*, KXUIEComponent* widget) override { story_ += "+" + widget->getName() + " "; }
    void onTouchMovedIUE(TopUIEditNode*, KXUIEComponent* widget, const UETouchEvent*) override {
        story_ += "~" + widget->getName() + " ";
    }
    std::string told() { return std::exchange(story_, ""); }

    Ref<TopUIEditNode> openWith(const std::string& widgets) {
        return open("<UERoot" + kOn + "width='960' height='640'><childs>" + widgets + "</childs></UERoot>", this);
    }
    /// 100 x 40 at (100, 100 * row).
    static std::string widget(const std::string& kind, const std::string& name, int row, const std::string& more = "") {
        // A widget covers y from 100 * row to 100 * row + 40, so the tests tap its middle at x 150
        // and y 100 * row + 20.
        return "<" + kind + " name='" + name + "'" + kOn + "x='100' y='" + std::to_string(100 * row) +
               "' width='100' height='40' " + more + "/>";
    }

  private:
    std::string story_;
};

TEST_F(WidgetsTest, EachKindReportsItsOwnTouches) {
    const auto panel = openWith(widget("UEButton", "button", 0) + widget("UEToggleButton", "toggle", 1) +
                                widget("UECheckBox", "check", 2) + widget("UECanvas", "canvas", 3) +
                                widget("UELabel", "label", 4) + widget("UEGauge", "gauge", 5));
    panel->getUINode("label")->setEnable(true, 0, true);
    panel->getUINode("gauge")->setEnable(true, 0, true);
    const struct {
        const char* widget;
        const char* tapped;
        const char* left;  // pressed and left
    } kKinds[] = {
        {"button", "button ", ""},     {"toggle", "+toggle toggle ", "+toggle ~toggle "},
        {"check", "check ", "check "}, {"canvas", "+canvas canvas ", "+canvas ~canvas "},
        {"label", "label ", "label "}, {"gauge", "", ""},
    };
    float y = 20;
    for (const auto& kind : kKinds) {
        tap({150, y});
        EXPECT_EQ(told(), kind.tapped) << kind.widget;
        down({150, y});
        // From the middle, 60 further down is 80 within the row: below the widget, which ends at
        // 40, and short of the next one at 100. Buttons, toggles and canvases take this as no
        // click, while the check box and the label report it all the same. The gauge is silent
        // even though it is enabled.
        move({150, y + 60});
        up({150, y + 60});
        EXPECT_EQ(told(), kind.left) << kind.widget;
        y += 100;
    }
}

TEST_F(WidgetsTest, AButtonThatCanBeLeftTellsWhereItWasLeft) {
    struct Voice final : ButtonEditListener {
        void buttonEndOutside(const std::string& name, const UETouchEvent*) override { story += "end " + name; }
        std::string story;
    } voice;
    const auto panel = openWith(widget("UEButton", "talk", 1));
    KXUIButtonExt* const button = panel->getUIButton("talk");
    button->setCancelOpen(false);
    button->setJudgeOffsetY(20);
    button->setButtonOutEndListener(&voice);
    // The button covers y 100 to 140, and the offset of 20 widens that to 80 to 160. Ending at 85
    // is still a click, while 50 and 161 are outside. At x 300 the finger is beyond the right edge
    // at 200, yet it counts as a click because only the height is judged. Either the voice
    // listener or the panel hears of the end, not both.
    const struct {
        KXPoint end;
        const char* voice;
        const char* panel;
    } kEnds[] = {
        {{150, 50}, "end talk", ""}, {{150, 85}, "", "talk "}, {{300, 120}, "", "talk "}, {{150, 161}, "end talk", ""}};
    for (const auto& c : kEnds) {
        down({150, 120});
        move(c.end);
        up(c.end);
        EXPECT_EQ(std::exchange(voice.story, ""), c.voice) << c.end.y;
        EXPECT_EQ(told(), c.panel) << c.end.y;
    }
}

/// A list goes on telling a button about the touch that the button gave up.
TEST_F(WidgetsTest, APressThatLeftItsButtonIsNoClickInAListEither) {
    openWith("<UEScrollPan" + kOn + "width='400' height='400' EnableScrollV='true'><childs>" +
             widget("UEButton", "small", 0) + "</childs></UEScrollPan>");
    // Shows that the button does react at this point, so the silence after the second press comes
    // from the move alone.
    tap({150, 38});
    EXPECT_EQ(told(), "small ");
    down({150, 38});
    // Only 8 units, but past the lower edge of the button at 40.
    move({150, 46});
    up({150, 46});
    EXPECT_EQ(told(), "");
}

// ---- Radio groups ----

class RadioTest : public WidgetsTest {
  protected:
    struct Owner : engine::Object {
        // The story is never cleared, so what the owner heard at an earlier touch is still in it
        // at later checks.
        void onTab(engine::Node* tab) { story += static_cast<KXUISwitchButtonExt*>(tab)->getName(); }
        std::string story;
    };
    /// Toggles "0", "1" and so on; those in `checked` are checked.
    Ref<TopUIEditNode> openTabs(const std::string& checked) {
        std::string toggles;
        for (int i = 0; i < 3; ++i) {
            const std::string name(1, static_cast<char>('0' + i));
            const bool isChecked = checked.find(name) != std::string::npos;
            toggles += widget("UEToggleButton", name, i, isChecked ? "isChecked='true'" : "");
        }
        return openWith(toggles);
    }
    static engine::Array* tabsOf(const TopUIEditNode& panel) {
        engine::Array* const tabs = engine::Array::create();
        for (const char* const name : {"0", "1", "2"}) tabs->addObject(panel.getSwichButton(name));
        // A plain node joins the group as well, so mutexCheckedState also has to cope with a
        // member that is no toggle.
        tabs->addObject(engine::Node::create());
        return tabs;
    }
    static std::string checked(const TopUIEditNode& panel) {
        std::string names;
        for (const char* const name : {"0", "1", "2"})
            if (panel.getSwichButton(name)->getSelected()) names += name;
        return names;
    }
};

TEST_F(RadioTest, OneIsCheckedAtMost) {
    // If several are checked at first, the last one in the group keeps its check: "012" becomes
    // "2". A group with none checked stays that way.
    for (const auto& [before, after] : {std::pair{"", ""}, {"1", "1"}, {"01", "1"}, {"012", "2"}}) {
        const auto panel = openTabs(before);
        KXUISwitchButtonExt::mutexCheckedState(tabsOf(*panel));
        EXPECT_EQ(checked(*panel), after) << before;
    }
}

TEST_F(RadioTest, ATouchMovesTheCheckAndTellsTheOwner) {
    const auto owner = Ref<Owner>::adopt(new Owner);
    const auto panel = openTabs("0");
    KXUISwitchButtonExt::mutexCheckedState(tabsOf(*panel), owner.get(), &Owner::onTab);
    tap({150, 120});
    EXPECT_EQ(checked(*panel), "1");
    // The listener's "+1 " and "1 " are followed by the "1" of the owner.
    EXPECT_EQ(told() + owner->story, "+1 1 1");
    tap({150, 120});
    EXPECT_EQ(checked(*panel), "1");
    // The listener hears only "+1 " this time. The "1" behind it is the owner's from the first
    // tap, so neither a click nor a second call to the owner came.
    EXPECT_EQ(told() + owner->story, "+1 1") << "the checked one doesn't react";
    down({150, 220});
    // Released beside the toggle, so the press on "2" doesn't move the check.
    up({400, 220});
    EXPECT_EQ(checked(*panel), "1");
}

TEST_F(RadioTest, MembersLeaveAndDieAlone) {
    const auto panel = openTabs("0");
    // The list may hold a null pointer, which takes no part in the group.
    KXUISwitchButtonExt::mutexCheckedState(
        {panel->getSwichButton("0"), nullptr, panel->getSwichButton("1"), panel->getSwichButton("2")});
    // Keeps the toggle alive after it leaves the stage, so that its check can still be read.
    const Ref<KXUISwitchButtonExt> away = panel->getSwichButton("0");
    away->removeFromParent();
    panel->getSwichButton("1")->setSelected(true);
    EXPECT_TRUE(away->getSelected()) << "it is on no stage";
    // Both the map and the parent hold the toggle, so it dies only when it is gone from the two
    // and the pool is drained.
    panel->getNodeMap().erase("1");
    panel->getSwichButton("2")->getParent()->removeAllChildren();
    engine::AutoreleasePool::drainInnermost();
    // Checking a toggle makes the group go through its members, and it must not reach the one that
    // died. "2" itself is still held by the node map.
    panel->getSwichButton("2")->setSelected(true);
}

// ---- Looks ----

TEST_F(WidgetsTest, FadesKeepEveryOpacity) {
    KXUICanvasExt canvas;
    // Tries all 256 values, since a conversion to a fraction and back could lose one to rounding.
    for (int opacity = 0; opacity <= 255; ++opacity) {
        canvas.setOpacity(static_cast<std::uint8_t>(opacity));
        EXPECT_EQ(canvas.getOpacity(), opacity);
    }
    canvas.setAlpha(0.5f);
    // Half of 255 is 127.5, and the fraction is cut off.
    EXPECT_EQ(canvas.getOpacity(), 127);
}

TEST_F(WidgetsTest, ACanvasShowsOneTextOfEachKind) {
    KXUICanvasExt canvas;
    canvas.setSize(200, 60);
    // Null if no child has the tag or if the child is no label.
    const auto label = [&](int tag) { return dynamic_cast<engine::Label*>(canvas.getChildByTag(tag)); };
    canvas.setCanvasAsTextBox("one", true);
    // Text boxes carry tag 6 and labels tag 5. Holding the first label also keeps its address
    // taken, so the comparison with its successor below can't be fooled by reused memory.
    const Ref<engine::Label> first = label(6);
    EXPECT_EQ(first->getColor(), (engine::Color3{0xEF, 0xD4, 0xAA}));
    canvas.setCanvasAsTextBox("two", false);
    // The short form only changes the text of the label that is there. The long form, with its own
    // colour and font, puts a new label in its place.
    EXPECT_EQ(label(6), first.get());
    EXPECT_EQ(first->getString(), "two");
    canvas.setCanvasAsTextBox(true, "three", {255, 0, 0}, false, engine::HAlign::Left, 40, "Arial");
    EXPECT_NE(label(6), first.get());
    canvas.setCanvasAsLabel("four", false);
    EXPECT_EQ(label(5)->getString(), "four");
    // One text box and one label: the replaced text box is no longer a child.
    EXPECT_EQ(canvas.getChildrenCount(), 2u);
}

// ---- Regions of a map ----

/// The picture is 128 wide, and transparent in its corner.
TEST_F(WidgetsTest, MapPiecesTakeTouchesWhereTheyShowSomething) {
    const auto layout = [](const char* kind, const char* name, const char* picture) {
        return "<" + std::string(kind) + " name='" + name + "'" + kOn +
               "width='200' height='100'><layout style='COLOR' img='" + picture + "'/></" + kind + ">";
    };
    // A name that starts with "ditu_" or "dalu_" makes the widget go by the pixels of its picture.
    // In "east_ditu" the word stands at the end, so the whole rectangle takes touches, and so it
    // does if the picture is missing.
    const struct {
        const char* kind;
        const char* name;
        const char* picture;
        bool corner, middle, beside;  // whether it takes touches there; the picture is smaller than the widget
    } kPieces[] = {
        {"UEButton", "ditu_east", "ui/icon.png", false, true, false},
        {"UEImageBox", "dalu_east", "ui/icon.png", false, true, false},
        {"UEButton", "ditu_lost", "missing.png", true, true, true},
        {"UEButton", "east_ditu", "ui/icon.png", true, true, true},
    };
    for (const auto& piece : kPieces) {
        // Earlier panels stay under the root, but the newest covers them and takes the touches
        // that its widget refuses, so their widgets don't answer.
        const auto panel = openWith(layout(piece.kind, piece.name, piece.picture));
        const auto takes = [&](KXPoint place) {
            tap(place);
            return !told().empty();
        };
        EXPECT_EQ(takes({1, 1}), piece.corner) << piece.name;
        EXPECT_EQ(takes({20, 20}), piece.middle) << piece.name;
        // At 150 the touch is beyond the picture's 128 units but still within the widget's 200.
        EXPECT_EQ(takes({150, 20}), piece.beside) << piece.name;
    }
}

}  // namespace

/*
 * Checks the free functions that let screens handle widgets by name, along with small helpers for
 * times, keys and colours. The widget tests open a real layout and change it through these
 * functions, then read the widgets themselves to see the effect. Functions that put pictures or
 * numbers on a node find their earlier work by its tag, so calling them again updates or replaces
 * it instead of piling up children.
 */
#include "Classes/ui/util/ui_functions.h"

#include "Classes/items/item_show.h"
#include "VarskMobileCom/Ui/ui_edit/button.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "VarskMobileCom/Ui/ui_edit/switch_button.h"
#include "engine/nodes/digit_label.h"
#include "engine/nodes/label.h"
#include "engine/nodes/progress_timer.h"
#include "engine/nodes/sprite.h"
#include "tests/kxtek/files/file_places.h"
#include "tests/support/gl_surface.h"

namespace {

TEST(UIFunctions, SpellTimes) {
    EXPECT_EQ(numTimeToString(3725, true), "01:02:05");
    // 3725 seconds are 1 hour, 2 minutes and 5 seconds. Without hours the hour is dropped, not
    // added to the minutes.
    EXPECT_EQ(numTimeToString(3725, false), "02:05");
    // 90000 seconds are 25 hours; whole days are left out, so 1 hour remains.
    EXPECT_EQ(numTimeToString(90000, true), "01:00:00");
}

TEST(UIFunctions, FindTheNumberBehindAKey) {
    // The key alone counts as 0. A rest that isn't a number gives -1, and so does a text with
    // another key.
    const struct {
        const char* text;
        int number;
    } kCases[] = {{"btn12", 12}, {"btn", 0}, {"btnx", -1}, {"item3", -1}};
    for (const auto& c : kCases) EXPECT_EQ(getSubNumber(c.text, "btn"), c.number) << c.text;
    // The second value is a size, not a last index: nothing lies within an empty range, and 4 is
    // the last index of five.
    EXPECT_FALSE(checkRangeV(0, 0));
    EXPECT_TRUE(checkRangeV(4, 5));
}

TEST(UIFunctions, KnowSixQualities) {
    EXPECT_EQ(getQualityColor(5), 0xF2973F);
    // Qualities run from 0 to 5, and what lies outside gets the colour of 0.
    for (const int unknown : {-1, 6, 255}) EXPECT_EQ(getQualityColor(unknown), getQualityColor(0));
}

/// The gallery's layout, opened.
class WidgetFunctionsTest : public GLSurface {
  protected:
    WidgetFunctionsTest() : GLSurface(960, 640) {
        // Happens in the body, when places_ is already set up, because the layout is read from
        // there.
        surface_ = KXUIEditDecode::getInstance()->createFromFile("pelk_gallery/ui_gallery.gui.xml");
        slot_ = surface_->getUINode("hearth");
    }

    FilePlaces places_;
    engine::Ref<TopUIEditNode> surface_;
    // Belongs to the layout, so it is valid only as long as surface_ holds that.
    KXUIEComponent* slot_;
};

TEST_F(WidgetFunctionsTest, DriveWidgetsByName) {
    uiSetText(surface_.get(), "title", "Hall");
    uiSetText(surface_.get(), "push", "Go");
    uiSetText(surface_.get(), "tab_left", "North");
    EXPECT_EQ(surface_->getUILabel("title")->getText(), "Hall");
    EXPECT_EQ(surface_->getUIButton("push")->getText(), "Go");
    EXPECT_EQ(surface_->getSwichButton("tab_left")->getText(), "North");
    // The variants ending in 2 start from a widget instead of the whole layout, here from the
    // banner that contains the title.
    uiSetText2(surface_->getUINode("banner"), "title", "Yard");
    EXPECT_EQ(surface_->getUILabel("title")->getText(), "Yard");
    uiSetQualityColor(surface_.get(), "title", 3);
    EXPECT_EQ(surface_->getUILabel("title")->getLabel()->getColor(), engine::Color3({0x34, 0xC1, 0xE9}));

    uiShowNode(surface_.get(), "push", false);
    uiShowNode2(surface_->getUINode("gallery"), "sealed", false);
    EXPECT_FALSE(surface_->getUINode("push")->isVisible());
    EXPECT_FALSE(surface_->getUINode("sealed")->isVisible());
    uiEnableBtn(surface_.get(), "sealed", true);
    EXPECT_TRUE(surface_->getUINode("sealed")->isEnable());
    uiSelectBtn(surface_.get(), "tab_right", true);
    uiSpecialBtn(surface_.get(), "tab_right");
    EXPECT_TRUE(surface_->getSwichButton("tab_right")->getIsChecked());
    EXPECT_TRUE(surface_->getSwichButton("tab_right")->isKeepChecked());
}

TEST_F(WidgetFunctionsTest, CopeWithWhatIsMissing) {
    TopUIEditNode* const none = nullptr;
    // The calls run once without a layout and once with one in which the name is unknown or
    // belongs to another kind of widget: the title is no switch, and push is no label. They have
    // to return without doing anything.
    for (TopUIEditNode* const surface : {none, surface_.get()}) {
        uiShowNode(surface, "nobody", true);
        uiSetText(surface, "nobody", "x");
        uiEnableBtn(surface, "nobody", true);
        uiSelectBtn(surface, "title", true);
        uiSpecialBtn(surface, "title");
        uiSetQualityColor(surface, "push", 1);
        EXPECT_EQ(uiAddItemShow(surface, "nobody", 1, 1, 1, 1, 1), nullptr);
    }
    uiShowNode2(nullptr, "title", true);
    uiSetText2(surface_->getUINode("gallery"), "push", "x");
    EXPECT_EQ(surface_->getUIButton("push")->getText(), "Push") << "labels alone";
    // There is nothing to compare here; the call merely has to return when it gets no node.
    updateProgress(1, 2, nullptr, "demo/bar.png", 5);
    EXPECT_EQ(updateIcon(nullptr, "x.png", 5, true, true), nullptr);
    EXPECT_EQ(updateLabelNum(nullptr, "x.png", 5, 1), nullptr);
}

TEST_F(WidgetFunctionsTest, PutPicturesOnNodes) {
    const std::string picture = "demo/gem.png";
    updateProgress(1, 3, slot_, picture, 5);
    auto* const bar = dynamic_cast<engine::ProgressTimer*>(slot_->getChildByTag(5));
    EXPECT_NEAR(bar->getPercentage(), 33.33f, 0.01f);
    // A maximum of 0 must not be divided by; the bar shows 0. It is also the same bar as before,
    // found by its tag, so no second one lies on top.
    updateProgress(30, 0, slot_, picture, 5);
    EXPECT_EQ(slot_->getChildByTag(5), bar);
    EXPECT_EQ(bar->getPercentage(), 0);

    const std::size_t before = slot_->getParent()->getChildrenCount();
    for (const bool inside : {true, false}) {
        // Called twice on purpose: the second icon takes the place of the first, which the count
        // after the loop confirms for the one outside the slot.
        updateIcon(slot_, picture, 6, true, inside);
        const engine::Sprite* const icon = updateIcon(slot_, picture, 6, true, inside);
        EXPECT_EQ(icon->boundingBox().size, slot_->getContentSize());
        EXPECT_EQ(icon->getParent(), inside ? slot_ : slot_->getParent());
        // {40, 40} is the place within the slot. An icon outside is a child of the slot's parent,
        // so the slot's own position has to be added.
        const engine::Point shift = inside ? engine::Point() : slot_->getPosition();
        EXPECT_EQ(icon->getPosition(), engine::Point({40, 40}) + shift);
    }
    EXPECT_EQ(slot_->getParent()->getChildrenCount(), before + 1);

    engine::DigitLabel* const number = updateLabelNum(slot_, "demo/digits.png", 7, 120);
    EXPECT_EQ(updateLabelNum(slot_, "demo/digits.png", 7, 45), number);
    EXPECT_EQ(number->getString(), "45");
}

TEST_F(WidgetFunctionsTest, ConvertPointsOfTheDesign) {
    EXPECT_EQ(convertPoint(480, 320), engine::Point({480, 320}));
    // The design measures y from the top and the engine from the bottom. On a surface 640 high, 0
    // becomes 640, while the 320 above stays as it is.
    EXPECT_EQ(convertPoint(0, 0), engine::Point({0, 640}));
}

// ---- Item slots ----

TEST_F(WidgetFunctionsTest, FillItemSlots) {
    ItemShow* const slot = uiAddItemShow(surface_.get(), "hearth", -1, 7, 12, 3, 4);
    // The fields are unpacked by position, so this also pins down their order in the data.
    const auto [icon, count, quality, refineLevel] = *slot->getData();
    EXPECT_EQ((std::vector<int>{icon, count, quality, refineLevel}), (std::vector<int>{7, 12, 3, 4}));
    // The id of -1 is widened to an unsigned 64-bit number, which sets all its bits.
    EXPECT_EQ(slot->getUnitId(), ~u64{0});
    EXPECT_EQ(slot->getPosition(), engine::Point({40, 40}));
    EXPECT_TRUE(slot->getEnableTouchEffect());
    // A widget that already has a slot gets it back, so the two ways of asking share one.
    EXPECT_EQ(uiAddItemShow2(surface_->getUINode("gallery"), "hearth"), slot) << "one slot a widget";
}

}  // namespace

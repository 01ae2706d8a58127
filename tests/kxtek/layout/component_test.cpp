/*
 * Builds widgets from layout text and reads back what the attributes became: order, sounds, size,
 * touches and sight. The other tests work on small trees and on the stage, to see how widgets are
 * found by name, cleared of added nodes, drawn with a scale and heard when they enter.
 */
#include "kxtek/layout/component.h"

#include "engine/nodes/sprite.h"
#include "kxtek/layout/label.h"
#include "tests/kxtek/layout/layout_test.h"

namespace {

TEST_F(LayoutTest, ZIsAnOrderOrTwoSounds) {
    const struct {
        const char* z;
        int order, soundIn, soundOut;
    } kCases[] = {
        {"", 0, 0, 0},          {"0", 0, 0, 0},        {"5", 5, 0, 0},      {"99.9995", 99, 0, 0},
        {"100.007", 0, 100, 7}, {"-3.5", 0, -3, -500}, {"0.037", 0, 0, 37}, {"99999999999999", 0, 2000000, 0},
    };
    // 5 and 99.9995 are orders, cut to whole numbers. 100.007, -3.5 and 0.037 are sounds, the
    // whole part for soundIn and the thousandths for soundOut, so -3.5 gives -3 and -500. A huge
    // number is held at 2000000.
    for (const auto& c : kCases) {
        const auto widget = shown("<UECanvas z='" + std::string(c.z) + "'/>");
        EXPECT_EQ(widget->getZOrder(), c.order) << c.z;
        EXPECT_EQ(widget->getSoundIn(), c.soundIn) << c.z;
        EXPECT_EQ(widget->getSoundOut(), c.soundOut) << c.z;
    }
}

TEST_F(LayoutTest, AnOddSizeIsNeverGreaterThanItWasMeant) {
    const struct {
        const char* width;
        float used;
    } kCases[] = {{"48", 48}, {"48.5", 48}, {"-7", 0}, {"wide", 0}, {"", 0}, {"99999", 65535}};
    // Fractions are cut off, negative or unreadable widths give 0, and the greatest width is
    // 65535.
    for (const auto& c : kCases)
        EXPECT_EQ(shown("<UECanvas width='" + std::string(c.width) + "'/>")->getContentSize().width, c.used) << c.width;
}

TEST_F(LayoutTest, TouchesAndSightFollowFourAttributes) {
    const struct {
        const char* attributes;
        bool enabled, children, visible;
    } kCases[] = {
        {"", false, false, false},
        {"visible='True' enable='true' enable_childs='t'", false, true, true},
        {"visible='1' enable='true' enable_focus='true'", true, false, false},
        {"enable='false' enable_focus='true' enable_childs='true'", false, false, false},
        {"lock='' enable='true'", true, false, false},
        {"lock='' enable='false' enable_childs='true'", false, true, false},
    };
    // Without a lock attribute, a widget takes touches only if both enable and enable_focus are
    // true, and its children only if enable is true too. With lock present, even empty, enable
    // alone decides for the widget and enable_childs alone for the children. The words True, 1 and
    // t all count as true.
    for (const auto& c : kCases) {
        const auto widget = shown("<UECanvas " + std::string(c.attributes) + "/>");
        EXPECT_EQ(widget->isEnable(), c.enabled) << c.attributes;
        EXPECT_EQ(widget->isEnableChildren(), c.children) << c.attributes;
        EXPECT_EQ(widget->isVisible(), c.visible) << c.attributes;
    }
}

TEST_F(LayoutTest, TheNearestWidgetOfANameIsFoundAndOfSeveralTheLast) {
    const auto root = shown(R"(
        <UERoot><childs>
            <UECanvas name='twice' userTag='1'/>
            <UECanvas name='group'><childs>
                <UECanvas name='twice' userTag='2'/><UECanvas name='deep' userTag='3'/><UECanvas name='deep' userTag='4'/>
            </childs></UECanvas>
            <UECanvas name='twice' userTag='5'/>
        </childs></UERoot>)");
    const auto tagOf = [&root](const char* name, bool recursive) {
        const KXUIEComponent* const found = root->findChild(name, recursive);
        return found ? found->getEditUserTag() : -1;
    };
    // Tags 1 and 5 are direct children and come before the deeper 2; of these two the later one
    // wins.
    EXPECT_EQ(tagOf("twice", true), 5);
    EXPECT_EQ(tagOf("deep", true), 4);
    EXPECT_EQ(tagOf("deep", false), -1);
    // The last search starts at a widget named deep, and a widget doesn't find itself.
    EXPECT_FALSE(root->findChild("group", false)->findChild("deep", false)->findChild("deep", true));
}

TEST_F(LayoutTest, WhatPanelsAddedCanBeClearedAway) {
    const auto root = shown(
        "<UERoot><childs><UELabel name='label'/><UEScrollPan "
        "name='list'><childs><UECanvas/></childs></UEScrollPan></childs></UERoot>");
    KXUIEComponent* const label = root->findChild("label", false);
    KXUIEComponent* const list = root->findChild("list", false);
    const auto add = [](KXUIEComponent* widget) { widget->addComponent(engine::Sprite::create()); };
    for (KXUIEComponent* const widget : {root.get(), label, list}) add(widget);
    // Without recursion just the sprite of the root goes. Its two widgets stay, and so does the
    // sprite in the label.
    root->clearUnUEChirdren(false);
    EXPECT_EQ(root->getComponentCount(), 2u);
    EXPECT_EQ(label->getComponentCount(), 2u);
    root->clearUnUEChirdren(true);
    // What is left in the label was there before the sprite was added.
    EXPECT_EQ(label->getComponentCount(), 1u);
    EXPECT_EQ(list->getComponentCount(), 1u);
    EXPECT_EQ(list->getChildrenCount(), 1u);
}

TEST_F(LayoutTest, OnlyThePositionCountsUntilTransformsAreOn) {
    const auto box = shown(
        "<UECanvas visible='true' width='20' height='20' x='100' y='100'><layout style='COLOR' bgc='ffff0000' "
        "bdc='ffff0000'/></UECanvas>");
    // The anchor puts the box of 20 at 90 to 110, which holds (92, 92). A scale of 3 would stretch
    // it to 70 up to 130 and take in (80, 80), but that has no effect until transforms are on.
    box->setAnchorPoint({0.5f, 0.5f});
    box->setScale(3);
    const auto isRed = [this](int x, int y) { return pixelAt(*picture(), x, y).r > 200; };
    frames(1);
    EXPECT_TRUE(isRed(92, 92));
    EXPECT_FALSE(isRed(80, 80));
    box->setEnableTransForm(true);
    frames(1);
    EXPECT_TRUE(isRed(80, 80));
}

TEST_F(LayoutTest, ARootPlaysItsSoundEachTimeItEnters) {
    // This z sets soundOut to 5 and leaves soundIn at 0, so entering is silent at first.
    const auto root = shown("<UERoot z='0.005'/>");
    EXPECT_TRUE(sounds_.take().empty());
    root->setSoundIn(12);
    for (int i = 0; i < 2; ++i) {
        // The test's own reference keeps the root alive while it is off the stage.
        root->removeFromParent();
        stage_->addChild(root.get());
    }
    EXPECT_EQ(sounds_.take(), (std::vector{12, 12}));
}

}  // namespace

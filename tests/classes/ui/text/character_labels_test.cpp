/*
 * Checks groups of coloured nodes and labels that are built from one node per character. A group
 * passes a colour or opacity on to its children and answers with their mean, and the labels expose
 * their characters so that place and tint can be compared one by one. The tests need no fixture
 * and mostly look at nodes that are in no scene. The waving label is the exception: it moves with
 * the frames of the shared director.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "Classes/ui/text/cc_label_dynamic_sin.h"
#include "Classes/ui/text/cc_label_ttf_packed.h"
#include "Classes/ui/text/cc_layer_color_ex.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"
#include "engine/run/director.h"

namespace {

engine::Sprite* sprite(engine::Color3 color, std::uint8_t opacity) {
    engine::Sprite* const made = engine::Sprite::create();
    made->setColor(color);
    made->setOpacity(opacity);
    return made;
}

TEST(CCNodeRGB, AnswersWithTheMeanOfAllChildren) {
    CCNodeRGB* const group = CCNodeRGB::node();
    // With no children there is nothing to average, and the answer is opaque white.
    EXPECT_EQ(group->getColor(), engine::Color3({255, 255, 255}));
    EXPECT_EQ(group->getOpacity(), 255);
    EXPECT_FALSE(group->isOpacityModifyRGB());

    for (const int opacity : {255, 255, 0}) group->addChild(sprite({255, 128, 0}, static_cast<std::uint8_t>(opacity)));
    // (255 + 255 + 0) / 3 = 170.
    EXPECT_EQ(group->getOpacity(), 170);
    EXPECT_TRUE(group->isOpacityModifyRGB());
    // A plain node has no colour but counts in the mean as 0: opacity 510 / 4 = 127, red 765 / 4 =
    // 191 and green 384 / 4 = 96, with fractions cut off.
    group->addChild(engine::Node::create());
    EXPECT_EQ(group->getOpacity(), 127);
    EXPECT_EQ(group->getColor(), engine::Color3({191, 96, 0}));

    group->setColor({1, 2, 3});
    group->setOpacity(9);
    const auto* const child = dynamic_cast<engine::Sprite*>(group->getChildren()[1].get());
    EXPECT_EQ(child->getColor(), engine::Color3({1, 2, 3}));
    EXPECT_EQ(child->getOpacity(), 9);
}

TEST(CCNodeRGB, MovesItsChildrenToItsOrigin) {
    // The right and top edges count, not the sizes: 10 + 5 = 15 is farther out than 0 + 2.
    EXPECT_EQ(CCNodeRGB::CCRectUnion({10, 10, 5, 5}, {0, 0, 2, 2}), engine::Rect(0, 0, 15, 15));
    CCNodeRGB* const group = CCNodeRGB::node();
    engine::Node* const child = engine::Node::create();
    child->setContentSize({10, 10});
    child->setPosition({-20, 5});
    group->addChild(child);
    // The child covers -20 to -10 and 5 to 15. With the origin that becomes -20 to 0 and 0 to 15,
    // hence 20 x 15.
    EXPECT_EQ(group->unionBBoxOfChildren(), engine::Rect(-20, 0, 20, 15)) << "with the origin";
    group->arrangeChildrenPositionAccordingToSelfOrigin();
    // Moved by the corner of that union, (-20, 0): x goes from -20 to 0, while y stays at 5
    // because the union already begins at 0.
    EXPECT_EQ(child->getPosition(), engine::Point({0, 5}));
}

TEST(CCLabelDynamic, PutsCharactersSideBySide) {
    CCLabelDynamic* const label = CCLabelDynamic::labelWithStr("A灯🏮", 4, "Helvetica-Bold", 22, false);
    // The characters take 1, 3 and 4 bytes, so splitting by bytes would give 8 labels. The loop
    // below relies on there being three.
    ASSERT_EQ(label->getLabels()->count(), 3u);
    float x = 0;
    const char* const kCharacters[] = {"A", "灯", "🏮"};
    for (std::size_t i = 0; i < 3; ++i) {
        const auto* const one = dynamic_cast<engine::Label*>(label->getLabels()->objectAtIndex(i));
        EXPECT_EQ(one->getString(), kCharacters[i]);
        EXPECT_EQ(one->getPosition(), engine::Point({x, 0}));
        x += one->getContentSize().width + 4;
    }
    // The loop adds a gap after the last character too, which isn't part of the width.
    EXPECT_EQ(label->getContentSize().width, x - 4);
    EXPECT_EQ(CCLabelDynamic::labelWithStr("", 4, "Arial", 22, true)->getContentSize(), engine::Size());
}

TEST(CCLabelDynamic, TintsReachPlainCharactersAlone) {
    for (const bool packed : {false, true}) {
        CCLabelDynamic* const label = CCLabelDynamic::labelWithStr("AB", 0, "Arial", 22, packed);
        const auto* const first = dynamic_cast<engine::Label*>(label->getLabels()->objectAtIndex(0));
        const std::uint32_t before = first->getStyle().color;
        label->setColor(engine::Color3{1, 2, 3});
        // The plain tint leaves packed characters as they were, in their style and in their
        // colour, and changes the others.
        EXPECT_EQ(first->getStyle().color == before && first->getColor() != engine::Color3({1, 2, 3}), packed);
        // Fill and outline, each with the alpha in its top byte. The fill reaches both kinds, the
        // outline packed characters alone.
        label->setColor(0xFF112233, 0xFF445566);
        EXPECT_EQ(first->getColor(), engine::Color3({0x11, 0x22, 0x33}));
        EXPECT_EQ(first->getStyle().outlineColor == 0xFF445566, packed);
    }
}

TEST(CCLabelDynamicSin, RidesOnAWaveWhileStarted) {
    engine::Director& director = engine::Director::get();
    engine::Scene* const scene = engine::Scene::create();
    // Five characters over one period are a quarter period apart. The first two heights are
    // therefore 10 sin(a) and 10 cos(a), whose hypotenuse is 10 wherever the wave happens to
    // stand.
    CCLabelDynamicSin* const label = CCLabelDynamicSin::labelWithStr("ABCDE", 0, 10, 1, "Arial", 22, true);
    scene->addChild(label);
    director.replaceScene(scene);
    director.mainLoop(0.02f);
    const auto heights = [&] {
        std::vector<float> all;
        label->eachChild([&](const engine::Node* child) { all.push_back(child->getPosition().y); });
        return all;
    };
    EXPECT_EQ(heights(), std::vector<float>(5, 0.0f));
    label->startAction();
    director.mainLoop(0.02f);
    const std::vector<float> wave = heights();
    // One period: the ends are level, and half a period apart is the opposite height.
    EXPECT_NEAR(wave[0], wave[4], 0.01f);
    EXPECT_NEAR(wave[0], -wave[2], 0.01f);
    EXPECT_NEAR(wave[1], -wave[3], 0.01f);
    EXPECT_NEAR(std::hypot(wave[0], wave[1]), 10, 0.01f);
    label->finishAction();
    director.mainLoop(0.02f);
    // Finishing freezes the characters where they are and doesn't bring them back to the line.
    EXPECT_EQ(heights(), wave);
    EXPECT_FALSE(label->isStarted());
    // The director is shared by the whole test program, so the scene is taken out again. The label
    // belongs to that scene and may not be used after this.
    director.releaseScenes();
}

TEST(CCLayerColorEx, FadesWithItsChildren) {
    CCLayerColorEx* const layer = CCLayerColorEx::layerWithColorWidthHeight({1, 2, 3, 100}, 30, 20);
    engine::Sprite* const child = sprite({}, 255);
    layer->addChild(child);
    // The layer answers with its own alpha and not with the 255 of its child, yet setting it
    // changes both.
    EXPECT_EQ(layer->getOpacity(), 100);
    layer->setOpacity(40);
    EXPECT_EQ(layer->getOpacity(), 40);
    EXPECT_EQ(child->getOpacity(), 40);
}

}  // namespace

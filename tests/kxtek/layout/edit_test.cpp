/*
 * Checks how a KXUIEdit turns layout XML into a tree of nodes, and how it looks up the pictures,
 * sprites and effects that the attributes name. Most tests feed it a snippet through parsed() or a
 * file written to places_, then read the nodes that come back; the gallery tests draw frames and
 * compare them with a stored picture. The loader holds pictures, and remembers a failed look-up,
 * until releaseAllImages(), which some tests call to tell its share from that of the panels.
 */
#include "kxtek/layout/edit.h"

#include <GLES2/gl2.h>

#include <filesystem>

#include "engine/base/message_box.h"
#include "kxtek/layout/edit_root.h"
#include "kxtek/layout/file_node.h"
#include "kxtek/particles/particle_system.h"
#include "kxtek/resource/game_studio.h"
#include "kxtek/ui/base_image.h"
#include "kxtek/ui/base_rect.h"
#include "tests/kxtek/layout/layout_test.h"
#include "tests/support/expect_log.h"
#include "tests/support/heap_bytes.h"
#include "tests/support/picture.h"

namespace {

// ---- Layouts ----

TEST_F(LayoutTest, TheGalleryShowsEveryKindOfWidget) {
    const engine::Ref<engine::Node> gallery = edit_.createFromFile("pelk_gallery/ui_gallery.gui.xml");
    ASSERT_TRUE(gallery);
    gallery->setPosition({40, 40});
    stage_->addChild(gallery.get());
    frames(2);
    EXPECT_TRUE(looksLike(*picture(), "kxtek/layout/gallery.png"));
}

// "b" vanishes along with the canvas inside it, and "d" is dropped because the second childs
// element is not read, so "a" and "c" remain in their order.
TEST_F(LayoutTest, OnlyTheFirstChildsCountAndUnknownElementsAreSkipped) {
    // parsed() writes the short names out in full, so the log shows the whole package name. The
    // line is announced before the parsing that causes it.
    expectErrorLine("UIEdit: can not create component: com.v2q.studio.ui.edit.gui.UEWheel");
    const auto root = shown(R"(
        <UERoot>
            <childs><UECanvas name='a'/><UEWheel name='b'><childs><UECanvas/></childs></UEWheel><UECanvas name='c'/></childs>
            <childs><UECanvas name='d'/></childs>
        </UERoot>)");
    std::string names;
    for (const auto& child : root->getComponents()) names += dynamic_cast<KXUIEComponent*>(child.get())->getName();
    EXPECT_EQ(names, "ac");
    // The box of the assertion is looked for after a frame, and closed here so that it does not
    // stay open beyond this test.
    frames(1);
    ASSERT_EQ(engine::openMessageBoxes().size(), 1u);
    EXPECT_EQ(engine::openMessageBoxes()[0].title, "Assert error");
    engine::closeMessageBox();
}

// Attributes alone give no widget; a single child element is enough, even one that is not a widget
// itself.
TEST_F(LayoutTest, WithoutChildElementsOrWithoutAFileThereIsNoLayout) {
    EXPECT_FALSE(edit_.createFromXML(*parsed("<UERoot name='a' visible='true'/>")));
    EXPECT_TRUE(edit_.createFromXML(*parsed("<UERoot><layout style='NULL'/></UERoot>")));
    EXPECT_FALSE(edit_.createFromFile("pelk_gallery/missing.gui.xml"));
}

// The outer file holds the inner one, which names the outer again. The loader fills the first file
// node but leaves the second without content, and that ends the recursion.
TEST_F(LayoutTest, ALayoutCannotHoldItself) {
    places_.write("outer.gui.xml",
                  parsed("<UERoot><childs><UEFileNode fileName='inner.gui.xml'/></childs></UERoot>")->toString());
    places_.write(
        "inner.gui.xml",
        parsed("<UERoot width='70'><childs><UEFileNode fileName='outer.gui.xml' width='9'/></childs></UERoot>")
            ->toString());
    // Both files were written to places_, so the loader has to look there instead of in the
    // packaged resources.
    edit_.setRoot("save://");
    const engine::Ref<KXUIEditRoot> outer = dynamic_cast<KXUIEditRoot*>(edit_.createFromFile("outer.gui.xml"));
    ASSERT_TRUE(outer);
    const auto* const inner = dynamic_cast<KXUIFileNode*>(outer->getComponents()[0].get());
    ASSERT_TRUE(inner->getContent());
    // This file node has no width attribute and takes the 70 of the root that it loaded. The one
    // below it loaded nothing, so it keeps its own 9.
    EXPECT_EQ(inner->getWidth(), 70);
    const auto* const again = dynamic_cast<KXUIFileNode*>(inner->getContent()->getComponents()[0].get());
    EXPECT_FALSE(again->getContent());
    EXPECT_EQ(again->getWidth(), 9);
}

TEST_F(LayoutTest, DerivedLoadersMayLeaveOutAndReplace) {
    struct Picky : KXUIEdit {
        // Sees each widget before its children are attached. Setting skip keeps the widget but
        // leaves out its children; returning another node puts that in the widget's place, and the
        // children go to the replacement.
        engine::Node* convertToOtherStyle(KXUIEComponent* widget, const XMLNode*, bool& skip) override {
            skip = widget->getName() == "closed";
            return widget->getName() == "plain" ? engine::Node::create() : widget;
        }
    } edit;
    const auto* const root = dynamic_cast<KXUIEComponent*>(edit.readInternal(*parsed(R"(
        <UERoot><childs>
            <UECanvas name='closed'><childs><UECanvas/></childs></UECanvas>
            <UECanvas name='plain'><childs><UECanvas/></childs></UECanvas>
        </childs></UERoot>)")));
    const engine::Node::Children& children = root->getComponents();
    EXPECT_EQ(children[0]->getChildrenCount(), 0u);
    EXPECT_FALSE(dynamic_cast<KXUIEComponent*>(children[1].get()));
    EXPECT_EQ(children[1]->getChildrenCount(), 1u);
}

// ---- Pictures ----

TEST_F(LayoutTest, ImagesAreBricksOrFiles) {
    // A brick is named by sheet, name and index. An index beyond the brick's pictures still gives
    // an image, with an empty clip, whereas an unknown name gives none at all.
    const struct {
        const char* text;
        KXRect size;  // where a brick lies changes with its sheet
    } kImages[] = {
        {"#ui/common.xml|button|3", {0, 0, 28, 28}},
        {"#ui/common.xml|button|99", {0, 0, 0, 0}},
        {"ui/plain.png", {0, 0, 128, 64}},
    };
    for (const auto& c : kImages) {
        const auto image = edit_.getUILayerImage(c.text);
        ASSERT_TRUE(image) << c.text;
        EXPECT_EQ(KXRect(0, 0, image->getClip().width, image->getClip().height), c.size) << c.text;
        EXPECT_EQ(image->getName(), c.text);
    }
    // In turn: no index, an unknown brick, a missing sheet, a bare mark, nothing, and a missing
    // file.
    for (const char* const text :
         {"#ui/common.xml|button", "#ui/common.xml|wheel|0", "#ui/missing.xml|button|0", "#", "", "ui/missing.png"})
        EXPECT_FALSE(edit_.getUILayerImage(text)) << text;
}

TEST_F(LayoutTest, SpritesNeedAllFourParts) {
    // Starts at a value that no look-up here yields, to show that a failed one leaves the caller's
    // row alone. The last call then sets it to 1, from the fourth part of the text.
    u16 row = 9;
    // The first lacks the row, the second the leading @, and the third names a sprite that the
    // sheet does not have.
    for (const char* const text :
         {"@ui/common.xml|icon|fire", "ui/common.xml|icon|fire|1", "@ui/common.xml|icon|ice|1"})
        EXPECT_FALSE(edit_.getUIResSprite(text, row)) << text;
    EXPECT_EQ(row, 9);
    EXPECT_TRUE(edit_.getUIResSprite("@ui/common.xml|icon|fire|1", row));
    EXPECT_EQ(row, 1);
}

TEST_F(LayoutTest, FramesTakeTheFirstKindOfPictureThatTheyName) {
    // Where several pictures are named, the atlas wins over the img, and a sprite over the atlas;
    // the sprite also changes the style to SPRITE and leaves the image name empty. COLOR ignores
    // the img, and a style with an unknown name becomes NONE.
    const struct {
        const char* attributes;
        UIBaseStyle style;
        const char* image;
        bool repeats;
    } kFrames[] = {
        {"style='COLOR' img='ui/frame.png'", UIBaseStyle::COLOR, "", false},
        {"style='IMAGE_STYLE_ALL_9' img='ui/frame.png' repeat='true'", UIBaseStyle::IMAGE_STYLE_ALL_9, "ui/frame.png",
         true},
        {"style='IMAGE_STYLE_ALL_9' img='ui/frame.png' atlas='#ui/common.xml|frame|0'", UIBaseStyle::IMAGE_STYLE_ALL_9,
         "#ui/common.xml|frame|0", false},
        {"style='IMAGE_STYLE_ALL_9' atlas='#ui/common.xml|frame|0' sprite='@ui/common.xml|icon|fire|0'",
         UIBaseStyle::SPRITE, "", false},
        {"style='unknown' img='ui/frame.png'", UIBaseStyle::NONE, "", false},
    };
    for (const auto& c : kFrames) {
        const auto frame =
            edit_.getLayout(parsed("<layout clip='7' bgc='80ff0000' " + std::string(c.attributes) + "/>").get());
        EXPECT_EQ(frame->getStyle(), c.style) << c.attributes;
        EXPECT_EQ(frame->getImgName(), c.image) << c.attributes;
        EXPECT_EQ(frame->isRepeat(), c.repeats) << c.attributes;
        // bgc is read as alpha, red, green, blue: 80ff0000 is a half-transparent red. No border
        // colour is given, so that one stays 0.
        EXPECT_EQ(frame->getColor().toARGB(), 0x80FF0000u) << c.attributes;
        EXPECT_EQ(frame->getBorderColor().toARGB(), 0u) << c.attributes;
    }
    EXPECT_FALSE(edit_.getLayout(nullptr));
}

TEST_F(LayoutTest, CodeMakesFramesOfTheSamePictures) {
    // Receives the size of the brick. The pointer is optional, as the next call passes null.
    engine::Size size;
    EXPECT_TRUE(
        edit_.createUIBaseRectFromAtlas("ui/common.xml", "button", 5, UIBaseStyle::IMAGE_STYLE_BACK_4, 0, &size)
            ->getImage());
    EXPECT_EQ(size, (engine::Size{28, 28}));
    // An unknown brick still gives a frame, only without an image; an unknown sprite, in the last
    // check, gives no frame.
    EXPECT_FALSE(
        edit_.createUIBaseRectFromAtlas("ui/common.xml", "wheel", 5, UIBaseStyle::IMAGE_STYLE_BACK_4, 0, nullptr)
            ->getImage());
    EXPECT_TRUE(edit_.createUIBaseRectFormImage("ui/frame.png", UIBaseStyle::IMAGE_STYLE_BACK_4, 0)->getImage());
    EXPECT_TRUE(edit_.createUIBaseRectFormSprite("ui/common.xml", "icon", "fire", 1)->getSprite());
    EXPECT_FALSE(edit_.createUIBaseRectFormSprite("ui/common.xml", "icon", "ice", 1));
}

TEST_F(LayoutTest, AFileThatFailedIsNotTriedAgainUntilAllIsReleased) {
    // The loader adds "res/" to this root for such an image, so coin.png is looked for at
    // ui/res/coin.png.
    edit_.setRoot("save://ui");
    EXPECT_FALSE(edit_.getUIResImage("coin.png"));
    std::filesystem::create_directories(places_.path() + "ui/res");
    places_.write("ui/res/coin.png", FilePlaces::packaged("pelkui/res/ui/icon.png"));
    // The file is in place by now, but the failure is remembered, and only the release below makes
    // the loader look again.
    EXPECT_FALSE(edit_.getUIResImage("coin.png"));
    edit_.releaseAllImages();
    EXPECT_TRUE(edit_.getUIResImage("coin.png"));
}

TEST_F(LayoutTest, WhatAPanelShowsOutlivesTheLoadersShare) {
    const engine::Ref<engine::Node> gallery = edit_.createFromFile("pelk_gallery/ui_gallery.gui.xml");
    gallery->setPosition({40, 40});
    stage_->addChild(gallery.get());
    EXPECT_GT(edit_.getMemSize(), 0u);
    // Comes before the first frame, so all the drawing happens after the loader has let go. The
    // picture can match only if the nodes hold their images themselves.
    edit_.releaseAllImages();
    EXPECT_EQ(edit_.getMemSize(), 0u);
    frames(2);
    EXPECT_TRUE(looksLike(*picture(), "kxtek/layout/gallery.png"));
}

TEST_F(LayoutTest, TwoHundredPanelsLeaveNothingBehind) {
    const auto open = [this](int times) {
        for (int i = 0; i < times; ++i) {
            // One pool for each round, so that what a panel leaves to the pool is freed before the
            // next one opens.
            engine::AutoreleasePool pool;
            stage_->addChild(edit_.createFromFile("pelk_gallery/ui_gallery.gui.xml"));
            frames(1);
            stage_->removeAllChildren();
            glFinish();  // until then the driver keeps what was drawn
        }
    };
    // The first rounds fill what is loaded once and then kept. Measured without them, that would
    // look like a leak.
    open(3);
    const u64 pictures = KXTexture2DManager::getInstance()->allTexMemSize();
    const std::size_t bytes = heapBytes();
    open(200);
    EXPECT_EQ(KXTexture2DManager::getInstance()->allTexMemSize(), pictures);
    // 10,000 bytes over 200 panels allow less than 50 for each, so even a small object lost with
    // every panel would show. Textures get no such slack.
    EXPECT_LT(heapBytes(), bytes + 10'000);
}

// ---- Effects and places ----

TEST_F(LayoutTest, AnEffectFillsItsWidget) {
    GameStudio studio("v2q");
    // The fixture's loader has no studio, and effects need one, so this test makes its own.
    KXUIEdit edit("res://pelkui", &studio);
    const struct {
        const char* effect;
        bool exists;
    } kCases[] = {{"1001|glow", true}, {"1001", true}, {"glow|1001", false}, {"77", false}, {"", false}};
    // The number has to come first: "1001|glow" finds the effect, "glow|1001" does not. An effect
    // that is not found leaves the widget with just the canvas from its childs.
    for (const auto& c : kCases) {
        const engine::Ref<engine::Node> widget =
            edit.readInternal(*parsed("<UECanvas width='61' height='40' uiEffect='" + std::string(c.effect) +
                                      "'><childs><UECanvas/></childs></UECanvas>"));
        ASSERT_EQ(widget->getChildrenCount(), c.exists ? 2u : 1u) << c.effect;
        if (!c.exists) continue;
        EXPECT_TRUE(dynamic_cast<ParticleSystemExt*>(widget->getChildren()[1].get()));
        // The middle of 61 x 40 in whole numbers: 61 / 2 gives 30, not 30.5.
        EXPECT_EQ(widget->getChildren()[1]->getPosition(), (engine::Point{30, 20}));
    }
    EXPECT_FALSE(edit_.getEffectNode(nullptr, "1001"));
}

TEST_F(LayoutTest, AnchorsPutOneCornerOntoAnother) {
    // All rows share this node. The last one, with an anchor outside the enum, expects exactly
    // what the row before it leaves behind, so keep those two together.
    const engine::Ref<engine::Node> node = engine::Node::create();
    UIBaseComponent box(100, 50);
    // The node's own anchor is put on the same corner of the 100 x 50 box: R_C gives {1, 0.5} at
    // (100, 25). A negative scaleY mirrors the node about its anchor, so the anchor's y becomes 1
    // - y to keep it on the same side; L_T then has {0, 1}.
    const struct {
        KXImgAnchor anchor;
        float scaleY;
        engine::Point nodeAnchor, position;
    } kCases[] = {
        {L_T, 1, {0, 0}, {0, 0}},       {L_T, -1, {0, 1}, {0, 0}},
        {R_C, 1, {1, 0.5f}, {100, 25}}, {C_B, 1, {0.5f, 1}, {50, 50}},
        {R_B, -1, {1, 0}, {100, 50}},   {static_cast<KXImgAnchor>(9), 1, {1, 0}, {100, 50}},
    };
    for (const auto& c : kCases) {
        node->setScaleY(c.scaleY);
        KXUIEdit::reSetAnchorWithImageAnchor(c.anchor, node.get(), &box);
        EXPECT_EQ(node->getAnchorPoint(), c.nodeAnchor) << c.anchor;
        EXPECT_EQ(node->getPosition(), c.position) << c.anchor;
    }
}

}  // namespace

/*
 * Draws picture nodes on a GL surface and compares what appears with small maps of coloured cells.
 * Test pictures are built from letters, used directly as textures or written as files to a scratch
 * folder from which the engine's file reader is made to read. The method seen() clears the
 * surface, visits one node and turns the pixels back into letters, so input and result are written
 * alike. Labels and ripples don't fit such a grid and are compared by pixel instead. Sprites,
 * frames, progress timers, digit strips, particles and menu items go through this path, along with
 * missing files.
 */
#include "engine/nodes/sprite.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/files/package.h"
#include "engine/gl/texture.h"
#include "engine/nodes/digit_label.h"
#include "engine/nodes/label.h"
#include "engine/nodes/layer.h"
#include "engine/nodes/menu.h"
#include "engine/nodes/particle_node.h"
#include "engine/nodes/progress_timer.h"
#include "engine/nodes/ripple_sprite.h"
#include "engine/nodes/texture_cache.h"
#include "engine/run/director.h"
#include "engine/run/touch.h"
#include "tests/support/expect_log.h"
#include "tests/support/gl_surface.h"
#include "tests/support/places.h"

namespace engine {
namespace {

/// Pictures are made of cells of one colour each; files come from a folder of the test's own.
class PictureNodes : public GLSurface {
  protected:
    PictureNodes() {
        // The reader captures this and reads from folder_, so it has to be replaced before the
        // folder goes; the destructor does so. A file that can't be opened yields no value, which
        // is how the tests get their missing pictures.
        setFileReader([this](const std::string& name) -> std::optional<Bytes> {
            std::ifstream file(folder_.path() + name, std::ios::binary);
            if (!file) return std::nullopt;
            return Bytes(std::istreambuf_iterator<char>(file), {});
        });
    }
    ~PictureNodes() override {
        // Both caches are emptied in the destructor's body, while the surface in the base class
        // still exists, and no texture from one test is found by the next.
        TextureCache::install(nullptr);
        SpriteFrameCache::shared().removeAll();
        setFileReader({});
    }

    /// Cells of 10 x 10 pixels: r, g, b, w or a dot for a transparent one.
    static Ref<Image> cells(const std::vector<std::string>& rows) {
        // The first row sets the width, so all rows must have the same length. It is also the top
        // of the picture.
        const auto image =
            Ref<Image>::adopt(new Image(static_cast<int>(rows[0].size()) * 10, static_cast<int>(rows.size()) * 10));
        std::uint8_t* pixel = image->pixels();
        for (int y = 0; y < image->height(); ++y)
            for (int x = 0; x < image->width(); ++x, pixel += 4) {
                const char cell = rows[y / 10][x / 10];
                // White has all three channels; a dot has none and gets no alpha either.
                const auto part = [&](char channel) { return cell == channel || cell == 'w' ? 255 : 0; };
                pixel[0] = part('r');
                pixel[1] = part('g');
                pixel[2] = part('b');
                pixel[3] = cell == '.' ? 0 : 255;
            }
        return image;
    }
    void writePicture(const std::string& name, const std::vector<std::string>& rows) const {
        // A fatal assertion needs a function returning void, and it leaves this helper alone, not
        // the test that called it.
        ASSERT_TRUE(cells(rows)->savePng(folder_.path() + name));
    }
    void writeText(const std::string& name, const std::string& text) const {
        std::ofstream(folder_.path() + name) << text;
    }

    /// Draws the node alone and reads the surface back in the same cells, from the lower left corner.
    std::vector<std::string> seen(Node& node, int columns, int rows) {
        clear();
        node.visit();
        const Ref<Image> image = picture();
        std::vector<std::string> result(rows);
        for (int row = 0; row < rows; ++row)
            for (int column = 0; column < columns; ++column) {
                // Takes the middle of each cell, away from blended edges. The rows read are the
                // lowest ones of the surface, listed from the top: with two of them, row 0 is
                // sampled at height_ - 15 and row 1 at height_ - 5.
                const Color4 c = pixelAt(*image, column * 10 + 5, height_ - (rows - row) * 10 + 5);
                // Red counts 1, green 2 and blue 4, and the sum picks the letter: red with green
                // is 3, a y. Channels up to 127 count as dark, so a faint colour reads as a dot
                // just like bare ground.
                const int bits = (c.r > 127) | (c.g > 127) << 1 | (c.b > 127) << 2;
                result[row] += ".rgybmcw"[bits];
            }
        return result;
    }

    ScratchFolder folder_;
};

using Cells = std::vector<std::string>;

TEST_F(PictureNodes, SpritesShowPiecesAndFlipThem) {
    const Ref<Texture> texture = Texture::fromImage(cells({"rgb", "wrg"}).get());
    const Ref<Sprite> sprite = Sprite::create(texture.get());
    sprite->setAnchorPoint({0, 0});
    EXPECT_EQ(seen(*sprite, 3, 2), (Cells{"rgb", "wrg"}));
    sprite->setFlipX(true);
    EXPECT_EQ(seen(*sprite, 3, 2), (Cells{"bgr", "grw"}));
    // The piece is measured from the upper left corner of the texture and flipped within itself: r
    // and g from the upper row appear as "gr". Being 10 high, it now stands in the lower row.
    sprite->setTextureRect({0, 0, 20, 10});
    EXPECT_EQ(seen(*sprite, 3, 2), (Cells{"...", "gr."}));
    EXPECT_EQ(sprite->getContentSize(), (Size{20, 10}));
    sprite->setFlipX(false);
    sprite->setScaleY(-1);  // as below the UI's flip, with the position at the upper edge
    sprite->setPosition({0, 20});
    // With y turned over, the sprite hangs down from its position at 20 and fills heights 0 to 20,
    // upper row at the bottom.
    sprite->setTextureRect({0, 0, 20, 20});
    EXPECT_EQ(seen(*sprite, 2, 2), (Cells{"wr", "rg"}));

    // Without a texture the sprite fills its rectangle with its colour.
    Sprite* const block = Sprite::create();
    block->setTextureRect({0, 0, 10, 10});
    block->setColor({0, 0, 255});
    block->setAnchorPoint({0, 0});
    EXPECT_EQ(seen(*block, 2, 1), (Cells{"b."}));
    block->setOpacity(100);
    // At opacity 100 of 255 the blue falls below the threshold of seen(), hence the dot.
    EXPECT_EQ(seen(*block, 2, 1), (Cells{".."}));
}

TEST_F(PictureNodes, FramesComeByNameFromASheet) {
    writePicture("sheet.png", {"rgb"});
    writeText("sheet.plist",
              "<plist><dict><key>frames</key><dict>"
              "<key>green.png</key><dict><key>frame</key><string>{{10,0},{10,10}}</string></dict>"
              "<key>none.png</key><dict><key>frame</key><string>here</string></dict>"
              "</dict></dict></plist>");
    // The rectangle of none.png can't be parsed. That costs an error line and this one frame,
    // while the sheet as a whole still loads.
    expectErrorLine("none.png");
    ASSERT_TRUE(SpriteFrameCache::shared().addSpriteFrames("sheet.plist", "sheet.png"));
    const Ref<Sprite> sprite = Sprite::createWithFrameName("green.png");
    ASSERT_TRUE(sprite);
    sprite->setAnchorPoint({0, 0});
    EXPECT_EQ(seen(*sprite, 2, 1), (Cells{"g."}));
    EXPECT_EQ(Sprite::createWithFrameName("none.png"), nullptr);

    // Dropping the cached things leaves what is shown alone.
    SpriteFrameCache::shared().removeSpriteFrames("sheet.plist");
    EXPECT_EQ(SpriteFrameCache::shared().frameByName("green.png"), nullptr);
    TextureCache::shared().removeUnusedTextures();
    // The sprite still holds the sheet's texture, so it doesn't count as unused and survives the
    // sweep.
    EXPECT_EQ(TextureCache::shared().count(), 1u);
    EXPECT_EQ(seen(*sprite, 2, 1), (Cells{"g."}));

    EXPECT_FALSE(SpriteFrameCache::shared().addSpriteFrames("missing.plist", "sheet.png"));
    EXPECT_EQ(Sprite::create("missing.png"), nullptr);
}

TEST_F(PictureNodes, ProgressTimersShowAShare) {
    const Ref<Texture> texture = Texture::fromImage(cells({"wwww", "wwww", "wwww", "wwww"}).get());
    Sprite* const picture = Sprite::create(texture.get());
    picture->setScale(3);  // doesn't count
    ProgressTimer* const timer = ProgressTimer::create(picture);
    timer->setAnchorPoint({0, 0});
    EXPECT_EQ(timer->getContentSize(), (Size{40, 40}));
    // Radial timers start at the top and run clockwise about the midpoint, so 25 percent from the
    // centre is the upper right quarter. From the lower left corner the same quarter turn sweeps
    // the whole picture. Bars grow from the midpoint along the axes in the rate: 50 percent both
    // ways shows the middle 20 x 20 of 40 x 40. Shares outside 0 to 100 are held to that range.
    const struct {
        ProgressType type;
        Point midpoint, rate;
        float percentage;
        Cells shown;
    } kCases[] = {
        {ProgressType::Radial, {0.5f, 0.5f}, {}, 25, {"..ww", "..ww", "....", "...."}},
        {ProgressType::Radial, {0.5f, 0.5f}, {}, 75, {"..ww", "..ww", "wwww", "wwww"}},
        {ProgressType::Radial, {0.5f, 0.5f}, {}, 300, {"wwww", "wwww", "wwww", "wwww"}},
        {ProgressType::Radial, {0.5f, 0.5f}, {}, -1, {"....", "....", "....", "...."}},
        {ProgressType::Radial, {0, 0}, {}, 25, {"wwww", "wwww", "wwww", "wwww"}},
        {ProgressType::Bar, {0.5f, 0}, {0, 1}, 50, {"....", "....", "wwww", "wwww"}},
        {ProgressType::Bar, {0.5f, 0.5f}, {1, 1}, 50, {"....", ".ww.", ".ww.", "...."}},
        {ProgressType::FromLeft, {0, 1}, {1, 0}, 75, {"www.", "www.", "www.", "www."}},
        {ProgressType::FromRight, {1, 1}, {1, 0}, 25, {"...w", "...w", "...w", "...w"}},
    };
    for (const auto& c : kCases) {
        SCOPED_TRACE(&c - kCases);
        timer->setMidpoint(c.midpoint);
        timer->setBarChangeRate(c.rate);
        timer->setType(c.type);
        timer->setPercentage(c.percentage);
        EXPECT_EQ(seen(*timer, 4, 4), c.shown);
    }
    timer->setPercentage(100);
    timer->setOpacity(50);
    // Opacity set on the timer must reach the picture: white at 50 of 255 reads as a dot.
    EXPECT_EQ(seen(*timer, 1, 1), (Cells{"."}));
}

TEST_F(PictureNodes, DigitLabelsShowTheCellsOfTheirStrip) {
    writePicture("digits.png", {"rgb"});
    const Ref<DigitLabel> label = DigitLabel::create("", "digits.png", 10, 10, '0');
    EXPECT_EQ(label->getContentSize(), (Size{0, 10}));
    label->setString("2/0301");
    EXPECT_EQ(label->getContentSize(), (Size{60, 10}));
    // Cells count from '0', so 2, 0 and 1 give b, r and g. The slash lies before the strip and 3
    // beyond its three cells; both stay blank but keep their width, which makes six characters 60
    // wide.
    EXPECT_EQ(seen(*label, 7, 1), (Cells{"b.r.rg."}));
    // A missing strip still yields a label, one that draws nothing.
    DigitLabel* const without = DigitLabel::create("1", "missing.png", 10, 10, '0');
    EXPECT_EQ(seen(*without, 1, 1), (Cells{"."}));
}

/// The colours of the surface's pixels, brightest first wherever any is strong.
bool shows(const Image& image, Color3 wanted) {
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x) {
            const Color4 c = pixelAt(image, x, y);
            // One pixel within 60, summed over the three channels, is enough. Pure red and pure
            // green are 510 apart, so they can't be mistaken for each other.
            if (std::abs(c.r - wanted.r) + std::abs(c.g - wanted.g) + std::abs(c.b - wanted.b) < 60) return true;
        }
    return false;
}

TEST_F(PictureNodes, LabelsKeepColourAndSamplingThroughEveryText) {
    constexpr Color3 kRed{255, 0, 0};
    constexpr Color3 kGreen{0, 255, 0};
    constexpr Color3 kBlue{0, 0, 255};
    // The outline's top byte is its alpha: 0 leaves the outline out, the other value is opaque
    // blue. Blue is therefore expected in the second round alone.
    for (const std::uint32_t outline : {0u, 0xFF0000FFu}) {
        TextStyle style;
        style.font = "Helvetica-Bold";
        style.size = 40;
        style.color = 0xFF0000;  // no alpha byte: opaque
        style.outline = 8;
        style.outlineColor = outline;
        const Ref<Label> label = Label::create("", style);
        // Set while the text is still empty, to see that the setting outlasts the new picture made
        // for "HHH".
        label->getTexture()->setAntiAlias(false);
        label->setAnchorPoint({0, 0});
        label->setString("HHH");
        const Size size = label->getContentSize();
        EXPECT_GT(size.width, 40);
        EXPECT_GT(size.height, 30);
        EXPECT_FALSE(label->getTexture()->antiAlias());

        const auto look = [&] {
            clear();
            label->visit();
            return picture();
        };
        EXPECT_TRUE(shows(*look(), kRed));
        label->setColor(kGreen);
        EXPECT_EQ(label->getColor(), kGreen);
        EXPECT_TRUE(shows(*look(), kGreen));
        // The new colour replaces the red of the style and doesn't mix with it; the outline keeps
        // its own blue.
        EXPECT_FALSE(shows(*look(), kRed));
        EXPECT_EQ(shows(*look(), kBlue), outline != 0);
        // The texture's contents are lost with the context, so the text has to be made anew, in
        // the colour set later and at the same size.
        destroyAndRestoreContext();
        EXPECT_TRUE(shows(*look(), kGreen));
        EXPECT_EQ(label->getContentSize(), size);
        label->setString("");
        EXPECT_FALSE(shows(*look(), kGreen));
    }
}

TEST_F(PictureNodes, RipplesBendThePictureUntilTheyCalmDown) {
    writePicture("lake.png", Cells(12, "rgbrgbrgbrgb"));
    EXPECT_EQ(RippleSprite::create("missing.png"), nullptr);
    const Ref<RippleSprite> lake = RippleSprite::create("lake.png");
    lake->setAnchorPoint({0, 0});
    // Whole pixels are compared, since a ripple may shift the picture by less than the middle of a
    // cell would show.
    const auto pixels = [&] {
        clear();
        lake->visit();
        const Ref<Image> now = picture();
        return std::vector(now->pixels(), now->pixels() + now->width() * now->height() * 4);
    };
    const auto calm = pixels();
    // The picture is 120 pixels wide, so a touch at 500 must not start a wave.
    lake->touch({500, 60}, 512, 20);
    EXPECT_TRUE(lake->isCalm()) << "the finger was beside it";
    lake->touch({60, 60}, 512, 20);
    lake->update(0.05f);
    EXPECT_NE(pixels(), calm);
    int frames = 0;
    while (!lake->isCalm() && ++frames < 1000) lake->update(1 / 60.0f);
    EXPECT_GT(frames, 30);
    EXPECT_LT(frames, 600);
    // Exact equality: once calm, the lake must not keep any trace of the waves.
    EXPECT_EQ(pixels(), calm);
}

TEST_F(PictureNodes, ParticlesFlyAsTheirFileSays) {
    writePicture("spark.png", {"w"});
    writeText("spark.plist",
              "<plist><dict><key>texture</key><string>spark.png</string><key>rate</key><real>10</real>"
              "<key>life</key><real>1</real><key>duration</key><real>2</real>"
              "<key>speed</key><real>100</real><key>startSize</key><real>10</real></dict></plist>");
    const Ref<ParticleNode> sparks = ParticleNode::create("spark.plist");
    const Ref<Node> holder = Node::create();
    holder->addChild(sparks.get());
    holder->setPosition({5, 5});
    sparks->update(0.1f);
    // At a rate of 10 a second, 0.1 seconds bring forth one particle, 10 pixels wide and centred
    // on the holder at (5, 5), so it fills the first cell.
    ASSERT_EQ(sparks->getParticleCount(), 1u);
    holder->setPosition({200, 200});  // what has left the node stays behind
    EXPECT_EQ(seen(*holder, 3, 1), (Cells{"w.."}));
    for (int i = 0; i < 18; ++i) sparks->update(0.1f);
    // 1.9 seconds have passed, just within the duration of 2. With a life of one second, rate
    // times life leaves about ten alive.
    EXPECT_NEAR(sparks->getParticleCount(), 10, 1);
    for (int i = 0; i < 20; ++i) sparks->update(0.1f);
    // At 3.9 seconds the flow has been over since 2, and the last particles died by 3.
    EXPECT_EQ(sparks->getParticleCount(), 0u);

    holder->setPosition({5, 5});
    const Ref<ParticleNode> waiting = ParticleNode::create("spark.plist");
    holder->addChild(waiting.get());
    waiting->update(0.1f);
    TextureCache::shared().textureForKey("spark.png")->setContent({}, {}, {1, 1}, {1, 1});  // still to come
    // The emitter has a particle but its texture holds no pixels, so nothing may be drawn.
    EXPECT_EQ(seen(*holder, 1, 1), (Cells{"."}));

    ParticleNode* const empty = ParticleNode::create("missing.plist");
    // Unlike a sprite, an emitter whose file is missing is still a node, just an empty one.
    ASSERT_NE(empty, nullptr);
    EXPECT_EQ(seen(*empty, 1, 1), (Cells{"."}));
}

TEST_F(PictureNodes, AMenuItemCallsWhenTheFingerIsLiftedOnIt) {
    writePicture("help.png", {"rr", "rr"});
    writePicture("pressed.png", {"gg", "gg"});
    int calls = 0;
    MenuItemImage* const item = MenuItemImage::create("help.png", "pressed.png", [&](Node*) { ++calls; });
    const Ref<Menu> menu = Menu::create(item);
    menu->setPosition({10, 10});
    const float height = Director::get().getWinSize().height;
    // Lifting at 15 is on the item and calls; 25 is outside its 20 pixels, so the count stays at
    // 1. The item returns to its normal picture both times.
    for (const auto& [x, expected] : {std::pair{15.0f, 1}, {25.0f, 1}}) {
        // Touches measure y from the upper edge and nodes from the lower one, hence the
        // subtraction.
        Touch touch(0, {15, height - 15});
        EXPECT_EQ(menu->on_ccTouchBegan(&touch), item);
        EXPECT_EQ(seen(*menu, 2, 2), (Cells{"gg", "gg"}));
        touch.moveTo({x, height - 15});
        item->on_ccTouchMoved(&touch);
        item->on_ccTouchEnded(&touch);
        EXPECT_EQ(calls, expected);
        EXPECT_EQ(seen(*menu, 2, 2), (Cells{"rr", "rr"}));
    }
}

}  // namespace
}  // namespace engine

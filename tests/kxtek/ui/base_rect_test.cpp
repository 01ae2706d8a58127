/*
 * Draws UIBaseRect frames and checks the pixels they leave. Source pictures are spelled as rows of
 * letters, turned into images of flat coloured squares, drawn through the shared KXGraphics
 * instance and read back as letters, so an expected layout can be written the way it looks. The
 * last tests turn to the managers that keep frames under names. loadUILayerRect is handed no
 * manager and still files its frame in the local one, so that manager has to be constructed first.
 */
#include "kxtek/ui/base_rect.h"

#include "kxtek/graphics/graphics.h"
#include "kxtek/graphics/image.h"
#include "kxtek/graphics/sprite_data.h"
#include "kxtek/resource/records.h"
#include "kxtek/ui/layer_rect_manager.h"
#include "tests/kxtek/texture/texture_test.h"

namespace {

constexpr int kCell = 4;  // the side of a letter, and of the corners

// The letter's number is split into three base-3 digits, one for each channel, so no two letters
// from a to z share a colour: 'a' is 1 and gives {120, 0, 15}, 'x' is 24 and gives {0, 240, 255}.
// The 15 keeps blue above zero, so no letter is plain black.
engine::Color4 colorOf(char letter) {
    const int n = letter - 'a' + 1;
    return {static_cast<u8>(n % 3 * 120), static_cast<u8>(n / 3 % 3 * 120), static_cast<u8>(n / 9 * 120 + 15), 255};
}

/// Pictures here are written as rows of letters: each stands for a square of its own colour.
std::shared_ptr<KXImage> imageOf(const std::vector<std::string>& rows) {
    // The first row sets the width, so there must be one, and the others must be at least as long.
    const int width = kCell * static_cast<int>(rows[0].size());
    const int height = kCell * static_cast<int>(rows.size());
    const auto pixels = engine::Ref<engine::Image>::adopt(new engine::Image(width, height));
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const engine::Color4 color = colorOf(rows[y / kCell][x / kCell]);
            std::copy_n(&color.r, 4, pixels->pixels() + 4 * (y * width + x));
        }
    auto texture = std::make_unique<CCTexture2DExt>(engine::PixelFormat::RGBA8888, false, GL_CLAMP_TO_EDGE);
    EXPECT_TRUE(texture->initWithImage(pixels.get()));
    return std::make_shared<KXImage>(std::move(texture));
}

class FrameTest : public TextureTest {
  protected:
    /// What a frame of so many letters looks like; "." is the ground.
    std::vector<std::string> letters(UIBaseRect& frame, int columns, int rows) {
        // One pixel from the middle of a cell decides its letter, away from the edges where
        // neighbours might blend. A cell whose pixel matches no letter keeps its dot, so an
        // unexpected colour reads as ground too.
        const auto drawing = drawn([&] {
            frame.render(KXGraphics::getInstance(), 0, 0, static_cast<float>(columns * kCell),
                         static_cast<float>(rows * kCell));
        });
        std::vector<std::string> text(rows, std::string(columns, '.'));
        for (int y = 0; y < rows; ++y)
            for (int x = 0; x < columns; ++x)
                for (char letter = 'a'; letter <= 'z'; ++letter)
                    if (pixelAt(*drawing, x * kCell + kCell / 2, y * kCell + kCell / 2) == colorOf(letter))
                        text[y][x] = letter;
        return text;
    }
};

TEST_F(FrameTest, EachStyleLaysItsPieces) {
    using Rows = std::vector<std::string>;
    const Rows whole{"abc", "def", "ghi"};
    // HLM and VTM have no third column or row in their images; the first one comes again at the
    // far end. BACK_4 stretches the whole picture, while BACK_4_CENTER keeps its size: 8 by 4
    // pixels in a frame of 16 by 12 leave 4 on each side, hence the dots around it.
    const struct {
        UIBaseStyle style;
        Rows image;
        Rows frame;
    } kCases[] = {
        {UIBaseStyle::NONE, whole, {"...", "..."}},
        {UIBaseStyle::IMAGE_STYLE_ALL_9, whole, {"abbbc", "deeef", "deeef", "ghhhi"}},
        {UIBaseStyle::IMAGE_STYLE_ALL_8, whole, {"abbbc", "dxxxf", "dxxxf", "ghhhi"}},
        {UIBaseStyle::IMAGE_STYLE_H_012, {"abc"}, {"abbbc", "abbbc"}},
        {UIBaseStyle::IMAGE_STYLE_V_036, {"a", "d", "g"}, {"aa", "dd", "dd", "gg"}},
        {UIBaseStyle::IMAGE_STYLE_HLM, {"ab", "de", "gh"}, {"abbba", "deeed", "deeed", "ghhhg"}},
        {UIBaseStyle::IMAGE_STYLE_VTM, {"abc", "def"}, {"abbbc", "deeef", "deeef", "abbbc"}},
        {UIBaseStyle::IMAGE_STYLE_BACK_4, {"ab"}, {"aabb", "aabb"}},
        {UIBaseStyle::IMAGE_STYLE_BACK_4_CENTER, {"ab"}, {"....", ".ab.", "...."}},
    };
    for (const auto& c : kCases) {
        const auto frame = UIBaseRect::createWithImage(imageOf(c.image), c.style, kCell);
        // No image here contains an x, so where one shows up the frame's own colour has filled the
        // middle, as in ALL_8.
        const engine::Color4 middle = colorOf('x');
        frame->setColor({middle.r / 255.0f, middle.g / 255.0f, middle.b / 255.0f, 1});
        const int columns = static_cast<int>(c.frame[0].size()), rows = static_cast<int>(c.frame.size());
        EXPECT_EQ(letters(*frame, columns, rows), c.frame) << "style " << static_cast<int>(c.style);
    }
}

TEST_F(FrameTest, RepeatedPiecesAreTiledAndTheLastOnesCut) {
    // The middle piece is bcd, 12 pixels wide, and a frame of 28 leaves 20 between the corners:
    // one whole bcd and 8 pixels of the next, which is bc. Downwards the middle is one cell high
    // and simply comes twice.
    const auto frame =
        UIBaseRect::createWithImage(imageOf({"abcde", "fghij", "klmno"}), UIBaseStyle::IMAGE_STYLE_ALL_9, kCell);
    frame->setRepeat(true);
    const std::vector<std::string> expected{"abcdbce", "fghighj", "fghighj", "klmnlmo"};
    EXPECT_EQ(letters(*frame, 7, 4), expected);
}

TEST_F(FrameTest, ASpriteWithoutFramesDrawsNothing) {
    // The frame gets the sprite by address, so the sprite is declared first and outlives it.
    const KXSpriteData sprite({}, nullptr);
    UIBaseRect frame(UIBaseStyle::COLOR);
    frame.setSprite(&sprite, 3);
    EXPECT_EQ(frame.getStyle(), UIBaseStyle::SPRITE);
    EXPECT_EQ(letters(frame, 2, 1), (std::vector<std::string>{".."}));
}

TEST_F(FrameTest, ANarrowRowIsTwoHalvesOfCaps) {
    // The caps are 8 pixels each, 16 together, but the row drawn is only 8 wide. Each cap gets 4
    // of them, and no b is left between.
    const auto frame = UIBaseRect::createWithImage(imageOf({"aabcc"}), UIBaseStyle::IMAGE_STYLE_H_012, 2 * kCell);
    EXPECT_EQ(letters(*frame, 2, 1), (std::vector<std::string>{"ac"}));
}

TEST_F(FrameTest, AColorFrameHasABorderAndFades) {
    const auto frame = UIBaseRect::createWithImage(nullptr, UIBaseStyle::IMAGE_STYLE_ALL_9, kCell);
    const auto drawing = [&] {
        clear();
        return drawn([&] { frame->render(KXGraphics::getInstance(), 0, 0, 10, 10); });
    };
    // Along the diagonal, pixel 1 still belongs to the border and pixel 2 already to the filling.
    EXPECT_EQ(pixelAt(*drawing(), 1, 1), (engine::Color4{222, 214, 199, 255}));
    EXPECT_EQ(pixelAt(*drawing(), 2, 2), (engine::Color4{128, 128, 128, 255}));

    const auto plain = UIBaseRect::createWithColor({1, 1, 1, 1}, {});
    // The graphics object is shared by the tests, so the opacity it had is kept and put back.
    const float outer = KXGraphics::getInstance()->setOpacity(0.5f);
    const auto faded = drawn([&] { plain->render(KXGraphics::getInstance(), 0, 0, 10, 10); });
    KXGraphics::getInstance()->setOpacity(outer);
    // Half of white over a ground of 0x28 is (255 + 40) / 2 = 147; the 2 allows for rounding.
    EXPECT_NEAR(pixelAt(*faded, 5, 5).r, (255 + 0x28) / 2, 2);
}

TEST_F(FrameTest, CopiesOutliveTheFrameThatBroughtTheImage) {
    auto frame = UIBaseRect::createWithImage(imageOf({"ab"}), UIBaseStyle::IMAGE_STYLE_BACK_4, 0);
    frame->setBorderColor({1, 0, 0, 1});
    const auto copy = frame->copy();
    // This drops the test's hold on the first frame, so the copy has to keep the image alive by
    // itself.
    frame = nullptr;
    EXPECT_EQ(letters(*copy, 2, 1), (std::vector<std::string>{"ab"}));
    EXPECT_EQ(copy->getBorderColor().g, 0);
}

TEST(UIBaseManagerTest, ComponentsBeginWithACopyOfTheDefaultFrame) {
    UIBaseManager manager;
    EXPECT_EQ(UIBaseManager::getInstance(), &manager);
    EXPECT_EQ(manager.getDefaultRect(nullptr), nullptr);
    manager.addRect("default", UIBaseRect::createWithColor({0, 0, 1, 1}, {}));
    const auto copy = manager.getDefaultRect(nullptr);
    // It must be another object than the registered one, or a component changing its frame would
    // change the default for the rest.
    EXPECT_NE(copy.get(), manager.getRect("default"));
    EXPECT_EQ(copy->getColor().b, 1);
    EXPECT_FALSE(manager.destoryRect("other"));
    EXPECT_TRUE(manager.destoryRect("default"));
    EXPECT_EQ(manager.getRect("default"), nullptr);
}

TEST_F(FrameTest, ImageFilesBecomeNamedFrames) {
    MyUILayerRectManager manager;
    // A file that can't be loaded yields null and leaves the name unregistered.
    EXPECT_EQ(loadUILayerRect("board", "demo/nothing.png", UIBaseStyle::IMAGE_STYLE_ALL_9, 16), nullptr);
    EXPECT_EQ(manager.getRect("board"), nullptr);
    UIBaseRect* const board = loadUILayerRect("board", "demo/frame.png", UIBaseStyle::IMAGE_STYLE_HLM, 16);
    ASSERT_TRUE(board);
    EXPECT_EQ(manager.getRect("board"), board);
    EXPECT_EQ(board->getStyle(), UIBaseStyle::IMAGE_STYLE_HLM);
    EXPECT_EQ(board->getPreferSize(), (engine::Size{48, 48}));
}

}  // namespace

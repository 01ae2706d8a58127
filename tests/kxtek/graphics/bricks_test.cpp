/*
 * Draws eight bricks of one picture under eight transforms and compares the screen with
 * PlainCanvas, which works out each pixel by itself. The picture is stored whole, as pieces of 32
 * pixels and as one file per brick, so the same expected canvas serves all three ways of storing.
 * The fixture writes the files before a test loads them, and the batch counters are read right
 * after the drawing they belong to. Other tests cover unloading, a lost context, bad clips,
 * missing files and pixel formats.
 */
#include "kxtek/graphics/bricks.h"

#include "engine/gl/batch.h"
#include "kxtek/graphics/brick_forms.h"
#include "tests/kxtek/graphics/drawing_test.h"

namespace {

constexpr int kSplit = 32;
constexpr int kRow = 24;  // room for one brick

/// Where a point of a brick lands, by transform code.
KXPoint landing(int trans, const KXRect& brick, KXPoint p) {
    // Odd codes swap the sides, so a brick of 20 x 10 fills 10 x 20. With code 1 its corner (0, 0)
    // lands at (10, 0) and (20, 10) lands at (0, 20). Each result stays in a box that starts at
    // (0, 0), so the caller needs to add just the corner of the brick's place.
    const float w = brick.width;
    const float h = brick.height;
    const KXPoint places[] = {{p.x, p.y},     {h - p.y, p.x}, {w - p.x, h - p.y}, {p.y, w - p.x},
                              {w - p.x, p.y}, {p.y, p.x},     {p.x, h - p.y},     {h - p.y, w - p.x}};
    return places[trans];
}

class BricksTest : public DrawingTest {
  protected:
    /// The same eight bricks, stored in the three ways. None of them crosses the border of a piece.
    void SetUp() override {
        // The picture of 70 x 50 gives columns at 0, 32 and 64 and rows at 0 and 32, so six
        // pieces. The file name holds the column first, then the row.
        for (int column = 0; column * kSplit < whole_->width(); ++column)
            for (int row = 0; row * kSplit < whole_->height(); ++row)
                save(*cut(KXRect(column * kSplit, row * kSplit, kSplit, kSplit)),
                     "sheets/set_" + std::to_string(column) + "_" + std::to_string(row) + ".png");
        for (std::size_t i = 0; i < clips_.size(); ++i)
            save(*cut(clips_[i]), "sheets/set/" + std::to_string(i) + ".png");
        split_.total_split = kSplit;
        tiles_.tile = true;
    }

    engine::Ref<engine::Image> cut(const KXRect& clip) const {
        const int left = static_cast<int>(clip.x);
        const int top = static_cast<int>(clip.y);
        // Pieces at the right and lower border are smaller than asked for: the one at (64, 32) is
        // 6 x 18. Without the limit the copy would read past the picture.
        const int width = std::min(static_cast<int>(clip.width), whole_->width() - left);
        const int height = std::min(static_cast<int>(clip.height), whole_->height() - top);
        auto part = engine::Ref<engine::Image>::adopt(new engine::Image(width, height));
        for (int y = 0; y < height; ++y)
            std::copy_n(whole_->pixels() + ((top + y) * whole_->width() + left) * 4, width * 4,
                        part->pixels() + y * width * 4);
        return part;
    }

    engine::Ref<engine::Image> drawnIn8Ways(const KXBricks& bricks) {
        // The counters start at zero here, so a caller can read them after the call and sees this
        // drawing alone.
        engine::Batch::resetCounts();
        return drawn([&] {
            for (int trans = 0; trans < 8; ++trans)
                for (int i = 0; i < bricks.getCount(); ++i)
                    bricks.render(graphics_, i, static_cast<float>(i * kRow), static_cast<float>(trans * kRow), trans);
        });
    }

    // Members are made in this order, so the clips must stand before the records built from them.
    // No side is longer than 20, which fits the 24 pixels of a place even when a brick is turned.
    const std::vector<KXRect> clips_ = {{0, 0, 20, 10}, {5, 12, 9, 16},  {32, 0, 17, 20}, {40, 33, 20, 12},
                                        {64, 2, 5, 20}, {64, 32, 6, 10}, {3, 40, 7, 9},   {50, 20, 10, 11}};
    const engine::Ref<engine::Image> whole_ = newPicture("sheets/set.png", 70, 50);
    const KXImageConfig group_ = recordOf(clips_);
    KXImageConfig split_ = group_;
    KXImageConfig tiles_ = group_;
};

TEST_F(BricksTest, AllFormsShowAllTransforms) {
    PlainCanvas canvas = emptyCanvas();
    const Color tint(1, 0.5f, 0.25f, 0.75f);
    for (int trans = 0; trans < 8; ++trans) {
        for (std::size_t i = 0; i < clips_.size(); ++i) {
            const KXPoint corner{static_cast<float>(i * kRow), static_cast<float>(trans * kRow)};
            canvas.draw(
                *whole_, clips_[i], [&](KXPoint p) { return landing(trans, clips_[i], p) + corner; }, tint);
        }
    }
    // The split bricks use the pieces 0_0, 0_0, 1_0, 1_1, 2_0, 2_1, 0_1 and 1_0 in turn. That
    // makes seven runs of one texture, and the next transform starts with another piece than the
    // last one used, so 8 * 7. Tiles change the texture for each brick.
    const struct {
        const char* what;
        const KXImageConfig& record;
        unsigned calls;  // one for each change of texture
    } kForms[] = {{"group", group_, 1}, {"split", split_, 8 * 7}, {"tiles", tiles_, 8 * 8}};
    for (const auto& form : kForms) {
        const auto bricks = KXBricks::create(form.record, "save://sheets");
        bricks->init();
        graphics_->setDrawColor(tint.r, tint.g, tint.b, tint.a);
        EXPECT_TRUE(canvas.isShownBy(*drawnIn8Ways(*bricks))) << form.what;
        EXPECT_EQ(engine::Batch::counts().calls, form.calls) << form.what;
    }
}

TEST_F(BricksTest, ComesBackAfterUnloadingAndAfterALostContext) {
    for (const KXImageConfig& record : {group_, split_, tiles_}) {
        const auto bricks = KXBricks::create(record, "save://sheets");
        EXPECT_EQ(bricks->getOPMemory(), 0u);
        bricks->reload();  // the first load of a set that was made to wait
        const u64 memory = bricks->getOPMemory();
        EXPECT_GT(memory, 0u);
        const auto before = drawnIn8Ways(*bricks);
        // An unloaded set must hold no memory and draw no quads, but it keeps enough to load
        // again. The last comparison allows no difference at all, as the same bricks are drawn in
        // the same places.
        bricks->unload();
        EXPECT_EQ(bricks->getOPMemory(), 0u);
        drawnIn8Ways(*bricks);
        EXPECT_EQ(engine::Batch::counts().quads, 0u);
        bricks->reload();
        EXPECT_EQ(bricks->getOPMemory(), memory);
        destroyAndRestoreContext();
        EXPECT_EQ(difference(*before, *drawnIn8Ways(*bricks)), 0);
    }
}

TEST_F(BricksTest, ABadBrickDrawsNothing) {
    // An empty width, a negative corner and a corner far outside the picture make the first three
    // bricks unusable. Brick 3 is good, so its index is left out of the drawing loop; 4 is the
    // first index past the end.
    KXImageConfig record = recordOf({{0, 0, 0, 10}, {-1, 0, 5, 5}, {2000000000, 0, 5, 5}, {40, 0, 5, 5}});
    record.total_split = kSplit;
    const auto bricks = KXBricks::create(record, "save://sheets");
    bricks->init();
    engine::Batch::resetCounts();
    drawn([&] {
        for (const int index : {-1, 0, 1, 2, 4, 2147483647}) bricks->render(graphics_, index, 0, 0, 0);
    });
    EXPECT_EQ(engine::Batch::counts().quads, 0u);
    EXPECT_EQ(bricks->getWidth(4), 0);
    EXPECT_FALSE(bricks->isActive(0));
    EXPECT_TRUE(bricks->isActive(3));
}

TEST_F(BricksTest, AMissingImageLeavesTheOtherBricks) {
    // Each file has to go before init() loads the set. One missing tile costs only its own brick,
    // while a group without its single picture has no texture at all.
    std::filesystem::remove(places_.path() + "sheets/set/0.png");
    BricksClips tiles(tiles_, "save://sheets");
    tiles.init();
    EXPECT_EQ(tiles.getABrick(0), nullptr);
    EXPECT_NE(tiles.getABrick(1), nullptr);
    std::filesystem::remove(places_.path() + "sheets/set.png");
    BricksGroup group(group_, "save://sheets");
    group.init();
    EXPECT_EQ(group.getKXTextuer(), nullptr);
}

TEST_F(BricksTest, TheRecordNamesThePixelFormat) {
    // Text after a comma doesn't disturb the format, and an empty text gives 32 bits like png24.
    const struct {
        const char* info;
        u32 bits;
    } kCases[] = {{"png24,x", 32}, {"png8", 16}, {"", 32}};
    for (const auto& c : kCases) {
        KXImageConfig record = group_;
        record.ImageInfo = c.info;
        BricksGroup group(record, "save://sheets");
        group.init();
        EXPECT_EQ(group.getKXTextuer()->bitsPerPixelForFormat(), c.bits) << c.info;
    }
}

}  // namespace

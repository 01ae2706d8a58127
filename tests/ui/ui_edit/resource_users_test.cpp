/*
 * Checks which pictures and image sets stay in memory while surfaces open and close, by watching
 * the total texture size and the number of sets in one atlas file. The fixture first writes the
 * packaged files into its own folder; openWith then builds a surface with a single picture, and
 * close lets it go. The order within a test matters, because byte counts are compared with values
 * read earlier in the same test.
 */
#include "VarskMobileCom/Ui/ui_edit/resource_users.h"

#include "VarskMobileCom/Ui/ui_edit/cell_resource.h"
#include "kxtek/graphics/image.h"
#include "kxtek/ui/base_image.h"
#include "kxtek/ui/base_rect.h"
#include "tests/ui/ui_edit/surface_test.h"

namespace {

const char* const kResources = "ui/common.xml";

class ResourceUsersTest : public SurfaceTest {
  protected:
    ResourceUsersTest() {
        const std::string folder = "pelkui/res/ui/";
        std::filesystem::create_directories(places_.path() + folder);
        for (const char* const file : {"common.xml", "button.png", "frame.png", "icon.png"})
            places_.write(folder + file, places_.packaged(folder + file));
    }
    engine::Ref<TopUIEditNode> openWith(const std::string& picture) {
        return open("<UERoot" + kOn + "width='50' height='50'><layout style='IMAGE_STYLE_BACK_4' " + picture +
                    "/></UERoot>");
    }
    // Clears the caller's own reference as well, so that the test holds no share of the surface
    // when the next count is read.
    void close(engine::Ref<TopUIEditNode>& surface) {
        surface->removeFromParent();
        surface = nullptr;
        frames(1);
    }
    /// Of all pictures, whoever holds them.
    static u64 bytes() { return KXTexture2DManager::getInstance()->allTexMemSize(); }
};

TEST_F(ResourceUsersTest, PicturesGoWithTheLastSurfaceThatUsedThem) {
    // The sweep at the end of the first pass brings memory back to `before`, so the second pass
    // starts from the same level.
    for (const bool autoRelease : {true, false}) {
        loader_.setAutoReleseRes(autoRelease);
        const u64 before = bytes();
        auto first = openWith("img='ui/icon.png'");
        const u64 with = bytes();
        EXPECT_GT(with, before);
        auto second = openWith("img='ui/icon.png'");
        EXPECT_EQ(bytes(), with);
        close(first);
        EXPECT_EQ(bytes(), with);
        close(second);
        // With automatic release the last close frees the picture. Without it the bytes stay until
        // removeUnusedRes.
        EXPECT_EQ(bytes(), autoRelease ? before : with);
        loader_.removeUnusedRes();
        EXPECT_EQ(bytes(), before);
    }
}

/// Pictures that are fetched after a layout was built belong to no surface.
TEST_F(ResourceUsersTest, WhatSomebodyDrawsOutlivesItsSurfaceAndTheSweep) {
    auto surface = openWith("img='ui/icon.png'");
    const std::shared_ptr<KXImage> image = loader_.getUIResImage("ui/icon.png");
    const auto piece = loader_.getUILayerImage("#ui/common.xml|frame|2");
    close(surface);
    loader_.clearCurSurface();
    loader_.removeUnusedRes();
    EXPECT_GT(image->getMemSize(), 0u);
    EXPECT_GT(piece->getImage()->getMemSize(), 0u);
    // `image` still holds the old object, so its address can't be used again and a different
    // pointer proves a new load.
    EXPECT_NE(loader_.getUIResImage("ui/icon.png"), image) << "the loader's own share is gone";
}

TEST_F(ResourceUsersTest, ImageSetsComeAndGoOneByOne) {
    auto frame = openWith("atlas='#ui/common.xml|frame|2'");
    auto icon = openWith("atlas='#ui/common.xml|icon|0'");
    auto flame = open("<UERoot><layout style='SPRITE' sprite='@ui/common.xml|icon|fire|0'/></UERoot>");
    // Held weakly, since a shared pointer here would keep the file alive and expired() could not
    // become true below.
    std::weak_ptr<KXUIEditCellResource> file =
        std::static_pointer_cast<KXUIEditCellResource>(loader_.getCellResource(kResources));
    // Works only while something still uses the file, because the locked pointer is used
    // unchecked. The last check therefore asks expired() instead.
    const auto sets = [&] { return file.lock()->getTilesCount(); };
    // Three surfaces but two sets: the icon picture and the flame share one.
    EXPECT_EQ(sets(), 2);
    close(frame);
    EXPECT_EQ(sets(), 1);
    close(icon);
    EXPECT_EQ(sets(), 1) << "the flame is drawn from the icons";
    frame = openWith("atlas='#ui/common.xml|frame|2'");
    EXPECT_EQ(sets(), 2);
    close(frame);
    close(flame);
    EXPECT_TRUE(file.expired());
    EXPECT_FALSE(loader_.getUILayerImage("#ui/common.xml|missing|0"));
    EXPECT_FALSE(loader_.getUILayerImage("#ui/missing.xml|icon|0"));
}

TEST_F(ResourceUsersTest, FramesOfCodeCountAsSurfaces) {
    const u64 before = bytes();
    engine::Size size;
    auto piece =
        loader_.createUIBaseRectFromAtlas(kResources, "icon", 0, UIBaseStyle::IMAGE_STYLE_BACK_4_CENTER, 8, &size);
    auto whole = loader_.createUIBaseRectFormImage("ui/button.png", UIBaseStyle::IMAGE_STYLE_BACK_4, 0);
    ASSERT_TRUE(piece->getImage() && whole->getImage());
    EXPECT_EQ(size, piece->getPreferSize());
    // The answers fit the lowest free number: 2 while piece and whole live, and 0 once the piece
    // and its copy are gone although whole remains. Asking twice gives 2 again, so asking takes no
    // number.
    EXPECT_EQ(loader_.requestVirtualSurfaceId(), 2);

    auto copy = piece->copy();
    piece = nullptr;
    EXPECT_EQ(loader_.requestVirtualSurfaceId(), 2) << "the copy shows the same picture";
    copy = nullptr;
    EXPECT_EQ(loader_.requestVirtualSurfaceId(), 0);
    const u64 button = bytes() - before;
    whole = nullptr;
    EXPECT_EQ(bytes() - before, button) << "whole pictures wait for the sweep";
    loader_.removeUnusedRes();
    EXPECT_EQ(bytes(), before);

    whole = loader_.createUIBaseRectFormImage("ui/button.png", UIBaseStyle::IMAGE_STYLE_BACK_4, 0);
    // The rectangle outlives the loader here and must still give its picture back by itself. The
    // rest of the test no longer touches loader_.
    KXUIEditDecode::destoryInstance();
    whole = nullptr;
    EXPECT_EQ(bytes(), before);
}

TEST_F(ResourceUsersTest, SmoothPicturesAreNamedWholeOrByImageSet) {
    loader_.addToSetAntiAliasTexture("big/a.png");
    loader_.addToSetAntiAliasTexture("big/a.xml", "map");
    // A single name is not split at its bars, so it doesn't match the pair "b" and "c|d" asked for
    // below.
    loader_.addToSetAntiAliasTexture("b|c|d");
    EXPECT_TRUE(loader_.checkNeedToAntiAliasTex("big/a.png"));
    EXPECT_FALSE(loader_.checkNeedToAntiAliasTex("a.png"));
    EXPECT_TRUE(loader_.checkNeedToAntiAliasTex("big/a.xml", "map"));
    EXPECT_FALSE(loader_.checkNeedToAntiAliasTex("big/a.xml", "icon"));
    EXPECT_FALSE(loader_.checkNeedToAntiAliasTex("b", "c|d"));
}

}  // namespace

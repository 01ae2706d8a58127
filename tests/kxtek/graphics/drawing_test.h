/*
 * Gives the drawing tests a common start: a plain blend, an empty canvas to compare with, random
 * pictures on disk and records that describe clips of them. Pictures are written first and then
 * loaded through the texture manager, so tests compare with decoded pixels.
 */
#pragma once

#include <filesystem>
#include <random>
#include <string>
#include <vector>

#include "kxtek/graphics/bricks.h"
#include "kxtek/graphics/graphics.h"
#include "tests/kxtek/graphics/plain_canvas.h"
#include "tests/kxtek/texture/texture_test.h"

/// A surface of 256 x 256 with y down, and pictures of many colours in the writable folder.
class DrawingTest : public TextureTest {
  protected:
    DrawingTest() : TextureTest(256, 256) { graphics_->setBlend({}); }
    // The graphics object is shared by all tests, so colours and blend go back to plain values for
    // the next one.
    ~DrawingTest() override {
        graphics_->setDrawColor(1, 1, 1, 1);
        graphics_->setColor({});
        graphics_->setBlend({});
    }

    PlainCanvas emptyCanvas() {
        // The background is taken from a real drawing of nothing, so a canvas starts with what the
        // screen shows then.
        return PlainCanvas(*drawn([] {}));
    }

    /// Writes a picture without two equal pixels side by side and answers how it is decoded.
    engine::Ref<engine::Image> newPicture(const std::string& name, int width, int height) {
        engine::Image image(width, height);
        for (int i = 0; i < width * height * 4; i += 4) {
            // About one pixel in four is half transparent. No channel exceeds its alpha, as
            // premultiplied colours need: with alpha 128 they run from 0 to 128.
            const unsigned alpha = random_() % 4 ? 255 : 128;
            for (int channel = 0; channel < 3; ++channel)
                image.pixels()[i + channel] = static_cast<u8>(random_() % (alpha + 1));
            image.pixels()[i + 3] = static_cast<u8>(alpha);
        }
        return save(image, name);
    }
    engine::Ref<engine::Image> save(const engine::Image& image, const std::string& name) {
        // Names may hold folders, such as "sheets/set/0.png", and these must exist before the
        // picture is written.
        std::filesystem::create_directories(std::filesystem::path(places_.path() + name).parent_path());
        EXPECT_TRUE(image.savePng(places_.path() + name));
        return KXTexture2DManager::getInstance()->createCCImage("save://" + name);
    }

    /// An image record "set" with these clips.
    static KXImageConfig recordOf(const std::vector<KXRect>& clips) {
        KXImageConfig record(1, "set");
        record.output_file = "png";
        record.ImageInfo = "png24";
        record.size = static_cast<s32>(clips.size());
        for (const KXRect& clip : clips) {
            record.x.push_back(static_cast<s32>(clip.x));
            record.y.push_back(static_cast<s32>(clip.y));
            record.width.push_back(static_cast<s32>(clip.width));
            record.height.push_back(static_cast<s32>(clip.height));
        }
        record.data.resize(clips.size());
        return record;
    }

    KXGraphics* graphics_ = KXGraphics::getInstance();

  private:
    // The fixed seed gives the same pictures in each run. As a member of the base class it is
    // ready when derived fixtures call newPicture() for their own members.
    std::mt19937 random_{5};
};

// One picture in every form that the game reads, found through every scheme. A tap loads a second patch archive, which
// changes the picture at the bottom.

#include <memory>
#include <string>
#include <vector>

#include "engine/base/log.h"
#include "engine/gl/matrix.h"
#include "engine/host/host.h"
#include "engine/nodes/layer.h"
#include "engine/run/application.h"
#include "engine/run/director.h"
#include "kxtek/files/file_control.h"
#include "kxtek/files/load_data.h"
#include "kxtek/texture/engine_hooks.h"
#include "kxtek/texture/texture_2d_ext.h"
#include "kxtek/texture/yq_texture_manager.h"

namespace {

// Every form is a path below a place, so the same tail works for all four. copyOut needs these
// names too, with "textures/" in front.
const char* const kForms[] = {"plain/lotus.png", "flat/lotus.jpg", "raw/lotus.pvr", "packed/lotus.etc.kxr"};
// A place is put straight in front of a form with nothing between them, so each has to end in a
// slash.
const char* const kPlaces[] = {"res://textures/", "save://textures/", "patch://patched/", "textures/"};
const char* const kSeason = "patch://patched/season.png";

/// Copies a file of the app package to the writable folder.
bool copyOut(const std::string& name) {
    // A file that cannot be opened gives false here, before saveToFile is reached through the
    // empty pointer.
    const auto file = FileControl::createFileControl(name, "rb", FileControl::kPackage, false);
    return file && file->saveToFile(name, true);
}

// Holds textures with fixed places and draws them in the order they were added. Everything is
// loaded in the constructor, so the files and the first patch must be in place before one is made.
class Pictures : public engine::Node {
  public:
    Pictures() {
        float y = 16;
        for (const char* form : kForms) {
            addText(form, {16, y + 40});
            float x = 230;
            for (const char* place : kPlaces) {
                add({x, y})->initWithImageFile(std::string(place) + form);
                x += 180;
            }
            y += 96;
        }
        // After four rows of 96 from 16, y is 400 here, so the names of the places stand under
        // their columns at 230, 410, 590 and 770.
        float x = 230;
        for (const char* place : kPlaces) {
            addText(place, {x, y});
            x += 180;
        }
        // The plain pointer stays good while shown_ grows, because growing moves the owning
        // pointers and not the textures.
        season_ = add({410, y + 70});
        season_->initWithImageFile(kSeason);
        addText("A tap brings the night.", {16, y + 100});
    }

    void draw() override {
        // Places count from the top: y becomes 640 - y, so the first row at 16 lands at 624.
        const engine::MatrixScope upsideDown;
        engine::translateMatrix(0, 640);
        engine::scaleMatrix(1, -1);
        for (const Shown& shown : shown_) shown.texture->drawAtPoint(shown.place);
    }

    engine::Node* on_ccTouchBegan(engine::Touch*) override {
        if (loadFileSystem("res/night.patch")) {
            // The archive has to be loaded first. Only then does dropping the texture and reading
            // it again by the same name find the new picture. If loading fails, the old one stays.
            season_->unload();
            season_->reload();
            engine::logInfo("texture demo: night");
        }
        return this;
    }

  private:
    struct Shown {
        std::unique_ptr<CCTexture2DExt> texture;
        engine::Point place;
    };
    CCTexture2DExt* add(engine::Point place) {
        shown_.push_back(
            {std::make_unique<CCTexture2DExt>(engine::PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE), place});
        return shown_.back().texture.get();
    }
    void addText(const char* text, engine::Point place) { add(place)->initWithString(text, "Arial", 18); }

    std::vector<Shown> shown_;
    CCTexture2DExt* season_;
};

class Demo : public engine::Application {
  public:
    // The member textures_ is built before this body runs, so the texture manager exists when the
    // hooks are installed.
    Demo() { installKxtekHooks(); }

    bool applicationDidFinishLaunching() override {
        // The order matters: files are copied out, then the base patch is loaded, and only then is
        // Pictures made, which reads from both. The night patch is just copied here and waits for
        // a tap.
        for (const char* form : kForms)
            if (!copyOut(std::string("textures/") + form)) return false;
        for (const char* patch : {"res/base.patch", "res/night.patch"})
            if (!copyOut(patch)) return false;
        if (!loadFileSystem("res/base.patch")) return false;
        engine::Director& director = engine::Director::get();
        director.setViewPort({960, 640}, 2, 1);
        engine::Scene* const scene = engine::autoreleased(new engine::Scene);
        scene->addChild(engine::ColorLayer::create({0x28, 0x30, 0x3F, 255}));
        scene->addChild(engine::autoreleased(new Pictures));
        director.runWithScene(scene);
        return true;
    }

  private:
    YQTextureManager textures_;
};

}  // namespace

int main(int argc, char** argv) {
    Demo demo;
    return engine::runHost(argc, argv, demo);
}

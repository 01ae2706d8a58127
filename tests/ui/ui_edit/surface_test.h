#pragma once

#include <filesystem>

#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "tests/kxtek/layout/layout_test.h"

/// The layout front end, with layouts that the tests write themselves.
class SurfaceTest : public LayoutTest {
  protected:
    SurfaceTest() { std::filesystem::create_directories(places_.path() + "pelkui"); }
    ~SurfaceTest() override {
        touches_.cancelAll();
        scene_->removeAllChildren();
        engine::AutoreleasePool::drainInnermost();
        KXUIEditDecode::destoryInstance();
    }

    /// Elements go by their short names. The answer is the name for createFromFile.
    std::string written(const std::string& text) {
        const std::string name = "layout" + std::to_string(++layouts_) + ".gui.xml";
        places_.write("pelkui/" + name, parsed(text)->toString());
        return "save://" + name;
    }
    /// A surface in the scene.
    engine::Ref<TopUIEditNode> open(const std::string& text, UIEditTouchListener* listener = nullptr) {
        const engine::Ref<TopUIEditNode> surface = loader_.createFromFile(written(text));
        EXPECT_TRUE(surface) << text;
        if (!surface) return surface;
        surface->setTouchListener(listener);
        root_->addChild(surface.get());
        return surface;
    }

    KXUIEditDecode& loader_ = *KXUIEditDecode::getInstance();

  private:
    int layouts_ = 0;
};

/// The attributes of what shows and takes touches.
inline const std::string kOn = " visible='true' enable='true' enable_focus='true' enable_childs='true' ";

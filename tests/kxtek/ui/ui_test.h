#pragma once

#include "engine/base/message_box.h"
#include "engine/nodes/layer.h"
#include "engine/run/director.h"
#include "kxtek/ui/stage.h"
#include "tests/support/gl_surface.h"

/// A running scene with a stage as large as the view, 960 x 640 with y down as in the game. A point of the view is the
/// same point of the stage.
class UITest : public GLSurface {
  protected:
    UITest() : GLSurface(960, 640) {
        root_->setScaleY(-1);
        root_->setPosition({0, 640});
        root_->addChild(stage_.get());
        scene_->addChild(root_.get());
        director_.replaceScene(scene_.get());
        frames(1);
    }
    ~UITest() override {
        touches_.cancelAll();
        director_.releaseScenes();
    }

    void frames(int count, float seconds = 1 / 60.0f) {
        for (int i = 0; i < count; ++i) director_.mainLoop(seconds);
    }

    void down(KXPoint point, int finger = 0) { touches_.touchDown(finger, point); }
    void move(KXPoint point, int finger = 0) {
        touches_.touchMove(finger, point);
        touches_.flushMoves();
    }
    void up(KXPoint point, int finger = 0) { touches_.touchUp(finger, point); }
    void tap(KXPoint point) {
        down(point);
        up(point);
    }

    engine::Director& director_ = engine::Director::get();
    engine::TouchDispatcher& touches_ = director_.touches();
    engine::Ref<engine::Scene> scene_ = engine::Scene::create();
    engine::Ref<engine::Node> root_ = engine::Node::create();
    engine::Ref<UIStage> stage_ = engine::Ref<UIStage>::adopt(new UIStage);
};

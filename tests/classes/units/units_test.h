#pragma once

#include "engine/nodes/layer.h"
#include "engine/run/director.h"
#include "kxtek/resource/resource_manager.h"
#include "kxtek/ui/node.h"
#include "tests/kxtek/files/file_places.h"
#include "tests/support/gl_surface.h"

/// A running scene with a map layer, 480 x 320 with y down as in the game, and the sample's figures and effects.
class UnitsTest : public GLSurface {
  protected:
    UnitsTest() : GLSurface(480, 320) {
        director_.setSurfaceSize({480, 320});
        director_.setViewPort({480, 320}, 2, 1);
        map_->setScaleY(-1);
        map_->setPosition({0, 320});
        scene_->addChild(map_.get());
        director_.replaceScene(scene_.get());
        frames(1);
    }
    ~UnitsTest() override {
        director_.releaseScenes();
        map_ = nullptr;
        scene_ = nullptr;
        engine::AutoreleasePool::drainInnermost();
        YQResourceManager::release();
    }

    void show(engine::Node* node) { map_->addChild(node); }
    void frames(int count, float seconds = 1 / 60.0f) {
        for (int i = 0; i < count; ++i) director_.mainLoop(seconds);
    }
    void ticks(int count) { frames(count, 0.05f); }  // of units

    FilePlaces places_;
    engine::Director& director_ = engine::Director::get();
    engine::Ref<engine::Scene> scene_ = engine::Scene::create();
    engine::Ref<KXNode> map_ = KXNode::node();
};

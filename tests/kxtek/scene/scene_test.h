#pragma once

#include <vector>

#include "engine/nodes/layer.h"
#include "engine/run/director.h"
#include "kxtek/resource/records.h"
#include "tests/kxtek/graphics/drawing_test.h"

/// Bricks that an animation shows, one a frame, with their middles at the origin.
using Animation = std::vector<s32>;

/// A sprite of such animations over bricks of one size.
inline KXSpriteConfig spriteOf(const std::vector<Animation>& animations, s32 side = 16) {
    KXSpriteConfig config(1, "sprite");
    config.images_name = "set";
    config.animate_count = static_cast<s32>(animations.size());
    for (const Animation& animation : animations) {
        config.names.push_back("animation " + std::to_string(config.names.size()));
        std::vector<s32> frames;
        for (const s32 brick : animation) {
            frames.push_back(static_cast<s32>(config.tile.size()));
            config.scene_frame.push_back(frames.empty() ? Animation() : Animation{frames.back()});
            config.tile.push_back(brick);
            config.x.push_back(-side / 2);
            config.y.push_back(-side / 2);
        }
        config.animates.push_back(frames);
        config.cd_map.emplace_back(frames.size(), -1);
        config.frame_alpha.emplace_back(frames.size(), 1.0f);
    }
    config.cd_atk = config.cd_def = config.cd_ext = config.cd_map;
    config.trans.resize(config.tile.size());
    config.rotate.resize(config.tile.size());
    config.alpha.resize(config.tile.size(), 1);
    config.scaleX = config.scaleY = config.alpha;
    return config;
}

/// A running scene as large as the surface. What is added to `root_` has y pointing down.
class SceneTest : public DrawingTest {
  protected:
    SceneTest() {
        root_->setScaleY(-1);
        root_->setPosition({0, 256});
        scene_->addChild(root_.get());
        director_.replaceScene(scene_.get());
        frames(1);
    }
    ~SceneTest() override { director_.releaseScenes(); }

    void frames(int count, float seconds = 1 / 60.0f) {
        for (int i = 0; i < count; ++i) director_.mainLoop(seconds);
    }

    engine::Director& director_ = engine::Director::get();
    engine::Ref<engine::Scene> scene_ = engine::Scene::create();
    engine::Ref<engine::Node> root_ = engine::Node::create();
};

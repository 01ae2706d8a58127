// The content editor's files at work: an island with its gardener, a traveller and a lotus of light. A tap sends the
// two away. Memory is short here, so their textures go after a while; another tap brings both back.

#include "engine/base/log.h"
#include "engine/gl/matrix.h"
#include "engine/host/host.h"
#include "engine/nodes/layer.h"
#include "engine/run/application.h"
#include "engine/run/director.h"
#include "kxtek/graphics/bricks.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/graphics/map_data.h"
#include "kxtek/graphics/sprite_data.h"
#include "kxtek/resource/resource_manager.h"
#include "kxtek/texture/engine_hooks.h"

namespace {

// Draws the scene afresh in each frame and lets the figures come and go with a tap. Units are
// fetched from the manager by name at each use, and no pointer to them is kept between frames,
// since their textures may go while the figures are away.
class Island : public engine::Node {
  public:
    void draw() override {
        // Turns the axes over so that y runs downwards from the top: y = 0 lands at 640 and y =
        // 640 at 0. The scope keeps this to draw.
        const engine::MatrixScope upsideDown;
        engine::translateMatrix(0, 640);
        engine::scaleMatrix(1, -1);
        manager_->beginRender();
        drawLand();
        if (figuresShown_) drawFigures();
        manager_->endRender();
        ++frame_;
        // Logs only when the sum has changed, not in each frame.
        if (const u64 memory = manager_->getMemSize(); memory != memory_) {
            memory_ = memory;
            engine::logInfo("resource demo: %d KiB of textures", static_cast<int>(memory / 1024));
        }
    }

    engine::Node* on_ccTouchBegan(engine::Touch*) override {
        figuresShown_ = !figuresShown_;
        // The land's sprites use the same counter, so a tap restarts their animations too.
        frame_ = 0;
        return this;
    }

  private:
    void drawLand() {
        KXResourceUnit* const scene = manager_->getSceneResource("scene_000001");
        scene->getMapData("sky")->renderBath(graphics_, 0, 0, 960, 640);
        // The sky is drawn before this scope and so stays put; the ground, plants and sprites are
        // moved so that the world point 1900, 560 lands in the corner of the view.
        const engine::MatrixScope camera;
        graphics_->translate(-1900, -560);
        scene->getMapData("ground")->renderBath(graphics_, 1900, 560, 960, 640);
        const KXWorldConfig& world = *scene->getSetWorld("000001");
        const KXBricks& plants = *scene->getImages("plants");
        for (const auto& [index, thing] : world.unit_image) {
            if (thing.img_name != "plants") continue;
            // A plant's position is the middle of its foot: at 2000, 700 a picture of 80 x 100
            // starts at 1960, 600.
            const float left = static_cast<float>(thing.x) - plants.getWidth(thing.tile_id) / 2;
            const float top = static_cast<float>(thing.y) - plants.getHeight(thing.tile_id);
            plants.render(graphics_, thing.tile_id, left, top, thing.trans);
        }
        for (const auto& [index, thing] : world.unit_sprite)
            drawSprite(scene, thing.spr_name, thing.animate_id, static_cast<float>(thing.x),
                       static_cast<float>(thing.y));
        manager_->onRenderResource(scene);
    }

    void drawFigures() {
        drawSprite(manager_->getActorResource("actor_000001"), "000001", 2, 330, 420);
        KXResourceUnit* const traveller = manager_->getAvatarResource("item_001001");
        for (const char* layer : {"001001", "101001"}) drawSprite(traveller, layer, 4, 560, 480);
        drawSprite(manager_->getEffectResource("effect_000001"), "000001", 1, 700, 600);
    }

    void drawSprite(KXResourceUnit* unit, const std::string& name, int animation, float x, float y) {
        const KXSpriteData* const sprite = unit->getSpriteData(name);
        const engine::MatrixScope place;
        graphics_->translate(x, y);
        // Each picture stays for three frames: with four pictures, frame 13 gives 13 / 3 = 4 and 4
        // % 4 = 0, the first again. The animation must have at least one picture, since the count
        // is the divisor.
        sprite->render(graphics_, animation, frame_ / 3 % sprite->getFrameCount(animation));
    }

    KXGraphics* const graphics_ = KXGraphics::getInstance();
    YQResourceManager* const manager_ = YQResourceManager::getInstance(true);
    bool figuresShown_ = true;
    int frame_ = 0;
    u64 memory_ = 0;
};

class Demo : public engine::Application {
  public:
    Demo() { installKxtekHooks(); }

    bool applicationDidFinishLaunching() override {
        // Reports a constant 10 as free memory, so the manager finds it short whatever the machine
        // has.
        YQResourceManager::getInstance(true)->setFreeMemory([] { return 10; });
        engine::Director& director = engine::Director::get();
        director.setViewPort({960, 640}, 2, 1);
        engine::Scene* const scene = engine::autoreleased(new engine::Scene);
        scene->addChild(engine::autoreleased(new Island));
        director.runWithScene(scene);
        return true;
    }
};

}  // namespace

int main(int argc, char** argv) {
    Demo demo;
    return engine::runHost(argc, argv, demo);
}

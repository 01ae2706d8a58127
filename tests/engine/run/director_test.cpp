/*
 * Checks what the director does in a frame, when it changes scenes, how it fits a design into a
 * surface and who gets a key press. Scenes, layers and the application append words to one shared
 * string, and a test compares that string with the order it expects. Reading it through told()
 * also empties it, so each comparison covers just what happened since the last one. The director
 * is shared by the tests, so the fixture puts back whatever they may have changed.
 */
#include "engine/run/director.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/base/gl_thread.h"
#include "engine/nodes/layer.h"
#include "engine/run/action.h"
#include "engine/run/application.h"

namespace {

using namespace engine;

std::string story;

// Puts a blank between words but none before the first.
void tell(const std::string& word) { story += (story.empty() ? "" : " ") + word; }

// Speaks before it hands on to Scene, so its word precedes anything that its children cause. The
// destructor shows when the last reference has gone.
class TellingScene : public Scene {
  public:
    explicit TellingScene(std::string name) : name_(std::move(name)) {}
    ~TellingScene() override { tell(name_ + ":dies"); }
    void onEnter() override {
        tell(name_ + ":enters");
        Scene::onEnter();
    }
    void onEnterTransitionDidFinish() override {
        tell(name_ + ":entered");
        Scene::onEnterTransitionDidFinish();
    }
    void onExit() override {
        tell(name_ + ":exits");
        Scene::onExit();
    }
    void cleanup() override {
        tell(name_ + ":cleans");
        Scene::cleanup();
    }
    void visit() override {
        tell(name_ + ":draws");
        Scene::visit();
    }
    void tick(float) { tell("timer"); }

  private:
    std::string name_;
};

class TellingApplication : public Application, public GamepadListener {
  public:
    // The director is given a bare pointer, so the destructor has to take it back.
    TellingApplication() { Director::get().setGamepadListener(this); }
    ~TellingApplication() override { Director::get().setGamepadListener(nullptr); }
    bool applicationDidFinishLaunching() override { return true; }
    void onFrame() override { tell("hook"); }
    void update() override { tell("gamepad"); }
};

class DirectorTest : public testing::Test {
  protected:
    DirectorTest() { story.clear(); }
    ~DirectorTest() override {
        // One test ends paused, and others change the surface and the design size. Without this,
        // the next test would start with those settings.
        director_.resume();
        director_.releaseScenes();
        director_.setSurfaceSize({960, 640});
        director_.setViewPort({960, 640}, 2, 1);
    }
    static std::string told() { return std::exchange(story, ""); }

    AutoreleasePool pool_;
    Director& director_ = Director::get();
};

TEST_F(DirectorTest, RunsTheFrameInItsOrderAlsoWhilePaused) {
    // Gives the frame its "gamepad" and "hook" words for as long as it lives.
    const TellingApplication application;
    auto* const scene = autoreleased(new TellingScene("first"));
    scene->schedule(&TellingScene::tick);
    scene->runAction(repeatForever(callFunction([] { tell("action"); })));
    director_.runWithScene(scene);
    // The scene enters in this frame after the hook. Its timer and action were set up earlier but
    // first run in the frame that follows.
    director_.mainLoop(0.1f);
    EXPECT_EQ(told(), "gamepad hook first:enters first:entered first:draws");
    postToGLThread([] { tell("posted"); });
    director_.mainLoop(0.1f);
    EXPECT_EQ(told(), "posted gamepad timer action hook first:draws");
    // Timers and actions drop out of a paused frame, while gamepad, hook and drawing go on.
    director_.pause();
    director_.mainLoop(0.1f);
    EXPECT_EQ(told(), "gamepad hook first:draws");
}

TEST_F(DirectorTest, TheOldSceneIsGoneBeforeTheNewOneEnters) {
    director_.runWithScene(autoreleased(new TellingScene("old")));
    director_.mainLoop(0);
    (void)told();
    auto* const old = static_cast<TellingScene*>(director_.getRunningScene());
    old->runAction(callFunction([&] {
        // Called in the middle of a frame, this just notes the new scene. The old one is still
        // running on the next line.
        director_.replaceScene(autoreleased(new TellingScene("new")));
        tell(old->isRunning() ? "old goes on" : "old is off stage");
        // Still in the pool when the scenes change.
        old->retain();
        // The extra reference now belongs to the pool. For the old scene to die before the new one
        // enters, the pool has to be emptied between the two.
        old->autorelease();
    }));
    director_.mainLoop(0);
    EXPECT_EQ(told(), "old goes on old:exits old:cleans old:dies new:enters new:entered new:draws");
}

TEST_F(DirectorTest, FitsTheDesignIntoTheSurface) {
    // The smaller of the two ratios decides: 1920x1080 over 960x640 gives 2 and 1.6875, so the
    // view is 1620x1080 with 150 left at each side. A surface of 960x800 keeps ratio 1 and leaves
    // 80 above and below. A scale of 0.5 halves the view and centres it.
    const struct {
        Size surface, design;
        float scale;
        Size view;
        Point position;
        Point pixel, viewPoint;
    } kCases[] = {
        {{960, 640}, {960, 640}, 1, {960, 640}, {0, 0}, {10, 20}, {10, 20}},
        {{1920, 1080}, {960, 640}, 1, {1620, 1080}, {150, 0}, {150, 1080}, {0, 640}},
        {{960, 800}, {960, 640}, 1, {960, 640}, {0, 80}, {96, 80}, {96, 0}},
        {{1280, 720}, {1280 / (720.0f / 640), 640}, 1, {1280, 720}, {0, 0}, {1280, 720}, {1137.78f, 640}},
        {{960, 640}, {960, 640}, 0.5f, {480, 320}, {240, 160}, {240, 160}, {0, 0}},
    };
    for (const auto& c : kCases) {
        director_.setSurfaceSize(c.surface);
        director_.setViewPort(c.design, 2, c.scale);
        EXPECT_EQ(director_.getViewScaleSize(), c.view);
        EXPECT_EQ(director_.getViewPosition(), c.position);
        EXPECT_EQ(director_.getUISize(), c.surface);
        EXPECT_EQ(director_.getWinSize(), c.design);
        // The point is converted both ways, so the two functions must be each other's inverse.
        EXPECT_NEAR(distance(director_.surfaceToView(c.pixel), c.viewPoint), 0, 0.01f);
        EXPECT_NEAR(distance(director_.viewToSurface(c.viewPoint), c.pixel), 0, 0.01f);
    }
    // Uses the design height of the last case: 640 - 20 = 620.
    EXPECT_EQ(director_.convertToGL({10, 20}), (Point{10, 620}));
}

class KeyLayer : public Layer {
  public:
    explicit KeyLayer(std::string name) : name_(std::move(name)) { setKeypadEnabled(true); }
    // Leaves the scene on the press, so the next one reaches the layer below.
    void keyBackClicked() override {
        tell(name_ + ":back");
        removeFromParent();
    }
    void keyMenuClicked() override { tell(name_ + ":menu"); }

  private:
    std::string name_;
};

TEST_F(DirectorTest, OneKeyPressGoesToTheNewestLayer) {
    director_.runWithScene(Scene::create());
    director_.mainLoop(0);
    for (const char* const name : {"panel", "popup"})
        director_.getRunningScene()->addChild(autoreleased(new KeyLayer(name)));
    director_.keyMenu();
    director_.keyBack();
    director_.keyBack();
    // Both layers are gone by now. This third press must pass without a word.
    director_.keyBack();
    EXPECT_EQ(told(), "popup:menu popup:back panel:back");
}

}  // namespace

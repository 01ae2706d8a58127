#pragma once

#include <string>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/run/action_manager.h"
#include "engine/run/game_sound_listener.h"
#include "engine/run/scheduler.h"
#include "engine/run/touch_dispatcher.h"

namespace engine {

class Layer;
class Overlay;
class Scene;

/// Ticked before the scheduler of each frame.
class GamepadListener {
  public:
    virtual void update() = 0;

  protected:
    ~GamepadListener() = default;
};

/// Shows one scene and runs the frame: posted work, touch moves, gamepad, timers, actions, the application's hook,
/// scene switch, drawing, pool. Lives for the whole process; GL thread only.
class Director {
  public:
    static Director& get();

    [[nodiscard]] Scheduler& scheduler() { return scheduler_; }
    [[nodiscard]] ActionManager& actions() { return actions_; }
    [[nodiscard]] TouchDispatcher& touches() { return touches_; }

    // Scenes change at the end of a frame's logic: the caller goes on using the old one. That one leaves, is cleaned
    // up and released before the new one enters.
    /// The first one of the program, or of another run.
    void runWithScene(Scene* scene) {
        ended_ = false;
        replaceScene(scene);
    }
    void replaceScene(Scene* scene);
    [[nodiscard]] Scene* getRunningScene() const { return running_.get(); }

    void pause() { paused_ = true; }  // timers and actions stand still; drawing and the application's hook go on
    void resume() { paused_ = false; }
    [[nodiscard]] bool isPaused() const { return paused_; }
    /// Ends the program after this frame.
    void end() { ended_ = true; }
    [[nodiscard]] bool isEnded() const { return ended_; }

    // Sizes. The surface is what the host gives, in pixels; the design is what nodes count in.
    void setSurfaceSize(const Size& pixels);
    /// Mode 2, the only one: the design is scaled uniformly by the smaller ratio and centred; its size in pixels is
    /// rounded by adding 0.5. `scale` multiplies it.
    void setViewPort(const Size& design, int scaleMode, float scale);
    [[nodiscard]] const Size& getWinSize() const { return design_; }
    [[nodiscard]] const Size& getWinSizeInPixels() const { return design_; }  // design units too: content scale is 1
    [[nodiscard]] const Size& getUISize() const { return surface_; }          // the whole surface, in pixels
    [[nodiscard]] const Size& getViewScaleSize() const { return viewSize_; }  // the scaled view, in pixels
    [[nodiscard]] const Point& getViewPosition() const { return viewPosition_; }  // its lower left corner, in pixels
    [[nodiscard]] Point getViewScale() const;                                     // pixels per design unit

    /// Between view points (origin at the top left) and world points (lower left).
    [[nodiscard]] Point convertToGL(const Point& viewPoint) const {
        return {viewPoint.x, design_.height - viewPoint.y};
    }
    [[nodiscard]] Point convertToUI(const Point& worldPoint) const { return convertToGL(worldPoint); }
    // Between view points and surface pixels from the top left, as the host counts them.
    [[nodiscard]] Point surfaceToView(const Point& pixels) const;
    [[nodiscard]] Point viewToSurface(const Point& viewPoint) const;

    /// Clips to a rectangle in design units, for code that switches the test itself. Prefer ClipScope.
    void setScissorInView(float x, float y, float width, float height);

    void setAnimationInterval(double seconds) { interval_ = seconds; }
    [[nodiscard]] double getAnimationInterval() const { return interval_; }
    [[nodiscard]] float getFrameTime() const { return frameTime_; }  // of the last frame, in seconds

    enum class Projection { TwoD = 0 };
    void setProjection(Projection) {}  // there is but this one
    void setDisplayStats(bool on) { showStats_ = on; }
    [[nodiscard]] bool isDisplayStats() const { return showStats_; }
    void setDisplayDebugInfo(bool on) { showDebugInfo_ = on; }  // drawn under the statistics, while these are shown
    void setDebugInfo(const std::string& text) { debugInfo_ = text; }

    // Slots for what others own. Whoever dies takes itself out.
    void setGamepadListener(GamepadListener* listener) { gamepad_ = listener; }
    void setSoundListener(GameSoundListener* listener) { sound_ = listener; }
    [[nodiscard]] GameSoundListener* getSoundListener() const { return sound_; }

    // Layers that hear the back and menu keys, the newest first; one key press goes to one layer.
    void addKeypadLayer(Layer* layer);
    void removeKeypadLayer(Layer* layer);
    void keyBack();
    void keyMenu();

    // For the host.
    void mainLoop(float dt);  // one frame, up to but not including the buffer swap
    void releaseScenes();     // at the end, before the application's last hook

  private:
    Director();
    ~Director() = delete;
    void leaveScene();
    void switchScene();
    void drawFrame();
    void updateViewPort();

    Scheduler scheduler_;
    ActionManager actions_;
    TouchDispatcher touches_;
    std::unique_ptr<Overlay> overlay_;
    Ref<Scene> running_;
    Ref<Scene> next_;
    Size surface_{960, 640};
    Size design_{960, 640};
    Size viewSize_{960, 640};
    Point viewPosition_;
    float viewPortScale_ = 1;
    double interval_ = 1.0 / 60;
    float frameTime_ = 0;
    bool paused_ = false;
    bool ended_ = false;
    bool showStats_ = false;
    bool showDebugInfo_ = false;
    std::string debugInfo_;
    std::vector<Layer*> keypadLayers_;
    GamepadListener* gamepad_ = nullptr;
    GameSoundListener* sound_ = nullptr;
};

}  // namespace engine

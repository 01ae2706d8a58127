#pragma once

#include "Classes/ui/kit/question.h"
#include "Classes/world/camera_glide.h"
#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

namespace engine {
class Node;
}
class GameWorld;

/// A story that the map's script plays in the running world: `world.part<Plot>()`. It raises the event flag, which
/// suspends normal play, and hears "doLogic" each frame until it lowers it. Its actors are PlotUnits.
class Plot {
  public:
    explicit Plot(GameWorld& world);
    ~Plot();

    /// Not 0: panels close, and the hero stops what he does by himself. From GameWorld::kOfflineEvent on the server
    /// doesn't hear of his moves.
    void setEventFlag(int flag);
    static void notifyPlotFinish(u32 plotId);
    /// In the lower right corner; kind 1 is the prologue's. One that is there keeps its kind. Null when none is shown.
    engine::Node* showSkipBtn(bool show, int kind);
    /// What a tap on it does. The question goes with the button.
    void askToSkip(int kind);
    /// Takes away the plot's units, animations and pictures, and its button. The flag stays.
    void clearPlot();
    /// A script that has failed may not end its event: the player can skip it then, and gets back what it held.
    void updatePlotLogic(float dt);

    // ---- The camera. It glides only while the flag is up. ----

    void setMapMove(const KXPoint& target, float time) { glide_.setMapMove(target, time); }
    void setMapScale(float scale, float time) { glide_.setMapScale(scale, time); }
    void setPauseTime(float time) { glide_.setPauseTime(time); }
    void setFocusBack(bool on) { glide_.setFocusBack(on); }
    void setEarthQuick(bool on, int amplitude);
    void setCameraBackSpeed(float speed);
    [[nodiscard]] float getMapScaleforlua() const;

    /// So many frames a second, for so many seconds; with -1 until the next call or the end of the map.
    void setSlowPauseTime(float time, float framesPerSecond);
    void doSlowPause(float dt);
    void endSlowPause();

  private:
    static constexpr float kNoEnd = -1;

    void skip();
    void suspendPlay();
    void breakOffEvent();
    void giveBackAll();

    GameWorld& world_;
    CameraGlide glide_;
    engine::Ref<engine::Node> skipButton_;
    OneQuestion skipQuestion_;
    float slowTime_ = kNoEnd;
    bool slowed_ = false;
    bool isBroken_ = false;  // a script has failed during the event that runs
};

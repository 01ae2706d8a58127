#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/nodes/layer.h"

namespace engine {
class FiniteTimeAction;
class Sprite;
class Texture;
}  // namespace engine
class KXBlinkSkill;

/// A scene with a landscape behind it: day, evening and night follow each other without end, clouds come up, and at
/// night stars light up and meteors fall. What can't be loaded is left out.
class LoginBackground : public engine::Scene {
  public:
    LoginBackground();
    ~LoginBackground() override;

    void initBG();
    /// The place where figures stand; hidden at first it stays so at any time of the day.
    void showStage(bool visible) { stages_->setVisible(visible); }

    enum Phase { kDay, kEvening, kNight };
    // The landscape changes within five seconds.
    void changeToDayTime();
    void changeToEvening();
    void changeToNight();
    void fadeInStars(float alpha);

    // Only kept: nothing in the game calls these.
    void setCloud();
    [[nodiscard]] bool isStageShown() const { return stages_->isVisible(); }
    [[nodiscard]] Phase getPhase() const { return phase_; }

  protected:
    void updateBackground(float dt);  // once a frame

    // How far clouds grow, and in how many seconds.
    float cloudScale_ = 3;
    float cloudPeriod_ = 10;

  private:
    void showVersion();
    void preload();
    void changeTo(Phase phase);
    engine::Sprite* exchange(engine::Sprite* old, const char* picture, engine::Node* parent, int order,
                             float fadeOut = 0);
    static engine::Sprite* addPicture(const std::string& file, engine::Node* parent, int order);
    KXBlinkSkill* addSkyEffect(const char* name, const engine::Point& place, bool lasting);
    void addStars();
    void fallMeteor();
    void restartClouds();
    void callbackFinishScale(engine::Node* cloud);
    void callbackFinishScale2(engine::Node* cloud);
    static void finishShow(engine::Node* old);
    static void setCloudPicture(engine::Node* cloud, Phase phase);
    [[nodiscard]] engine::Size pictureSize() const;

    Phase phase_ = kDay;
    float phaseTime_ = 0;
    float meteorTime_ = 0;  // left
    float starAlpha_ = 0;
    engine::Ref<engine::Node> holder_;
    engine::Ref<engine::Node> stages_;  // holds the present one, and the former while that fades
    // Children of the holder; null while a picture is missing.
    engine::Sprite* background_ = nullptr;
    engine::Sprite* ground_ = nullptr;
    engine::Sprite* stage_ = nullptr;
    std::array<engine::Sprite*, 2> clouds_{};
    std::vector<engine::Ref<KXBlinkSkill>> stars_;
    std::vector<engine::Ref<engine::Texture>> preloaded_;
};

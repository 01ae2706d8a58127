#pragma once

#include "Classes/script/prologue/single_cartoon.h"

class KXUIContainer;

// Steps that act on the map. One whose monster isn't there ends at once.

/// Waits until the player has led the hero into one of the areas, and stops him there.
class MoveToScreen : public StepScreen<MoveToScreen> {
  public:
    void update(float dt) override;
};

/// Walks the hero or a monster to a tile. After three more tries it is content with where he stands.
class AutoMoveScreen : public StepScreen<AutoMoveScreen> {
  public:
    bool init() override;
    void update(float dt) override;
    virtual void initList();  // sets the mover on his way

  private:
    int replanned_ = 0;
};

/// An attack, a flash with a quake, animations or a skill's effect.
class SkillShowScreen : public StepScreen<SkillShowScreen> {
  public:
    bool init() override;
    void update(float dt) override;
    void createSkillShow(const engine::Point& place);  // it stays on the map

  private:
    [[nodiscard]] bool begin();  // whether it takes time
    void attackHero() const;
    [[nodiscard]] bool showEffect() const;
    void flashAndQuake(float dt);

    // Seconds.
    float left_ = 0;
    float flashTime_ = 0;
    float quakeTime_ = 0;
    float quakeSign_ = 1;
    KXUIContainer* overlay_ = nullptr;  // a child; only a flash has one
};

/// Moves the camera to a monster or a point, and holds it there for as long as the screen stays.
class CameraScreen : public StepScreen<CameraScreen> {
  public:
    void parseCartoonData(SingleCartoonData* step) override;
    bool init() override;
    void visit() override;
    void onExit() override;
    void setCartoonFinish() override;
    void doRelease() override {}
    [[nodiscard]] engine::Point getUnitPoint() const;

  private:
    void glideTo(const engine::Point& target);

    engine::Point lastCamera_;
};

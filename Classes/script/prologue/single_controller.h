#pragma once

#include "Classes/script/prologue/single_data.h"
#include "kxtek/ui/node.h"

class SingleCartoon;
struct UETouchEvent;

/// Stands in the game scene while that shows the map of the offline prologue, and has its data. The map's script leads
/// the prologue; who schedules the update has the data's steps played instead, and the online game entered after them.
class SingleController : public KXNode {
  public:
    static SingleController* node();  // in the pool
    ~SingleController() override;
    /// That of the game scene's controller; null without one.
    [[nodiscard]] static SingleData* runningData();

    void start() { data_.initData(); }
    [[nodiscard]] SingleData* getSingleData() { return &data_; }

    void update(float dt) override;
    /// Begins a step. The screen has its record.
    void showScreen(SingleCartoon* screen, s8 kind);
    /// The screen of a step, in the pool. No kind has one.
    virtual SingleCartoon* parseCartoonData(SingleCartoonData* /*step*/) { return nullptr; }
    /// Whether a screen is shown, and hasn't finished.
    [[nodiscard]] bool isControllerOk() const { return controllerOk_; }
    [[nodiscard]] virtual bool doCacheTouch(const UETouchEvent&) { return !controllerOk_; }

    /// Enters the online game with the prologue's role; without one the login follows.
    void overSingleMode();
    bool reset();  // leaves single mode; whether the store had such a role

    // Only kept: nothing in the game calls these.
    void setControllerOk(bool ok) { controllerOk_ = ok; }
    void hideUI() {}
    void monsterShow(SingleCartoonData* /*step*/) {}

  protected:
    SingleController();

  private:
    void followScreen();
    void beginNextStep();

    SingleData data_;
    std::size_t stepIndex_ = 0;
    SingleCartoon* currentScreen_ = nullptr;  // a child
    float fallbackTime_ = 0;                  // seconds that the server has left to let the player in
    bool controllerOk_ = false;
    bool resetDone_ = false;
};

#pragma once

#include "Classes/script/prologue/single_steps.h"
#include "VarskMobileCom/Ui/base_ui/component.h"

class GameWorld;
class SingleController;
class SingleMonster;
class User;

/// Shows one step of the prologue, as a child of the controller in a running game. It is given its record, which
/// outlives it, and the controller; then init() begins the step.
class SingleCartoon : public UIComponent {
  public:
    /// Steps that need no screen of their own.
    enum Kind : s8 { kCancelRun = 8, kUnlockSoulSkill = 13, kHideMonster = 17, kDismount = 18 };

    static SingleCartoon* node(s8 kind);  // in the pool

    void setSingleController(SingleController* controller) { controller_ = controller; }
    virtual void parseCartoonData(SingleCartoonData* step) { data_ = step; }
    bool init() override;
    virtual void setCartoonFinish();
    [[nodiscard]] virtual bool isOver() const { return over_; }
    virtual void doRelease() { removeFromParent(); }  // after its step

    void unlockSoulSkill() {}  // only kept: nothing in the game calls it

  protected:
    SingleCartoon() = default;

    void takeAllTouches();
    void flip();  // its children count y down from the top of the screen
    [[nodiscard]] static engine::Size screen();
    [[nodiscard]] static GameWorld& world();
    [[nodiscard]] static User& hero();
    [[nodiscard]] SingleMonster* monster(int number) const;  // or null
    [[nodiscard]] bool isRunningStep() const;

    SingleCartoonData* data_ = nullptr;
    bool over_ = false;

  private:
    SingleController* controller_ = nullptr;
    s8 kind_ = 0;
};

/// Gives a screen its factory.
template <class Screen>
class StepScreen : public SingleCartoon {
  public:
    static Screen* node() { return engine::autoreleased(new Screen); }
};

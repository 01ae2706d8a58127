#pragma once

#include "Classes/script/prologue/single_cartoon.h"

namespace engine {
class Sprite;
}
class KXTextShow;
class KXUIContainer;
class SimpleAnimat;

// Steps that show something, and wait for time to pass or for a touch. The nodes that they point at are their children.

/// Cinema bars slide in, and stay. The HUD is hidden for as long as they do.
class BlackScreen : public StepScreen<BlackScreen> {
  public:
    BlackScreen();
    ~BlackScreen() override;
    bool init() override;
    void update(float dt) override;
    void doRelease() override {}

  private:
    void placeBars();

    KXUIContainer* top_ = nullptr;
    KXUIContainer* bottom_ = nullptr;
    int tenths_ = 0;  // of the bars that can be seen
};

/// Types line after line beside a portrait. A tap completes the line, the next one goes on; so do five seconds.
class DialogScreen : public StepScreen<DialogScreen> {
  public:
    bool init() override;
    void update(float dt) override;
    void onTouchEnded(const UETouchEvent*) override { nextStep(); }

    void setDialogIndex(std::size_t index);
    void nextStep();

  private:
    void showSpeaker(const SingleDialog& line);
    void type(std::size_t bytes);

    std::size_t line_ = 0;
    std::size_t shownBytes_ = 0;
    bool typing_ = false;
    float time_ = 0;  // seconds since the last character
    KXUIContainer* box_ = nullptr;
    KXTextShow* text_ = nullptr;
    engine::Sprite* portrait_ = nullptr;
};

/// A hand shows how the joystick is used, until the player touches the screen.
class TouchWheelScreen : public StepScreen<TouchWheelScreen> {
  public:
    bool init() override;
    void visit() override;
    void onExit() override;

  private:
    engine::Sprite* addHand(const engine::Point& place);
    void simpleEnd(engine::Node*) { doCartoon(); }
    void doCartoon();
    void doOver();
    void doSimpleAnimat();

    engine::Point handPoint_;
    // Null without their files.
    SimpleAnimat* finger_ = nullptr;
    engine::Sprite* hand_ = nullptr;
    engine::Sprite* faintHand_ = nullptr;
};

/// Fills the hero's power, and waits for a tap.
class InfoScreen : public StepScreen<InfoScreen> {
  public:
    bool init() override;
    void visit() override;
};

class WaitScreen : public StepScreen<WaitScreen> {
  public:
    bool init() override;
    void update(float dt) override;

  private:
    float left_ = 0;  // seconds
};

/// Fades to black, and stays so.
class OverScreen : public StepScreen<OverScreen> {
  public:
    bool init() override;
    void update(float dt) override;
    void doRelease() override {}

  private:
    KXUIContainer* overlay_ = nullptr;
};

/// A rectangle of one colour, in the pool.
[[nodiscard]] KXUIContainer* colouredSheet(const engine::Size& size, const engine::Color3& colour, u8 opacity);

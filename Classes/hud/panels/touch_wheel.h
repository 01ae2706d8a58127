#pragma once

#include "Classes/hud/panels/hud_panel.h"

/// The joystick on the screen. It places itself. Its points are those of its layout, y down; degrees count from the
/// right, counter-clockwise, in tens.
class TouchWheel : public HudPanel {
  public:
    enum Direction { kUpRight = 0, kUpLeft = 1, kDownLeft = 2, kDownRight = 3, kNoDirection = 8 };
    struct Heading {
        int direction = kNoDirection;
        int degree = 0;
    };
    /// Where a finger leads that lies so far from the centre.
    [[nodiscard]] static Heading headingOf(const engine::Point& offset);

    static TouchWheel* node();  // in the pool; null without its layout

    [[nodiscard]] engine::Size getWheelSize() const { return padSize_; }

    /// Hands a heading to the hero, if he may be steered.
    void moveDirection(int direction, bool moving, int degree, bool cancelAutoRun);
    /// For a hero whom nothing else leads: what has stopped or slowed him may be over, and the finger rests.
    void repeatHeading();
    /// Centres the stick and stops the hero, if he may be steered; what he does by himself too, if asked.
    void setMoveStop(bool cancelAutoRun);
    /// The same whatever the hero is busy with. A run that the world has begun goes on.
    void stopTouchWheelControl(bool cancelAutoRun);

    // Steering without a finger.
    void moveUp() { steer({kUpRight, 90}); }
    void moveDown() { steer({kDownLeft, -90}); }
    void moveLeft() { steer({kUpLeft, 180}); }
    void moveRight() { steer({kDownRight, 0}); }
    void moveStop();
    /// A finger where a stick points whose axes go from -1 to 1.
    [[nodiscard]] UETouchEvent touchOfStick(float x, float y) const;

    bool doCacheTouch(const UETouchEvent& event) override;
    bool doCacheTouchEnded(const UETouchEvent&) override { return true; }
    void onTouchBegan(const UETouchEvent* event) override;
    void onTouchMoved(const UETouchEvent* event) override;
    void onTouchEnded(const UETouchEvent* event) override;
    void on_ccTouchForceCancel() override;

    void onExit() override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] engine::Point getOriginPoint() const { return origin_; }
    /// Whether a panel, or the wait for the server, takes all touches.
    [[nodiscard]] static bool isOpenUI();
    void startTouchWheel();
    void stopTouchWheel();

  private:
    TouchWheel() = default;
    bool init() override;
    [[nodiscard]] engine::Point offsetOf(const UETouchEvent& event) const;
    [[nodiscard]] bool pointDownInArea(const engine::Point& offset) const;
    void steer(Heading heading);
    void setButtonPosition(const engine::Point& offset);  // of the knob, which stays on the pad
    void letGo();
    void showPressed(bool pressed);
    void updateWheelOpacity(bool pressed);

    engine::Node* knob_ = nullptr;  // in the layout

    engine::Point origin_;
    engine::Size padSize_;
    float radius_ = 0;
    Heading heading_;
    bool touching_ = false;  // a finger lies on it
    bool active_ = false;    // it steers the hero
};

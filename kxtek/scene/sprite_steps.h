#pragma once

#include "kxtek/scene/map_sprite_controller.h"

class KXSpriteData;

/// The steps through one sprite, for the nodes that show it.
class SpriteSteps : public MapSpriteController {
  public:
    /// Not owned. Null has no frames: every step stays where it is.
    [[nodiscard]] const KXSpriteData* getSpriteData() const { return spriteData_; }

    [[nodiscard]] int getCurrentFrameIndex() const override { return frame_; }
    [[nodiscard]] int getCurrentAnimateIndex() const override { return animation_; }
    void setCurrentAnimate(const std::string& name) override;
    void setCurrentAnimate(int animation) override;
    void setCurrentFrameIndex(int animation, int frame) override;
    [[nodiscard]] bool isEnd() const override;
    bool changeToNextFrame() override;
    void changeToNextFrameWithLoop() override;
    void changeToNextFrameWithLoop(int restart) override;
    void changeToPreFrame() override;
    void changeTopreFrameWithLoop() override;
    void changeTopreFrameWithLoop(int restart) override;

  protected:
    explicit SpriteSteps(const KXSpriteData* data) : spriteData_(data) {}
    ~SpriteSteps() = default;
    void setSpriteData(const KXSpriteData* data) { spriteData_ = data; }
    [[nodiscard]] int frameCount() const;  // of the current animation

  private:
    const KXSpriteData* spriteData_;
    int animation_ = 0;
    int frame_ = 0;
};

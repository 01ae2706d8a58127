#pragma once

#include <string>

#include "engine/base/object.h"
#include "engine/nodes/layer.h"
#include "engine/run/touch.h"

namespace engine {
class Label;
class RippleSprite;
}  // namespace engine

/// What the player looks at while packs are downloaded: pictures that change every ten seconds and lie under water that
/// he can touch, and a line with a tip.
class LoadingLayer : public engine::Layer, public engine::TargetedTouchDelegate {
  public:
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(engine::Touch* touch) override;
    void ccTouchMoved(engine::Touch* touch) override;

    // Only kept: nothing in the game calls this.
    /// The file of the lettering that goes with the present picture.
    [[nodiscard]] std::string getLoadWordImg() const;

  protected:
    /// The key of the list of tips in "res://config/showtip.ini".
    explicit LoadingLayer(std::string tipList);
    ~LoadingLayer() override;

    void updateBG(float dt);  // once a frame
    void addTip(const engine::Point& place);
    /// Lets the water ripple at a point of the layer. 512 and 20 are a fingertip.
    void ripple(const engine::Point& place, float depth, float radius);

  private:
    void loadingBGIM();
    [[nodiscard]] std::string GetLoadBG() const;
    std::string getShowString();
    void getRandomShow();

    const std::string tipList_;
    engine::Ref<engine::RippleSprite> background_;  // null when its picture is missing
    int bgIndex_ = 0;
    float bgTime_ = 10;  // seconds that it stays
    int frameCount_ = 0;
    engine::Ref<engine::Label> tipLabel_;  // null until it is added
    std::size_t tipIndex_ = 0;
};

#pragma once

#include "Classes/units/unit.h"

class SpriteBase;

/// What a figure leaves behind when it is fast: a still copy that fades away, a little with each frame.
class IncidentalImage : public Unit {
  public:
    /// In the pool. For the copy see SpriteBase::copySpriteSelf; null leaves nothing behind.
    static IncidentalImage* initIncidentalImage(SpriteBase* copy, float alpha);

    void update(float dt) override;
    void onExit() override;
    void doInGameAnimation() override;

  private:
    explicit IncidentalImage(SpriteBase* copy);
    engine::Ref<SpriteBase> copy_;
};

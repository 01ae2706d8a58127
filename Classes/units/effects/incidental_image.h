#pragma once

#include "Classes/units/unit.h"

class SpriteBase;

/// What a figure leaves behind when it is fast: a still copy that fades away, a little with each frame.
class IncidentalImage : public Unit {
  public:
    /// In the pool, with the sheets that the figure shows now. Null leaves nothing behind.
    static IncidentalImage* initIncidentalImage(const SpriteBase* figure, float alpha);

    void update(float dt) override;
    void onExit() override;
    void doInGameAnimation() override;

  private:
    void copySheets(const engine::Node& from);
    void showAlpha();
};

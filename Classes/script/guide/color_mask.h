#pragma once

#include <vector>

#include "engine/nodes/layer.h"

/// Darkens the screen but for the holes over what a guide wants touched. Its own space is the whole screen, letter box
/// included, from the upper left corner with y down.
class ColorMask : public engine::Layer {
  public:
    static ColorMask* node();  // in the pool

    void addToTouchArea(const engine::Rect& hole);  // each once
    void removeRect(const engine::Rect& hole);
    void clearHoles();
    /// Whether a touch at a point of its own space may pass: in a hole, and anywhere while no event runs. The player is
    /// warned of one that may not.
    [[nodiscard]] bool inTouchArea(const engine::Point& point) const;
    /// What is drawn dark, in pieces that don't overlap. A hole that reaches beyond the screen isn't cut.
    [[nodiscard]] const std::vector<engine::Rect>& darkAreas();

    void draw() override;
    engine::Node* on_ccTouchBegan(engine::Touch* touch) override;

  private:
    ColorMask();
    void makeMask();

    std::vector<engine::Rect> holes_;
    std::vector<engine::Rect> dark_;
    bool changed_ = true;
};

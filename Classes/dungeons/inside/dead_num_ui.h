#pragma once

#include <string>

#include "Classes/ui/kit/timer.h"
#include "engine/nodes/node.h"

namespace engine {
class Label;
}

/// One or two lines on a strip near the top of the screen. They go five seconds after the first was last set.
class DeadNumUI : public engine::Node {
  public:
    /// The one on the game's scene, or a new one there, with this first line. Null while no game runs.
    static DeadNumUI* node(const std::string& text);

    void addStr(const std::string& text);  // the second line

  private:
    DeadNumUI();
    // Places and heights are shares of the screen's height.
    engine::Label* addLine(float size, float place);
    void layStrip(float height, float place);

    // Children.
    engine::Label* first_ = nullptr;
    engine::Label* second_ = nullptr;
    engine::Node* strip_ = nullptr;
    Timer life_;
};

#pragma once

#include <string>

#include "engine/base/message_box.h"
#include "engine/base/object.h"

namespace engine {

class Label;
class Node;

/// What lies over the scene: the statistics and the message box that waits for a tap.
class Overlay {
  public:
    Overlay();
    ~Overlay();

    void drawStatistics(float dt, const std::string& debugInfo);
    void drawMessageBox(const MessageBoxText& box);

  private:
    Ref<Label> statistics_;
    Ref<Label> debugInfo_;
    float time_ = 0;  // since the figures were taken last
    int frames_ = 0;
    Ref<Node> box_;
    MessageBoxText boxText_;
};

}  // namespace engine

#pragma once

#include <string>

#include "Classes/ui/kit/widget.h"

// What both faces of the world map use.

inline const std::string kMapPictures = "pelkui/res/picture/map/";

/// The UI effect of this name, playing without end, as a child. Null when it is missing.
engine::Node* addMapEffect(engine::Node& parent, const std::string& name, const engine::Point& place, int order = 0);

/// The arrows "but1" to "but4" at the edges of a scroll pane: each shows while there is more that way.
class EdgeArrows {
  public:
    EdgeArrows() = default;
    EdgeArrows(Widget layout, Widget pane);
    void update() const;

  private:
    KXUIScrollNode* scroll_ = nullptr;
    Widget up_, right_, down_, left_;
};

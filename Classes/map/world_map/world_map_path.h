#pragma once

#include <functional>

#include "VarskMobileCom/Ui/base_ui/component.h"

class KXGraphics;

/// Lies over the picture of a map, in its space: y up. It draws the way that the hero has still to run, and reports
/// taps as tiles.
class WorldMapPath : public UIComponent {
  public:
    using OnTile = std::function<void(int x, int y)>;
    /// Both sizes are the map's: that of its picture, and in tiles. Only the hero's own map shows his way.
    WorldMapPath(const engine::Size& picture, const engine::Size& tiles, bool onCurrentMap, OnTile onTile);

    /// A point of the map in the picture; (0, 0) for a map without a size.
    [[nodiscard]] engine::Point getPos(const engine::Point& mapPoint) const;
    /// Whether it shows a way.
    [[nodiscard]] bool GetSearching() const;

    void draw() override;
    void onTouchEnded(const UETouchEvent* event) override;

  private:
    void drawRoute(KXGraphics& graphics, const engine::Point& shift) const;

    engine::Size mapSize_;
    bool onCurrentMap_;
    OnTile onTile_;
};

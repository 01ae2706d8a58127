#pragma once

#include "Classes/map/world_map/map_decor.h"
#include "Classes/ui/kit/panel.h"

class WorldMapManager;
struct WM;

/// One region of the world: a button for each of its maps, open by the hero's level, and a mark where he is. In the
/// region's layout the widgets of a map have its id as their user tag.
class MapCell : public PanelPart {
  public:
    /// For the region of the entry. In the pool; null without its layout. Both arguments outlive it.
    static MapCell* node(WorldMapManager& window, const WM& entry) { return initPanel(new MapCell(window, entry)); }
    bool init() override;
    void update(float) override { arrows_.update(); }

  private:
    MapCell(WorldMapManager& window, const WM& entry) : window_(window), entry_(entry) {}
    void updateMapPartState(Widget widget, const WM& map);
    void ShowUser(Widget button);
    void openMap(Widget button);

    WorldMapManager& window_;
    const WM& entry_;
    EdgeArrows arrows_;
};

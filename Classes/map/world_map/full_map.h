#pragma once

#include "VarskMobileCom/Ui/base_ui/component.h"

class WorldMapManager;
struct WM;

/// The face of the world map that shows a region, one at a time.
class FullMap : public UIComponent {
  public:
    /// In the pool, empty. The window outlives it.
    static FullMap* node(WorldMapManager& window) { return engine::autoreleased(new FullMap(window)); }

    // Show a region, by one of its maps or by its id, in place of the former one. False, and nothing changes, when
    // there is no such region or layout.
    bool ToSecond(const WM& entry);
    /// Hides it and lets go of its region.
    void leave();

    // Only kept: nothing in the game calls this.
    bool ClickToSecondMap(int regionId);

  private:
    explicit FullMap(WorldMapManager& window) : window_(window) {}

    WorldMapManager& window_;
    KXBaseNode* cell_ = nullptr;  // a child
};

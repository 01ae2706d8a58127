#pragma once

#include "Classes/map/minimap_markers.h"
#include "Classes/ui/kit/panel.h"

class KXUIPLabelExt;
class User;

/// The minimap of the HUD: the map around the hero at an eighth of its size, who is on it, the hero's tile, and the
/// server's time of day. Its title folds it away; a tap on it opens the world map.
class TouchSmallMap : public PanelPart {
  public:
    /// In the pool, for the map of the running world. Null without its layout.
    static TouchSmallMap* node() { return initPanel(new TouchSmallMap); }
    bool init() override;
    void update(float dt) override;

    [[nodiscard]] TopUIEditNode* getCurrentSurfaceNode() const { return getSurface(); }
    /// Beside the folded map. The HUD writes it, and the layout's "ping1".
    [[nodiscard]] KXUIPLabelExt* getPingLabel() const;
    /// Seconds since the server's midnight, as it last told; 0 before.
    [[nodiscard]] u32 getCurrentTime() const { return serverClock_; }

    [[nodiscard]] engine::Size getSmallMapContentSize() const { return root_.size(); }  // all of it
    [[nodiscard]] engine::Size getSmallMapSize() const { return ui["shouqi"].size(); }  // what folds
    [[nodiscard]] engine::Size getSwichButtonSize() const { return ui["sq"].size(); }   // what folds it

    [[nodiscard]] bool getMapPanelExpandState() const { return expanded_; }
    void updateMapPanelExpandState();  // folds or unfolds
    void forceExpand();

  private:
    TouchSmallMap() = default;
    void addPicture();
    Widget copyOut(const char* name, const char* newName, float x);
    void addTitle();
    void fixHeroPosCenter(const User& hero);
    void countTime(float dt);
    void onClock(NetDataPackage* reply);
    void fold();
    void unfold();
    void callBackBKDown();  // tile and clock show while it is unfolded

    Widget root_;
    Widget ping_;
    Widget tileLabel_;
    Widget picture_;
    Widget arrow_;
    engine::Size view_;
    MinimapMarkers markers_;
    engine::Point shownTile_{-1, -1};
    u32 serverClock_ = 0;
    bool expanded_ = true;
};

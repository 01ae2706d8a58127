#pragma once

#include <initializer_list>

#include "Classes/ui/kit/panel.h"

/// The base of the HUD's panels. Of the widgets that its PanelLayout names, those that the layout lacks are there all
/// the same, unseen and without a size.
class HudPanel : public PanelPart {
  public:
    [[nodiscard]] TopUIEditNode* getCurrentSurfaceNode() const { return getSurface(); }

  protected:
    /// Touches beside the layout's widgets, and on those named, reach the map. The layout's top left corner lies on the
    /// panel's position. False when it can't be opened.
    bool openHud(const PanelLayout& layout, std::initializer_list<const char*> untouchable = {});
    /// The same for a panel that hangs in the screen's top left corner: where on the screen its layout lies is said by
    /// that, with its "uiAnchor".
    bool openOnScreen(const PanelLayout& layout, std::initializer_list<const char*> untouchable = {});
    /// The same for a panel whose own y points up.
    bool openHudFlipped(const PanelLayout& layout, std::initializer_list<const char*> untouchable = {});
    [[nodiscard]] engine::Size layoutSize() const;
};

// ---- What several of them need ----

/// Adds a picture or a label in the middle of a widget, upright although y points down there. Null is ignored.
void addUpright(Widget widget, engine::Node* child, int zOrder = 0);

/// As it stands in a portrait.
[[nodiscard]] Text levelText(int level);
/// In percent; 0 of nothing is 0.
[[nodiscard]] inline float filledShare(s64 part, s64 whole) {
    return whole > 0 ? static_cast<float>(static_cast<double>(part) * 100 / static_cast<double>(whole)) : 0;
}
/// The name that the pictures of a player's head go by, such as "nvzhang".
[[nodiscard]] const char* headName(int gender, int weaponType);

// Whether the function is in the list of those that are unlocked: behind the portrait, and of the tool bar.
[[nodiscard]] bool isExistFuncWithUnLockFuncCache(int funcId);
[[nodiscard]] bool isExistFuncWithUnLockToolBar(int funcId);
/// Whether the player has come far enough to be shown the auto-fight's switch.
[[nodiscard]] bool knowsAutoFight();

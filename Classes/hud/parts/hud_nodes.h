#pragma once

#include <string>

#include "Classes/hud/main_ui.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/kit/game.h"
#include "engine/nodes/sprite.h"

namespace engine {
class DigitLabel;
}

// What the parts of the HUD have in common.

/// One concern of the HUD, as its child. It draws nothing: what it shows, it adds to the HUD. All parts are there
/// before any of them builds.
class HudPart : public Attached {
  public:
    explicit HudPart(MainUI& hud) : hud_(hud) {}

  protected:
    [[nodiscard]] HudParts& parts() const { return hud_.parts(); }

    MainUI& hud_;
};

/// The tags of the HUD's children by which scripts and guides find them.
enum HudTag {
    kAwardTag = 1,  // and the limited offer's
    kContestIconTag = 600,
    kShortcutFlightTag = 990,  // plus the shortcut's number
    kSmallMapTag = 1000,
    kNotifyBarTag = 1001,
    kQuickSlotTag = 1002,  // and the next
    kMultiKillTag = 1006,
    kHatredPanelTag = 1222,
    kHatredHelpTag = 1223,
    kBetterEquipmentTag = 1234,
    kActivityRingTag = 3100,
    kBattleReadyTag = 10000,
};

inline constexpr int kHudTapSound = 100;
inline constexpr float kIconFlightSeconds = 2.5f;

/// The file of a picture of the UI: "ui_icon/icon997".
[[nodiscard]] inline std::string hudPicture(const std::string& name) { return "pelkui/res/picture/" + name + ".png"; }
/// In the pool; without its picture it is empty, never null.
[[nodiscard]] engine::Sprite* hudSprite(const std::string& file);
/// Picture digits from a strip of the UI that begins with "0". In the pool.
[[nodiscard]] engine::DigitLabel* hudDigits(const std::string& strip, int width, int height,
                                            const engine::Point& anchor);
/// A flipped button from pictures of the UI whose action goes to the HUD. In the pool, never null.
[[nodiscard]] ImageButton* hudButton(MainUI& hud, const std::string& action, const std::string& normal,
                                     const std::string& pressed, const engine::Point& anchor);
void playHudTap();
/// Adds what is laid out from the top down so that it hangs from this point. Null is ignored.
void hang(engine::Node& parent, engine::Node* node, const engine::Point& topLeft, int z,
          int tag = engine::Node::kNoTag);
/// Null is ignored.
void showNode(engine::Node* node, bool visible);
/// The blue frame that runs around what can be taken.
void addBlueFrame(engine::Node* button);

// In the HUD's space.
[[nodiscard]] engine::Point screenMiddle();
[[nodiscard]] engine::Point screenTopRight();
[[nodiscard]] engine::Point middleOnHud(const MainUI& hud, const engine::Node& node);

/// The layout of one of the HUD's panels; null without the panel.
template <class Panel>
[[nodiscard]] TopUIEditNode* surfaceOf(const Panel* panel) {
    return panel ? panel->getCurrentSurfaceNode() : nullptr;
}
/// Null without the layout or the widget.
[[nodiscard]] engine::Node* widgetOf(const TopUIEditNode* surface, const std::string& name);
[[nodiscard]] engine::Size sizeOf(const engine::Node* node);  // 0 for null

/// Where the first task has a place to run to, unless the player has begun something else: a way, or a panel.
void walkToFirstTask();

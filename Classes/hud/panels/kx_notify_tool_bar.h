#pragma once

#include "Classes/hud/panels/hud_panel.h"
namespace engine {
class Label;
}  // namespace engine

/// A button under the minimap that is there while notices wait, with their number.
class KXNotifyToolBar : public HudPanel {
  public:
    static KXNotifyToolBar* node();  // in the pool; null without its layout
    /// The one made last; null when it has gone.
    [[nodiscard]] static KXNotifyToolBar* getInstance() { return instance_; }
    ~KXNotifyToolBar() override;

    [[nodiscard]] engine::Size getNotifyToolBarContentSize() const { return layoutSize(); }

  private:
    KXNotifyToolBar() = default;
    bool init() override;
    void onCount(NetDataPackage* package);
    void resetAllStates();
    void showCount();
    void addBadge();

    inline static KXNotifyToolBar* instance_ = nullptr;

    engine::Label* countLabel_ = nullptr;  // on the button; null until there was something to count
};

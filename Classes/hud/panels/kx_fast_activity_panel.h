#pragma once

#include "Classes/hud/panels/hud_panel.h"
/// What towns have in place of the skill buttons: shortcuts to the stalls, the auction house and meditation.
class KXFastActivityPanel : public HudPanel {
  public:
    static KXFastActivityPanel* node();  // in the pool; null without its layout
    /// The one made last; null when it has gone.
    [[nodiscard]] static KXFastActivityPanel* getInstance() { return instance_; }
    ~KXFastActivityPanel() override;

  private:
    KXFastActivityPanel() = default;
    bool init() override;
    void update(float dt) override;
    void showFace(const std::string& face);
    void onSitReply(NetDataPackage* package);
    void onSitEnded();

    inline static KXFastActivityPanel* instance_ = nullptr;
};

#pragma once

#include "Classes/ui/kit/panel.h"

/// The three posts that a member can be given. It is a child of his menu.
class KXLegionAppointMenu : public Panel, public OneOfAKind<KXLegionAppointMenu> {
  public:
    /// One that is open stays its member's.
    static KXLegionAppointMenu* node(u32 memberId) {
        return getInstance() ? getInstance() : initPanel(new KXLegionAppointMenu(memberId));
    }
    bool init() override;
    void setClosedEvent() override;

    [[nodiscard]] TopUIEditNode* getSurfaceNode() const { return getSurface(); }
    void appointPosition(u32 memberId, u8 position);  // nothing for the id 0

  private:
    explicit KXLegionAppointMenu(u32 memberId) : memberId_(memberId) {}
    void onAppointed();
    void onRefused();

    const u32 memberId_;
};

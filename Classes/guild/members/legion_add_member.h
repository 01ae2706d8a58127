#pragma once

#include "Classes/guild/guild_widgets.h"
#include "Classes/ui/kit/panel.h"

/// Invites a player by his name. A child of the members' page.
class LegionAddMember : public PanelPart {
  public:
    static LegionAddMember* node() { return initPanel(new LegionAddMember); }
    bool init() override;

  private:
    void Invent();
    void HandleInvent();
    void close();

    engine::Ref<TextInputUI> name_;
    KeyboardWatch keyboard_;
};

#pragma once

#include <array>

#include "Classes/guild/guild_widgets.h"
#include "Classes/ui/kit/panel.h"

/// Founds a guild: its name, and one of two ways to pay.
class LegionCreate : public Panel, public ActionListener {
  public:
    using Terms = std::array<u32, 3>;  // the two prices, and what the player has of the second kind

    /// It shows itself. Null without its layout.
    static LegionCreate* node(const Terms& terms);
    bool init() override;
    void setClosedEvent() override { setClosed(); }
    void onExit() override;

    /// A dialog's "confirm" opens the code that invites friends.
    void itemAction(UIComponent* source, ActionEvent* event) override;

    void CreateLegion();

  private:
    explicit LegionCreate(const Terms& terms) : terms_(terms) {}
    void choosePayment(u8 kind);
    void onKeyboard(bool open);
    void onCreated(NetDataPackage* package);
    void turnBack();

    const Terms terms_;
    u8 payKind_ = 1;
    bool founded_ = false;
    engine::Ref<TextInputUI> name_;
    KeyboardWatch keyboard_;
};

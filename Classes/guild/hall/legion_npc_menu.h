#pragma once

#include "Classes/guild/legion_notify_center.h"
#include "Classes/ui/kit/panel.h"

class Npc;
class NpcInterController;

/// The dialogue of a guild's NPC, with the entries that fit the player's post. A child of the NPC's controller.
class LegionNpcMenu : public PanelPart, public OneOfAKind<LegionNpcMenu>, private ILegionUIHandler {
  public:
    /// It had made way for a panel, which has closed or didn't come. Nothing while there is no dialogue.
    static void showAgain() { Widget(getInstance()).show(); }

    void createDialog();

    // Only kept: nothing in the game calls this.
    /// In the pool; null without the controller, the NPC or the layout.
    static LegionNpcMenu* getLegionNpcMenu(NpcInterController* controller, Npc* npc, LegionNotifyCenter* center);

  private:
    LegionNpcMenu(NpcInterController* controller, LegionNotifyCenter* center)
        : controller_(controller), news_(center, this) {}
    bool init() override;
    void onUIHandler(_LegionUIType type, int value) override;
    void introduce(const Npc& npc) const;
    void fillEntry(Widget row, int entry);
    void choose(int entry);

    NpcInterController* const controller_;
    LegionSubscription news_;
};

#pragma once

#include <memory>
#include <string>

#include "Classes/guild/legion_notify_center.h"
#include "kxtek/base/int_types.h"

class LegionNpcMenu;
class LegionOP;
class Npc;
class NpcInterController;

/// The way into the guild for the rest of the game.
class LegionManager {
  public:
    enum MenuEntry { kListEntry, kCreateEntry, kDeclarationEntry, kLeaveEntry, kMenuEntries };

    /// Made on first use; it lives until the game ends.
    static LegionManager* Intance();
    ~LegionManager();

    // The list, and the window that the answer opens, lie over the front panel or take its place.
    void createLegionList(bool closeCurrent = false);
    void getLegionInfo(bool closeCurrent = false);
    void LM_LegionInfo(bool closeCurrent = false) { getLegionInfo(closeCurrent); }
    void createLegion();
    void LM_GetUserInfo();

    // With the guild's NPC. The id 0 is ignored.
    void DeclarationItem(u64 npc);
    void DisbandItem(u64 npc);
    void QuitLegionItem();

    [[nodiscard]] static std::string LM_GetLegionMenuTitle(int index);  // empty: the entry isn't offered
    void LM_Menu1() { createLegionList(); }
    void LM_Menu3() { DeclarationItem(npcId_); }
    void LM_Menu4();

    void setOpenFlag(bool on) { openFlag_ = on; }

    /// Another role begins to play.
    static void forgetRole();
    /// The login has ended.
    static void forgetInvitations();

    // Only kept: nothing in the game calls these.
    [[nodiscard]] bool LM_IsCanInvite() const;
    [[nodiscard]] LegionNotifyCenter* LM_GetNotify() { return &notifyCenter_; }
    /// His dialogue, in the pool, for the controller to add.
    LegionNpcMenu* LM_GetMenu(NpcInterController* controller, Npc* npc);
    void LM_SetNPC(u64 npc) { npcId_ = npc; }
    [[nodiscard]] bool getOpenFlag() const { return openFlag_; }  // off once a guild has been founded

  private:
    LegionManager();

    inline static LegionManager* LO = nullptr;
    LegionNotifyCenter notifyCenter_;
    std::unique_ptr<LegionOP> operations_;
    u64 npcId_ = 0;
    bool openFlag_ = true;
};

#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"
#include "Classes/ui/panel/close_child.h"

class Npc;
class NpcInteractUI;
class TaskListNotifyMission;

/// A talk with one NPC. It shows nothing itself: it asks for his line and his tasks, then opens the dialogue as its
/// child, and hears the replies to whatever is done there. Meanwhile the automatic fight rests.
class NpcInterController : public Panel, public OneOfAKind<NpcInterController>, public CloseChildListner {
  public:
    static NpcInterController* node(Npc* npc);  // in the pool; null without an NPC
    [[nodiscard]] static NpcInterController* getNpcMenu() { return getInstance(); }
    ~NpcInterController() override;

    // NPCs whose function word leads to a panel of their own, and to no talk.
    [[nodiscard]] static constexpr bool isFashionShop(u32 use) { return use >> 25 & 1; }
    [[nodiscard]] static constexpr bool getIsBigWorldBussinessman(u32 use) { return use >> 20 & 1; }
    [[nodiscard]] static constexpr bool isRankNpc(u32 use) { return use >> 14 & 1; }
    /// The kind of talk that an NPC's function word asks for; 0: his line alone.
    [[nodiscard]] static int isTaskMenu(u32 use);
    /// The task of the hero that the NPC of this template speaks of at once; null for none.
    [[nodiscard]] static TaskListNotifyMission* getNowMissionData(u32 npcId);

    [[nodiscard]] NpcInteractUI* getDialogue() const { return dialoguePanel_; }  // null until it is shown
    /// Kind 1 ends the talk; any other closes a node that lies over the dialogue.
    void goBack(int kind, engine::Node* child);
    using Panel::goBack;
    void closed(void*) override;

    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    using Panel::onTouchInUE;
    void setClosedEvent() override;
    void setUIAppearEffect() override;
    void onEnter() override;
    void onExit() override;

    // Only kept: nothing in the game calls these.
    /// Shows a dialogue again that was hidden for something that has gone.
    static void checkAndRepairNpcMenu();
    [[nodiscard]] engine::Node* getNpcMenuItem(const std::string& name) const;

  private:
    explicit NpcInterController(Npc* npc);
    bool init() override;
    void hearReplies();
    void resetMenu();
    bool createMenuList();
    void showWhatHasCome();
    void askToLeave();

    void onTaskIds(NetDataPackage* reply);
    void onLine(NetDataPackage* reply);
    void onStep(NetDataPackage* reply, const char* scriptEvent);
    void onDetail(NetDataPackage* reply);
    void onTasksChanged();
    void onEscortDone();
    void onEscortReward(NetDataPackage* reply);

    const engine::Ref<Npc> npc_;
    NpcInteractUI* dialoguePanel_ = nullptr;  // a child
    // None until they have come.
    std::optional<std::string> dialogueText_;
    std::optional<std::vector<u32>> missionList_;  // the ids of his tasks
    Timer patience_;
};

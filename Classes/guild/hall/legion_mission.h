#pragma once

#include <optional>

#include "Classes/items/item_menu.h"

class LegionGetInfo;
class TaskListNotifyMission;

/// The guild's missions, one of them selected. A child of the guild's window, which closes with it.
class LegionMission : public ItemMenu, public OneOfAKind<LegionMission> {
  public:
    /// What the page wants to know of a mission's detail.
    struct Detail {
        bool canPublish = false;
        bool keepsFrameInPlace = false;
    };

    static LegionMission* node(LegionGetInfo* window) { return initPanel(new LegionMission(window)); }
    bool init() override;

    void reqMissList();
    /// For whoever passes the task system's replies on.
    void onRecivedDetailData(u16 code, u16 result, const Detail& detail);
    /// Empty for a kind that isn't the guild's.
    [[nodiscard]] static Text titleOf(const TaskListNotifyMission& mission, int heroLevel);

  private:
    explicit LegionMission(LegionGetInfo* window) : window_(window) {}
    void HandleMissionList(NetDataPackage* package);
    void changeSelectFocus(std::size_t index);
    void clearRender();
    void askToPublish();

    LegionGetInfo* const window_;
    std::size_t selected_ = 0;
    float innerFrameX_ = 0;
};

#pragma once

#include <array>

#include "Classes/ui/kit/item_menu.h"

class LegionGetInfo;
class TaskListNotifyMission;

/// Hears what the task system is told of a mission.
class MissionDetailDataLisener {
  public:
    struct Detail {
        bool canPublish = false;
        bool keepsFrameInPlace = false;
    };

    /// The code and the result are those of the reply.
    virtual void onRecivedDetailData(u16 code, u16 result, const Detail& detail) = 0;

  protected:
    ~MissionDetailDataLisener() = default;
};

/// The guild's missions, one of them selected. A child of the guild's window, which closes with it.
class LegionMission : public ItemMenu, public OneOfAKind<LegionMission>, public MissionDetailDataLisener {
  public:
    static LegionMission* node(LegionGetInfo* window) { return initPanel(new LegionMission(window)); }
    bool init() override;

    void reqMissList();
    void onRecivedDetailData(u16 code, u16 result, const Detail& detail) override;
    /// Empty for a kind that isn't the guild's.
    [[nodiscard]] static Text titleOf(const TaskListNotifyMission& mission, int heroLevel);

    // Only kept: nothing in the game calls these.
    void setLegionRewardCanPublishCount(u8 /*count*/) {}  // the page doesn't show it
    /// Empties a view of a mission's detail.
    static void clearDetail(Widget title, const std::array<Widget, 6>& pieces, Widget rewards);

  private:
    explicit LegionMission(LegionGetInfo* window) : window_(window) {}
    void HandleMissionList(NetDataPackage* package);
    void refreshList(const std::vector<engine::Ref<TaskListNotifyMission>>& missions);
    void changeSelectFocus(std::size_t index);
    void clearRender();
    void askToPublish();

    LegionGetInfo* const window_;
    std::size_t selected_ = 0;
    float innerFrameX_ = 0;
};

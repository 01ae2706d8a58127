#pragma once

#include <string>

#include "Classes/ui/kit/steady_panel.h"

class TaskListNotifyMission;

/// Reminds the player of an activity that has opened, or of his next task when he has been idle.
class ActivityNoticeUI : public SteadyPanel, public OneOfAKind<ActivityNoticeUI> {
  public:
    enum Activity { kNextTask, kEscort, kMeditation, kTowers, kLegionBattle, kStages, kBigWorld };

    /// The open one as it is, or a new one in the pool. Null for the next task when there is none.
    static ActivityNoticeUI* node(int activityId, const std::string& text);
    /// Its name and how it stands.
    [[nodiscard]] static Text describe(const TaskListNotifyMission& task);

    bool init() override;

  private:
    ActivityNoticeUI(int activityId, std::string text) : activityId_(activityId), noticeText_(std::move(text)) {}

    void accept();
    void runToTask() const;

    const int activityId_;
    const std::string noticeText_;
    u32 taskId_ = 0;  // the one that it names
};

#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "Classes/ui/kit/steady_panel.h"
#include "Classes/ui/kit/timer.h"
#include "Classes/welfare/activities/announcements.h"

/// One row of the schedule.
struct ScheduleData {
    ServerText name;
    std::vector<ServerText> cells;  // a picture's name for each column, or "null"
};

/// The rows of a reply, which brings them column by column. Empty when it is cut short.
[[nodiscard]] std::vector<ScheduleData> readSchedule(NetDataPackage* package);

/// Two pages: notices that fold, and the grid of the week's activities.
class KXActivitySchedule : public SteadyPanel, public OneOfAKind<KXActivitySchedule> {
  public:
    /// The open one, or a new one in the pool; null without its layout.
    static KXActivitySchedule* node();
    ~KXActivitySchedule() override;

    bool init() override;

  private:
    KXActivitySchedule() = default;
    void setNoticeAndScheduleBtnType(bool notices);
    void CreateAffiche(NetDataPackage* package);
    void fillNotice(Widget block, const stAnnoucement& notice);
    void PackedAffiche(float seconds);
    void finishShow();
    void setSchedulePic(NetDataPackage* package);

    Timer blocksMove_;
};

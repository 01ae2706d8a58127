#pragma once

#include "Classes/dungeons/entries/entrance_list.h"

/// The ways to the stages of an activity.
class KXCengJinUI : public EntranceList, public OneOfAKind<KXCengJinUI> {
  public:
    enum StageKind { kStages = 0, kArenas = 1, kRealms = 2 };

    /// The open one as it is, or a new one in the pool.
    static KXCengJinUI* node(int stageKind, int activityId);

    bool init() override;

  private:
    KXCengJinUI(int stageKind, int activityId);
    void showRealms() const;
    void onEntrances(NetDataPackage* package);

    const int stageKind_;
    const u16 activityId_;
};

#pragma once

#include "Classes/ui/kit/panel.h"

struct sDailyMissionEventData;

/// The day's missions, the activity score that they give, and the five chests that the score opens.
class KXDailyMission : public Panel, public OneOfAKind<KXDailyMission> {
  public:
    /// The locked chest of this score flashes; 0 for none.
    static KXDailyMission* node(int highlightScore) { return initPanel(new KXDailyMission(highlightScore)); }
    using Panel::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

  private:
    explicit KXDailyMission(int highlightScore) : highlightScore_(highlightScore) {}
    bool init() override;

    void onDay(NetDataPackage* reply);
    void updateScoreStage();
    void showChest(std::size_t index) const;
    void updateMissionEventList();
    void showEvent(Widget row, const sDailyMissionEventData& event);

    void processStageTouch(std::size_t index);
    void showTakeButton(u8 state) const;
    void takeChest();
    void onChestTaken();

    int highlightScore_;
    engine::Size progressFullSize_;
    u16 openedScore_ = 0;  // of the chest in the pop-up
};

#pragma once

#include "Classes/items/bag/bag_watch.h"
#include "Classes/ui/kit/panel.h"

namespace engine {
class ProgressTimer;
}  // namespace engine
struct sWingAdvanceStageData;

/// The stages of the wings, as the store has them: the current one is raised star by star, and then advances.
class KXWingAdvance : public Panel, public OneOfAKind<KXWingAdvance> {
  public:
    static KXWingAdvance* node() { return initPanel(new KXWingAdvance); }
    bool init() override;
    void setClosedEvent() override { setClosed(); }

  private:
    KXWingAdvance() = default;
    void initUI();
    void makeExpBar();

    void raiseSeveralTimes();
    void raise(u8 times);
    void onRaised(NetDataPackage* package);
    void onExchanged(NetDataPackage* package);
    void onBagChanged();

    /// Unless the player has `chosen` it, a locked stage is shown as the current one.
    void updateStageData(int number, bool chosen);
    void updateCompletedStageUI(const sWingAdvanceStageData& stage);
    /// As the current stage, or as a locked one.
    void updateUnCompletedStageUI(const sWingAdvanceStageData& stage, bool current, int number);
    void initAvatar(int stage);
    void showAttributes(const sWingAdvanceStageData& stage);
    void showProgress(const sWingAdvanceStageData& stage);
    void showOffer(const sWingAdvanceStageData& stage);
    void showMaterial();  // of the current stage
    void updateExchangePanelData();

    engine::ProgressTimer* expCover_ = nullptr;  // over what the bar still lacks; null without its picture
    bool starUp_ = false;                        // the next view of the current stage celebrates a new star
    bool raisesSeveral_ = false;                 // the last request for it
    int materialInBag_ = 0;                      // when it last changed
    const BagWatch bagWatch_{[this] { onBagChanged(); }};
};

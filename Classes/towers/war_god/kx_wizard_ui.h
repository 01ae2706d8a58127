#pragma once

#include "Classes/store/cool_down.h"
#include "Classes/store/lasting.h"
#include "Classes/towers/war_god/experience_bar.h"
#include "Classes/towers/war_god/wizard_progress.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

class FloorStack;

/// The war-god tower: floors with a monster below, floors that are won in matches above, and the ways to all else that
/// belongs to it.
class KXWizardUI : public Panel, public OneOfAKind<KXWizardUI>, public WizardProgress {
  public:
    /// The open one, if there is one.
    static KXWizardUI* node() { return getInstance() ? getInstance() : initPanel(new KXWizardUI); }
    /// Until friends may be asked again.
    [[nodiscard]] static const CoolDown& getCD() { return buff_cd; }
    ~KXWizardUI() override;

    bool init() override;
    /// A match has been fought elsewhere, and WizardProgress has its outcome.
    void showMatchFought();
    void hideDailyReward() const { ui["meirijiangli"].hide(); }

  private:
    KXWizardUI() = default;
    [[nodiscard]] static int fightPrice();  // in money, for a floor with a monster
    void spreadOverScreen() const;
    void readStanding(NetDataPackage* package);
    void readBoughtMatch(NetDataPackage* package);
    void endWaits();
    void fight();
    void showjrInfo() const;
    void buyMatch();
    void startWatching();

    // The floors, in kx_wizard_ui_floors.cpp.
    void addBackground();
    void setLeftTempIndex(int floor);  // turns to a floor that was tapped in the list
    void updateAfterReceived();
    void updateHeadIcon(int floor);
    void refreshWizardUI(int floor);
    void showFigure(int floor) const;
    void showDrop(int floor) const;
    void showPveorPvp(int floor) const;
    void showExp(int floor);
    void stepExp(Direction direction);
    void setProgress(int current, int maximum) const;

    inline static PerRole<CoolDown> buff_cd;
    int matchCount_ = 0;
    int buyCount_ = 0;
    int dailyRewardFloor_ = 1;
    int lastPveFloor_ = 0;
    bool followList_ = true;  // false for a floor that was tapped in the list
    FloorStack* floors_ = nullptr;
    ExperienceBar expBar_;
    Timer expSteps_;
    Timer seconds_;
};
